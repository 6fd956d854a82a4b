import { useEffect } from 'react'
import { Button } from '../../../kit/buttons/button.tsx'
import { Spinner } from '../../../kit/progress/spinner.tsx'
import { QuotedVariant } from '../../compose/attachments/quoted-variant.tsx'
import { AiMessage } from '../../parts/agent-row.tsx'
import { MeBubble, MeMessage } from '../../parts/bubbles.tsx'
import { ThreadCard, ThreadCardHead } from '../../parts/thread-card.tsx'
import type { ThreadPart } from '../../parts/thread-parts.ts'
import { MakeVersionButton } from '../notes/make-version-button.tsx'
import { NotesList } from '../notes/notes-list.tsx'
import { resultName } from '../panel/result-words.ts'
import { REVIEW_COPY } from '../review-copy.ts'
import { sendHeldApprovals } from '../verdicts/held-approvals.ts'
import { useMakeVersion } from '../verdicts/make-version.ts'
import { type DeliveredAsk, reviewDesk, type RoundAsk, useReview } from '../verdicts/review-desk.ts'
import { cancelDelivered, confirmDelivered, endOutdatedOffer } from '../words/delivered-change.ts'

/** The operator's notes and messages about results that the service has not accepted yet. */
export const ReviewPending: ThreadPart = ({ snapshot, disabled }) => {
  const { id, execution } = snapshot.ticket
  const roundAsk = useReview(id, (state) => state.roundAsk)
  const deliveredAsk = useReview(id, (state) => state.deliveredAsk)
  useEffect(() => {
    const leaveChat = () => leave(id)
    reviewDesk(id).isOpen = true
    // The last moment at which the page can still reach the main process.
    addEventListener('beforeunload', leaveChat)
    return () => {
      removeEventListener('beforeunload', leaveChat)
      leaveChat()
    }
  }, [id])
  useEffect(() => endOutdatedOffer(reviewDesk(id)), [id, snapshot, deliveredAsk])
  // A failure only concerns the results of this gate, so it is cleared before the next one.
  useEffect(() => () => reviewDesk(id).state.setState({ failure: null }), [id, execution.gate])
  return (
    <>
      {!disabled && <WaitingNotes chatId={id} />}
      {roundAsk && <RoundAskBubble ask={roundAsk} />}
      {deliveredAsk && <DeliveredChangeBubble chatId={id} ask={deliveredAsk} disabled={disabled} />}
    </>
  )
}

/** A message about results, shown until the service has read it. */
const RoundAskBubble = ({ ask: { text, quoted } }: { ask: RoundAsk }) => (
  <MeMessage sending>
    <MeBubble className="flex flex-col gap-2">
      {quoted && <QuotedVariant quoted={quoted} />}
      {text}
    </MeBubble>
  </MeMessage>
)

/** Sends the held approvals, so that closing the chat or the window does not lose them. */
function leave(chatId: string) {
  const desk = reviewDesk(chatId)
  desk.isOpen = false
  void sendHeldApprovals(desk, true)
}

/** The unsent notes on all results of a chat. */
function WaitingNotes({ chatId }: { chatId: string }) {
  const { open } = useMakeVersion(chatId)
  if (open.length === 0) return null
  return (
    <MeMessage className="w-90 max-w-full items-stretch">
      <section
        aria-label={REVIEW_COPY.notes.title}
        className="flex flex-col gap-3 rounded-lg rounded-br-xs p-4 inset-ring inset-ring-line-2"
      >
        {open.map(({ ticket, variant, notes, from }) => (
          <div key={variant.id} className="flex flex-col gap-2">
            <span className="text-12 text-ink-3">{REVIEW_COPY.notes.on(resultName(variant))}</span>
            <NotesList ticketId={ticket.id} variantId={variant.id} notes={notes} from={from} />
          </div>
        ))}
        <MakeVersionButton chatId={chatId} className="self-end" />
      </section>
    </MeMessage>
  )
}

const COPY = REVIEW_COPY.offer

interface DeliveredChangeBubbleProps {
  chatId: string
  ask: DeliveredAsk
  disabled: boolean
}

/** A change to a finished video costs credits, so the operator has to confirm it. */
function DeliveredChangeBubble({ chatId, ask, disabled }: DeliveredChangeBubbleProps) {
  const { text, version, credits, moved, changing } = ask
  const desk = reviewDesk(chatId)
  return (
    <>
      <MeMessage>
        <MeBubble>{text}</MeBubble>
      </MeMessage>
      <AiMessage wide>
        <ThreadCard role="group" aria-label={COPY.title(version)} className="gap-4">
          <div className="flex flex-col gap-1">
            <ThreadCardHead>{COPY.title(version)}</ThreadCardHead>
            {moved ? (
              <p role="alert" className="text-13 text-amber-text">
                {COPY.moved(credits)}
              </p>
            ) : (
              credits > 0 && <p className="text-13 text-ink-2">{COPY.price(credits)}</p>
            )}
          </div>
          <div className="flex justify-between">
            <Button
              variant="ghost"
              disabled={changing}
              onClick={() => cancelDelivered(desk)}
              className="-ml-4"
            >
              {COPY.cancel}
            </Button>
            <Button
              {...(credits > 0
                ? { variant: 'gen', cost: credits.toLocaleString('en-US') }
                : { variant: 'primary' })}
              disabled={disabled}
              aria-disabled={changing}
              aria-busy={changing}
              onClick={() => void confirmDelivered(desk)}
            >
              {COPY.confirm}
              {changing && <Spinner size="sm" tone="current" />}
            </Button>
          </div>
        </ThreadCard>
      </AiMessage>
    </>
  )
}
