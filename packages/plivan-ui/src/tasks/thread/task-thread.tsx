import { EXECUTION_IN_FLIGHT } from '@plivan/contract/records/execution.ts'
import type { TicketSnapshot } from '@plivan/contract/records/ticket.ts'
import type { Variant } from '@plivan/contract/records/variant.ts'
import type { ComponentType, ReactNode } from 'react'
import { AgentBubble } from '../parts/agent-bubble.tsx'
import { AnswersCard } from '../parts/answers-card.tsx'
import { MeBubble, MeMessage } from '../parts/bubbles.tsx'
import { ProductChangeLine } from '../parts/product-change-line.tsx'
import { RoundDivider } from '../parts/round-divider.tsx'
import { THREAD_COPY } from '../parts/thread-copy.ts'
import { UserBubble } from '../parts/user-bubble.tsx'
import { ChangeSaidMessage } from '../plan/change-said-message.tsx'
import { PlanCard } from '../plan/plan-card.tsx'
import { changedItem } from '../review/edits/edit-rounds.ts'
import { noteQuote } from '../review/edits/quoted-results.ts'
import type { TaskThread as Thread } from './assembly/build-thread.ts'
import type { EntryKind, EntryOf } from './assembly/thread-entry.ts'
import { BriefBubble } from './brief-bubble.tsx'
import { JobQuestion } from './job-question.tsx'

interface TaskThreadProps {
  thread: Thread
  view: ThreadView
}

/** All entries of a chat. */
export const TaskThread = ({ thread, view }: TaskThreadProps) =>
  thread.items.map((entry) => (
    <div key={entry.key} data-entry={entry.kind} data-key={entry.key} className="empty:hidden">
      <EntryView entry={entry} view={view} />
    </div>
  ))

/** The data that all entries of a chat share. */
interface ThreadView {
  snapshot: TicketSnapshot
  /** The card that asks the operator the open question. */
  questionCard: ReactNode
  /** Chips that name the chat's products. */
  productChips: ReactNode
  /** The results of all the chat's jobs. */
  jobResults: readonly Variant[]
  /** True for an archived chat, which is read-only. */
  disabled: boolean
}

type DrawnEntry<Kind extends EntryKind> = ComponentType<EntryViewProps<Kind>>

const VIEWS: { [Kind in EntryKind]: DrawnEntry<Kind> } = {
  brief: ({ view }) => (
    <>
      <BriefBubble snapshot={view.snapshot} />
      {view.productChips}
    </>
  ),
  divider: ({ entry }) => <RoundDivider revision={entry.revision} />,
  press: ({ entry }) => (
    <MeMessage>
      <MeBubble>
        {entry.click === 'approve' ? THREAD_COPY.approveRun : (entry.text ?? entry.click)}
      </MeBubble>
    </MeMessage>
  ),
  productChange: ({ entry }) => <ProductChangeLine change={entry.change} at={entry.at} />,
  message: ({ entry, view }) =>
    entry.item.message.role === 'user' ? (
      <UserBubble
        item={entry.item}
        uploads={view.snapshot.uploads}
        quote={noteQuote(view.snapshot, entry.item.message, view.jobResults)}
      />
    ) : (
      <AgentBubble
        item={entry.item}
        card={entry.item.pending ? view.questionCard : null}
        folded={entry.folded}
      />
    ),
  answers: ({ entry, view }) => (
    <AnswersCard answers={entry.answers} uploads={view.snapshot.uploads} />
  ),
  changeSaid: ({ entry, view }) => (
    <ChangeSaidMessage
      said={entry.said}
      making={changedItem(view.snapshot, entry.plan, view.jobResults)}
    />
  ),
  plan: ({ entry, view }) => (
    <PlanCard
      plan={entry.plan}
      view={entry.view}
      approved={entry.approved}
      round={entry.plan.revision}
      kind={view.snapshot.ticket.kind}
      running={
        entry.plan.id === view.snapshot.plans.at(-1)?.id &&
        EXECUTION_IN_FLIGHT.includes(view.snapshot.ticket.execution.status)
      }
    />
  ),
  jobQuestion: ({ entry, view }) => (
    <JobQuestion snapshot={entry.snapshot} label={entry.label} disabled={view.disabled} />
  ),
  piece: ({ entry }) => entry.element,
}

interface EntryViewProps<Kind extends EntryKind> {
  entry: EntryOf<Kind>
  view: ThreadView
}

function EntryView<Kind extends EntryKind>({ entry, view }: EntryViewProps<Kind>) {
  const View: DrawnEntry<Kind> = VIEWS[entry.kind]
  return <View entry={entry} view={view} />
}
