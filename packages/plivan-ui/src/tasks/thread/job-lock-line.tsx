import type { Ticket } from '@plivan/contract/records/ticket.ts'
import { Link } from 'react-router'
import { ROUTES } from '../../core/routes.ts'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { parentOf } from '../../work/reading/parent-of.ts'
import { ThreadLine } from '../parts/thread-card.tsx'
import { NOW_COPY } from './now-copy.ts'

/** Leads from a job, which takes no words, to the chat that it belongs to. */
export function JobLockLine({ ticket }: { ticket: Ticket }) {
  const chat = usePlivan(({ tickets }) => parentOf(ticket, tickets))
  if (!chat) return null
  return (
    <ThreadLine icon="arrow-right">
      <span className="min-w-0 truncate">
        {NOW_COPY.partOf}{' '}
        <Link to={ROUTES.task(chat.id)} className="font-medium text-blue-text hover:underline">
          {chat.title}
        </Link>
      </span>
    </ThreadLine>
  )
}
