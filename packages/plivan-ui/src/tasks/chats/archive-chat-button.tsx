import type { TicketSummary } from '@plivan/contract/records/ticket.ts'
import { type ComponentProps, useRef, useState } from 'react'
import { useChatPageName } from '../../frame/use-face.ts'
import { Button } from '../../kit/buttons/button.tsx'
import { Icon } from '../../kit/look/icon.tsx'
import { archiveChat, archiveStops } from '../../work/archive/archive-actions.ts'
import { ArchiveConfirm } from '../compose/head/archive-confirm.tsx'
import { CHAT_COPY } from './chats-copy.ts'
import { neighbourLink } from './neighbour-link.ts'

const COPY = CHAT_COPY.side.archived

interface ArchiveChatButtonProps extends Pick<ComponentProps<'button'>, 'tabIndex' | 'className'> {
  ticket: TicketSummary
  title: string
}

/** Archives a chat, and asks first when something in it is not finished. */
export function ArchiveChatButton({ ticket, title, ...rest }: ArchiveChatButtonProps) {
  const button = useRef<HTMLButtonElement>(null)
  const page = useChatPageName()
  const [busy, setBusy] = useState(false)
  const [stop, setStop] = useState<ReturnType<typeof archiveStops>>(null)

  async function archive() {
    setStop(null)
    const next = button.current && neighbourLink(button.current)
    setBusy(true)
    const isArchived = await archiveChat(ticket, page)
    const now = document.activeElement
    // Leaves the focus alone if the operator has moved it elsewhere in the meantime.
    if (isArchived && (now === document.body || now === button.current)) next?.focus()
    setBusy(false)
  }

  function press() {
    const why = archiveStops(ticket, ticket.latestRequest)
    if (why) setStop(why)
    else void archive()
  }

  return (
    <>
      <Button
        ref={button}
        type="button"
        variant="ghost"
        size="icon-xs"
        aria-label={COPY.archiveLabel(title)}
        title={COPY.archive}
        disabled={busy}
        onClick={press}
        {...rest}
      >
        <Icon name="archive" />
      </Button>
      <ArchiveConfirm stop={stop} onCancel={() => setStop(null)} onConfirm={() => void archive()} />
    </>
  )
}
