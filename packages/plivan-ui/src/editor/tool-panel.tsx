import { flushSync } from 'react-dom'
import { useNavigate } from 'react-router'
import { leavePage } from '../core/leave-guard.ts'
import { ROUTES } from '../core/routes.ts'
import { cropFor, showsWholeFrame } from '../overlays/entry/crop.ts'
import { Catalogue } from './catalogue/catalogue.tsx'
import { focusWordsField } from './edit-words.ts'
import { hasRoom } from './layers/layer-list.ts'
import { CaptionsPanel } from './panels/captions-panel.tsx'
import { CropPanel } from './panels/crop-panel.tsx'
import { ImagePanel } from './panels/image-panel.tsx'
import { VideoPanel } from './panels/video-panel.tsx'
import type { EditorSession } from './use-session.ts'

/** The panel beside the stage that shows the open tool. */
export function ToolPanel({ session }: { session: EditorSession }) {
  const { editor, state, live, commands, tool, setTool, isPicture, isReady, frame } = session
  const { doc, selected } = state
  const navigate = useNavigate()

  switch (tool) {
    case 'add':
      return (
        <Catalogue
          words={session.words}
          measurer={session.measurer}
          ready={isReady}
          full={session.refused === 'catalogue' && !hasRoom(doc.layers)}
          uploading={session.isUploading}
          picture={isPicture}
          onPick={(entry) => {
            const isAdded = commands.add.addLook(entry)
            if (isAdded && flushSync(session.showFields)) focusWordsField()
          }}
          onPicture={(sticker) => void commands.add.addPicture(sticker)}
          onUpload={(file) => void session.upload(file)}
          onLogoSettings={() => leavePage(() => void navigate(ROUTES.settingsAccount))}
        />
      )
    case 'captions':
      return (
        <CaptionsPanel
          caps={doc.caps}
          script={session.script}
          sourceDuration={live.sourceDuration}
          clips={doc.clips}
          onAdd={commands.add.addCaptions}
          onStyle={(style) =>
            editor.change({
              change: (now) => ({ ...now, caps: now.caps && { ...now.caps, style } }),
              counts: 'captions',
            })
          }
        />
      )
    case 'video':
      return (
        <VideoPanel
          doc={doc}
          selected={selected}
          player={live.player}
          sourceDuration={live.sourceDuration}
          strip={session.strip}
          onSelect={editor.select}
          onClip={(next) => editor.change({ change: () => next, counts: 'trim' })}
          onDelete={commands.edit.remove}
        />
      )
    case 'crop':
      return (
        <CropPanel
          crop={doc.crop}
          frame={frame}
          picture={isPicture}
          onCrop={(crop) => editor.change({ change: (now) => ({ ...now, crop }), counts: 'crop' })}
          onWhole={() =>
            editor.change({
              change: (now) => ({ ...now, crop: isPicture ? cropFor('free', null, frame) : null }),
              counts: 'crop',
            })
          }
          onDone={() => setTool(null)}
        />
      )
    case 'picture':
      return (
        <ImagePanel
          ready={isReady}
          applied={showsWholeFrame(doc.crop, frame) ? null : doc.crop}
          onCrop={() => setTool('crop')}
        />
      )
    case null:
      return null
  }
}
