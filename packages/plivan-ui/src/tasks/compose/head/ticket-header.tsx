import { EXECUTION_IN_FLIGHT } from '@plivan/contract/records/execution.ts'
import { isJobTicket, type Ticket } from '@plivan/contract/records/ticket.ts'
import { useState } from 'react'
import { currentPath } from '../../../core/analytics/track.ts'
import { usePlivan } from '../../../core/store/plivan-store.ts'
import { latestRequest } from '../../../core/store/ticket-needs.ts'
import { useChatPageName } from '../../../frame/use-face.ts'
import { Button } from '../../../kit/buttons/button.tsx'
import {
  DropdownMenu,
  DropdownMenuContent,
  DropdownMenuItem,
  DropdownMenuSeparator,
  DropdownMenuTrigger,
} from '../../../kit/layers/menu.tsx'
import {
  SheetActions,
  SheetHeader,
  SheetHeaderMain,
  SheetTitle,
} from '../../../kit/layers/sheet.tsx'
import { Badge } from '../../../kit/look/badge.tsx'
import { Icon } from '../../../kit/look/icon.tsx'
import type { Tone } from '../../../kit/look/tones.ts'
import type { TaskGlyphKind } from '../../../kit/progress/progress-task-glyph.tsx'
import { showChatLibrary, useChatLibraryOpen } from '../../../library/entry/chat-library.ts'
import { archiveChat, archiveStops, restoreChat } from '../../../work/archive/archive-actions.ts'
import type { TaskStatus } from '../../../work/reading/chat-status.ts'
import { HistoryDrawer } from '../../history/history-drawer.tsx'
import { ArchiveConfirm } from './archive-confirm.tsx'
import { DeleteConfirm } from './delete-confirm.tsx'
import { EDIT_COPY } from './edit-copy.ts'
import { TicketEditDialog } from './edit-dialog.tsx'
import { deleteChat, dequeueChat, pauseChat, runInHead, useHeadBusy } from './head-actions.ts'
import { HEAD_COPY as COPY } from './head-copy.ts'

const TONES: Record<TaskGlyphKind, Tone> = {
  done: 'green',
  need: 'amber',
  failed: 'red',
  run: 'blue',
  paused: 'neutral',
  todo: 'neutral',
}

interface TicketHeaderProps {
  ticket: Ticket
  status: TaskStatus
  onClose: () => void
}

/** The head of an open chat: its title, its status and the actions on it. */
export function TicketHeader({ ticket, status, onClose }: TicketHeaderProps) {
  const { id, title, archivedAt } = ticket
  const page = useChatPageName()
  const busy = useHeadBusy(id)
  const isLibraryOpen = useChatLibraryOpen()
  const [stop, setStop] = useState<ReturnType<typeof archiveStops>>(null)
  const [deleting, setDeleting] = useState(false)
  const [editing, setEditing] = useState(false)
  const [reading, setReading] = useState(false)
  const act = (action: () => Promise<unknown>) => void runInHead(id, action)
  const archive = () => act(() => archiveChat(ticket, page, 'ticket_archive'))

  function askToArchive() {
    const snapshot = usePlivan.getState().snapshots[id]
    const why = archiveStops(ticket, snapshot ? latestRequest(snapshot.requests) : null)
    if (why) setStop(why)
    else archive()
  }

  async function remove() {
    const from = currentPath()
    const isDeleted = await deleteChat(ticket)
    if (!isDeleted) setDeleting(false)
    // Stays on another page if the operator has opened one in the meantime.
    else if (currentPath() === from) onClose()
  }

  return (
    <SheetHeader className="chat-head">
      <SheetHeaderMain>
        <SheetTitle title={title}>{title}</SheetTitle>
        <Badge tone={TONES[status.glyph]}>{status.text}</Badge>
      </SheetHeaderMain>
      <SheetActions closeLabel={COPY.close}>
        <Button
          type="button"
          size="sm"
          variant="toggle"
          aria-pressed={isLibraryOpen}
          title={COPY.libraryTitle}
          onClick={() => showChatLibrary(!isLibraryOpen)}
          className="mr-1"
        >
          <Icon name="layers" />
          <span className="@max-[340px]/page:sr-only">{COPY.library}</span>
        </Button>
        <DropdownMenu>
          <DropdownMenuTrigger asChild>
            <Button
              type="button"
              variant="ghost"
              size="icon-sm"
              aria-label={COPY.more}
              title={COPY.more}
              disabled={busy}
            >
              <Icon name="more-vertical" />
            </Button>
          </DropdownMenuTrigger>
          <DropdownMenuContent align="end">
            <DropdownMenuItem onSelect={() => setReading(true)}>
              <Icon name="history" size={16} />
              {COPY.history}
            </DropdownMenuItem>
            <DropdownMenuItem onSelect={() => setEditing(true)}>
              <Icon name="edit" size={16} />
              {EDIT_COPY.edit}
            </DropdownMenuItem>
            <StopItem ticket={ticket} onStop={act} />
            {/* A job is archived and deleted with its chat. */}
            {!isJobTicket(ticket) && (
              <>
                {archivedAt === null ? (
                  <DropdownMenuItem onSelect={askToArchive}>
                    <Icon name="archive" size={16} />
                    {COPY.archive}
                  </DropdownMenuItem>
                ) : (
                  <DropdownMenuItem
                    onSelect={() => act(() => restoreChat(ticket, 'ticket_archive'))}
                  >
                    <Icon name="undo" size={16} />
                    {COPY.restore}
                  </DropdownMenuItem>
                )}
                <DropdownMenuSeparator />
                <DropdownMenuItem variant="destructive" onSelect={() => setDeleting(true)}>
                  <Icon name="trash" size={16} />
                  {COPY.remove}
                </DropdownMenuItem>
              </>
            )}
          </DropdownMenuContent>
        </DropdownMenu>
      </SheetActions>
      <HistoryDrawer ticket={ticket} open={reading} onOpenChange={setReading} />
      <TicketEditDialog ticket={ticket} open={editing} onOpenChange={setEditing} />
      <ArchiveConfirm
        stop={stop}
        onCancel={() => setStop(null)}
        onConfirm={() => {
          setStop(null)
          archive()
        }}
      />
      <DeleteConfirm
        title={title}
        open={deleting}
        busy={busy}
        onOpenChange={setDeleting}
        onConfirm={() => act(remove)}
      />
    </SheetHeader>
  )
}

interface StopItemProps {
  ticket: Ticket
  onStop: (action: () => Promise<unknown>) => void
}

/** Pauses the run, or removes it from the queue if it has not begun. */
function StopItem({ ticket, onStop }: StopItemProps) {
  const { status } = ticket.execution
  if (!EXECUTION_IN_FLIGHT.includes(status)) return null
  const isQueued = status === 'queued' || status === 'pending_capacity'
  return (
    <DropdownMenuItem
      onSelect={() => onStop(() => (isQueued ? dequeueChat(ticket) : pauseChat(ticket)))}
    >
      <Icon name={isQueued ? 'minus' : 'pause'} size={16} />
      {isQueued ? COPY.dequeue : COPY.pause}
    </DropdownMenuItem>
  )
}
