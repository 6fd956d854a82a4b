import { useEffect } from 'react'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { useUiStore } from '../../frame/ui-store.ts'
import { Sheet, SheetContent } from '../../kit/layers/sheet.tsx'
import { taskStatus } from '../../work/reading/task-status.ts'
import { CHAT, chatAt, isComposing } from '../questions/key-rules.ts'
import { forgetTarget } from './forget-target.ts'
import { keepFocus, takeLostFocus } from './kept-focus.ts'
import { LoadedTask } from './loaded-task.tsx'
import { TaskLoader } from './task-loader.tsx'

/** The first Escape only moves the focus out of these. The next one closes the chat. */
const KEEPERS = 'input, textarea, [contenteditable], [data-question-card], [data-approval-bar]'

interface TaskOverlayProps {
  ticketId: string
  onClose: () => void
  placement?: 'overlay' | 'inline'
  /** The element that an inline sheet is mounted in. */
  container?: HTMLElement | null
  /** The scroll position at which the operator left the chat. */
  resumeAt?: number | null
}

/** The open chat, shown beside the chat list or over any page. */
export function TaskOverlay({
  ticketId,
  onClose,
  placement = 'overlay',
  container,
  resumeAt = null,
}: TaskOverlayProps) {
  const snapshot = usePlivan(({ snapshots }) => snapshots[ticketId])
  const isInline = placement === 'inline'
  // The chat shows its own notice of low credits, which the floating card would cover.
  useEffect(() => useUiStore.getState().holdCreditsStrip(), [])
  // The sheet stays open when another chat replaces the first, so `onOpenAutoFocus` is not called.
  useEffect(() => takeLostFocus(ticketId), [ticketId])

  function onOpenAutoFocus(event: Event) {
    event.preventDefault()
    takeLostFocus(ticketId)
  }

  function onEscapeKeyDown(event: KeyboardEvent) {
    const isOnChat = chatAt(document.activeElement ?? document.body) !== null
    const forgets = !event.repeat && isOnChat
    if ((forgets && forgetTarget()) || onlyLeavesField(event)) event.preventDefault()
  }

  return (
    <Sheet open modal={!isInline} onOpenChange={(open) => !open && onClose()}>
      <SheetContent
        placement={placement}
        container={container}
        running={!isInline && snapshot !== undefined && taskStatus(snapshot).glyph === 'run'}
        aria-describedby={undefined}
        ref={keepFocus}
        onOpenAutoFocus={onOpenAutoFocus}
        onCloseAutoFocus={isInline ? leaveFocus : undefined}
        onEscapeKeyDown={onEscapeKeyDown}
        {...{ [CHAT]: ticketId }}
      >
        {snapshot ? (
          <LoadedTask key={ticketId} snapshot={snapshot} resumeAt={resumeAt} onClose={onClose} />
        ) : (
          <TaskLoader id={ticketId} onClose={onClose} />
        )}
      </SheetContent>
    </Sheet>
  )
}

const leaveFocus = (event: Event) => event.preventDefault()

/** Blurs the focused field or card on Escape. Returns whether the chat stays open. */
function onlyLeavesField(event: KeyboardEvent) {
  const focused = document.activeElement
  if (event.repeat || isComposing(event)) return true
  if (!(focused instanceof HTMLElement) || !focused.closest(KEEPERS)) return false
  const chat = focused.closest<HTMLElement>(`[${CHAT}]`)
  if (chat) chat.focus({ preventScroll: true })
  else focused.blur()
  return true
}
