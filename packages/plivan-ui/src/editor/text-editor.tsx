import type { LibraryItem } from '@plivan/contract/records/library.ts'
import { useState } from 'react'
import { DialogContent, focusDialog } from '../kit/layers/dialog.tsx'
import { cn } from '../lib/cn.ts'
import { BarMenu } from './bar-menu.tsx'
import { choosesPart, leadsToWords } from './edit-words.ts'
import { TEXT_EDITOR_COPY as COPY } from './editor-copy.ts'
import { EditorHead } from './editor-head.tsx'
import { editorKeys } from './editor-keys.ts'
import { EditorStage } from './editor-stage.tsx'
import type { ReadRequest } from './read-request.ts'
import { LeaveDialog } from './save/leave-dialog.tsx'
import { SaveDialog } from './save/save-dialog.tsx'
import { forgetSave } from './save/save-once.ts'
import { textVersionName } from './save/text-version-name.ts'
import { useLeaving } from './save/use-leaving.ts'
import { useSaveAsNew } from './save/use-save-as-new.ts'
import { SidePanel } from './side-panel.tsx'
import { editCounts } from './state/editor-state.ts'
import type { EditedItem } from './state/unsaved-edits.ts'
import { useBarMenu } from './state/use-bar-menu.ts'
import { Timeline } from './timeline/timeline.tsx'
import { ToolPanel } from './tool-panel.tsx'
import { PICTURE_TOOLS, ToolRail, VIDEO_TOOLS } from './tool-rail.tsx'
import { useSession } from './use-session.ts'

export interface TextEditorProps extends Pick<ReadRequest, 'layers' | 'edits' | 'script'> {
  edited: EditedItem
  src: string
  poster: string | null
  media: 'video' | 'image'
  title: string
  product: { id: string | null; name: string }
  fit: 'contain' | 'cover'
  /** Where the operator came from, for analytics. */
  way: string
  /** The names of the other items made from the same original. */
  takenNames: readonly string[]
  /** Called to load the file again after a failure. */
  onRetry: () => void
  onLeave: () => void
  onSaved: (item: LibraryItem) => void
  /** Called once the editor has closed. */
  onClosed: () => void
}

const PANEL_ID = 'text-editor-panel'

/** Adds texts, stickers, captions, cuts and a crop to a video or picture. */
export function TextEditor({
  edited,
  src,
  poster,
  media,
  title,
  product,
  fit,
  way,
  takenNames,
  onRetry,
  onLeave,
  onSaved,
  onClosed,
  ...read
}: TextEditorProps) {
  const session = useSession({ edited, src, media, productId: product.id, ...read })
  const { editor, state, live, isPicture, isReady, isCropping, tool, setTool, commands } = session
  const { doc, selected } = state
  const { player, duration, sourceDuration } = live
  const barMenu = useBarMenu(session)
  const leaving = useLeaving(session.isChanged, {
    onLeave,
    onDone() {
      session.forget()
      forgetSave(edited.id)
    },
  })

  const suggested = textVersionName(title, takenNames)
  const isStill = isPicture && !session.animates
  const words = COPY.save[isStill ? 'picture' : 'video']
  const save = useSaveAsNew({
    edited,
    editor,
    isReady,
    isUploading: session.isUploading,
    sourceDuration,
    suggested,
    fullPicture: session.fullPicture,
    session: () => ({ from: way, media, ...editCounts(editor.now()) }),
    onSaved(item) {
      leaving.endSaved()
      onSaved(item)
    },
  })
  const [pressed, setPressed] = useState<Element | null>(null)
  const [wordsFollow, setWordsFollow] = useState(false)
  const onKeyDown = editorKeys({
    editor,
    commands: commands.edit,
    player,
    isPicture,
    isCropping,
    isCovered: leaving.isAsking || save.open,
    pressed,
    wordsFollow,
    onWordsEnd: () => setWordsFollow(false),
    onCropDone: () => setTool(null),
    onLeave: leaving.leave,
  })

  return (
    <DialogContent
      size="full"
      flush
      showClose={false}
      onOpenAutoFocus={focusDialog}
      onCloseAutoFocus={(event) => {
        // After a save, the Library shows the new item. Returning the focus to the old item would
        // scroll away from it.
        if (leaving.isSaved) event.preventDefault()
        onClosed()
      }}
      onKeyDown={onKeyDown}
      onPointerUp={({ target }) => {
        setPressed(document.activeElement)
        // A text that moves a little under the pointer receives no click.
        setWordsFollow(leadsToWords(target))
      }}
      // A click handler, not a pointer event, because a look can also be chosen with Enter.
      onClick={({ target }) => {
        setWordsFollow(leadsToWords(target))
        if (editor.now().selected && !isCropping && choosesPart(target)) session.showFields()
      }}
      className="grid grid-rows-[56px_minmax(300px,1fr)_auto] overflow-y-auto bg-bg-1 [--rows:176px] [--surface:var(--color-bg-1)]"
    >
      <EditorHead
        name={title}
        detail={[product.name, !isStill && COPY.head.length(duration, sourceDuration)]
          .filter(Boolean)
          .join(' · ')}
        unsaved={leaving.unsaved}
        save={words.action}
        // These tools have their own primary button.
        quiet={tool === 'crop' || tool === 'captions'}
        onClose={leaving.leave}
        onSave={save.ask}
      />
      <div
        className={cn(
          'grid min-h-0 grid-cols-[72px_minmax(0,1fr)_304px]',
          tool && 'grid-cols-[72px_272px_minmax(0,1fr)_304px]',
          // In a narrow or zoomed-in window, only one panel fits beside the video.
          'max-[960px]:grid-cols-[72px_304px_minmax(0,1fr)]',
        )}
      >
        <ToolRail
          tool={isPicture && isCropping ? 'picture' : tool}
          onTool={setTool}
          panelId={PANEL_ID}
          inert={!isReady}
          tools={isPicture ? PICTURE_TOOLS : VIDEO_TOOLS}
        />
        {tool && (
          <div
            id={PANEL_ID}
            className="min-h-0 scrollbar-none overflow-y-auto [mask-image:linear-gradient(black_calc(100%-40px),transparent)] pr-4 pl-2"
          >
            <ToolPanel session={session} />
          </div>
        )}
        <EditorStage {...{ session, src, poster, title, fit, onRetry }} onMenu={barMenu.open} />
        <SidePanel session={session} />
      </div>
      <Timeline
        doc={doc}
        selected={selected}
        canUndo={state.past.length > 0}
        canRedo={state.future.length > 0}
        live={live}
        editor={editor}
        commands={commands.edit}
        enabled={isReady}
        picture={isPicture}
        still={isStill}
        name={title}
        strip={session.strip}
        onMenu={barMenu.open}
        onDraft={session.setDraft}
      />
      {session.measuringPlace}
      {barMenu.menu && (
        <BarMenu
          menu={barMenu.menu}
          doc={doc}
          sourceDuration={sourceDuration}
          commands={commands.edit}
          picture={isPicture}
          onClose={barMenu.close}
        />
      )}
      <SaveDialog
        open={save.open}
        original={title}
        suggested={suggested}
        busy={save.busy}
        error={save.error}
        words={words}
        onCancel={save.cancel}
        onConfirm={(name) => void save.confirm(name)}
      />
      <LeaveDialog
        open={leaving.isAsking}
        save={words.action}
        onStay={leaving.stay}
        onLeave={leaving.leaveUnsaved}
        onSave={() => {
          leaving.stay()
          save.ask()
        }}
      />
    </DialogContent>
  )
}
