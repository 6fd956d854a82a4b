import type { TicketSnapshot } from '@plivan/contract/records/ticket.ts'
import type { ReactNode } from 'react'
import { threadItems } from '../model/messages/thread-items.ts'
import { AgentBubble } from './agent-bubble.tsx'
import { ProductChangeLine } from './product-change-line.tsx'
import { RoundDivider } from './round-divider.tsx'
import { THREAD_COPY } from './thread-copy.ts'
import { UserBubble } from './user-bubble.tsx'

interface ConversationProps {
  snapshot: TicketSnapshot
  /** The card with the question that waits for the operator. */
  questionCard?: ReactNode
}

/** The messages of one job of a chat. */
export function Conversation({ snapshot, questionCard }: ConversationProps) {
  const items = threadItems(snapshot)
  if (items.length === 0) return null
  return (
    <section aria-label={THREAD_COPY.heading} className="flex flex-col gap-4">
      {items.map((item) => {
        if (item.kind === 'divider')
          return <RoundDivider key={item.revision} revision={item.revision} />
        const { message, pending } = item
        const { id, productChange, role, createdAt } = message
        if (productChange)
          return <ProductChangeLine key={id} change={productChange} at={createdAt} />
        return role === 'user' ? (
          <UserBubble key={id} item={item} uploads={snapshot.uploads} />
        ) : (
          <AgentBubble key={id} item={item} card={pending ? questionCard : null} />
        )
      })}
    </section>
  )
}
