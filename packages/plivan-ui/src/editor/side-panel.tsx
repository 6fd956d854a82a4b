import { cn } from '../lib/cn.ts'
import { seekTimeForLine } from './document/bars.ts'
import { isOutermost } from './document/tracks.ts'
import { hasRoom } from './layers/layer-list.ts'
import { PictureSelectionPanel } from './panels/image-panel.tsx'
import { LayerPanel } from './panels/layer-panel.tsx'
import { SelectionPanel } from './panels/selection-panel.tsx'
import type { Selection } from './state/selection.ts'
import type { EditorSession } from './use-session.ts'

/** The fields of the selected item. Disabled while the operator sets the crop. */
export function SidePanel({ session }: { session: EditorSession }) {
  const { editor, state, live, commands, draft, tool, isCropping } = session
  const { doc, selected } = state
  const { duration, sourceDuration, player } = live
  const layer = doc.layers.find(({ id }) => id === session.selectedId)

  function select(selection: Selection | null) {
    editor.select(selection)
    if (selection?.kind !== 'line') return
    // Shows the line on the video, so that its words can be seen while they are typed.
    const line = doc.caps?.lines.find(({ id }) => id === selection.id)
    const moment = player && line ? seekTimeForLine(line, player.time) : null
    if (moment !== null) player?.seek(moment)
  }

  return (
    <aside
      inert={isCropping}
      className={cn(
        'flex min-h-0 scrollbar-none flex-col gap-4.5 overflow-y-auto [mask-image:linear-gradient(black_calc(100%-40px),transparent)] px-4 pb-10 transition-opacity duration-micro [&>*]:shrink-0',
        isCropping && 'opacity-40',
        // In a narrow window an open tool replaces this panel, so that the video stays where it is.
        tool ? 'max-[960px]:hidden' : 'max-[960px]:col-start-2 max-[960px]:row-start-1',
      )}
    >
      {layer ? (
        <LayerPanel
          key={layer.id}
          layer={draft?.layer.id === layer.id ? draft.layer : layer}
          committed={layer}
          crop={doc.crop}
          duration={duration}
          ready={session.isReady}
          picture={session.isPicture}
          atFront={isOutermost(doc.layers, layer.id, 1)}
          atBack={isOutermost(doc.layers, layer.id, -1)}
          full={session.refused === 'order' && !hasRoom(doc.layers)}
          commands={commands.layer}
          onDraft={session.setDraft}
          onDuplicate={() => session.setRefused(commands.edit.duplicate() ? null : 'order')}
          onRemove={() => commands.edit.remove()}
          onDone={editor.seal}
        />
      ) : session.isPicture ? (
        <PictureSelectionPanel animated={session.animates} />
      ) : (
        <SelectionPanel
          doc={doc}
          selected={selected}
          duration={duration}
          sourceDuration={sourceDuration}
          time={() => player?.time ?? 0}
          onSelect={select}
          onClip={(next, merge) => editor.change({ change: () => next, counts: 'trim', merge })}
          onSplit={() => commands.edit.split()}
          onCaptions={(caps, merge) =>
            editor.change({ change: (now) => ({ ...now, caps }), counts: 'captions', merge })
          }
          onRemove={() => selected && commands.edit.remove(selected)}
          onDone={editor.seal}
        />
      )}
    </aside>
  )
}
