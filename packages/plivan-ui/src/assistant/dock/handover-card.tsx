import { SUPPORT_TEXT_MAX } from '@plivan/contract/records/support.ts'
import { type Ref, useRef } from 'react'
import { flushSync } from 'react-dom'
import { useLocation } from 'react-router'
import { z } from 'zod'
import { createUnsent } from '../../core/storage/unsent.ts'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { usePlatform } from '../../frame/use-face.ts'
import { Button } from '../../kit/buttons/button.tsx'
import { focusFieldEnd } from '../../kit/fields/focus-field-end.ts'
import { Textarea } from '../../kit/fields/textarea.tsx'
import { Icon } from '../../kit/look/icon.tsx'
import { Spinner } from '../../kit/progress/spinner.tsx'
import { ASSISTANT_COPY } from '../assistant-copy.ts'
import { cardsAtWork, handoverDeclined, handoverDrafted } from '../conversation/card-outcomes.ts'
import { sendHandover } from '../conversation/handover.ts'
import type { Handover } from '../skills/reply-card.ts'
import { openSupportConversation } from '../support/open-conversation.ts'
import { SUPPORT_COPY } from '../support/support-copy.ts'
import { CardHead } from './assistant-card.tsx'

const COPY = ASSISTANT_COPY.handover
const FRAME = 'flex flex-col gap-3 rounded-14 bg-bg-3 p-4 shadow-card'
const FOOT = 'flex items-center justify-between gap-2 [&>[data-variant=ghost]:first-child]:-ml-3'

/** Unsent messages by card id. A saved conversation does not include them. */
const useUnsentMessage = createUnsent<string | null>(null, {
  name: 'support-handovers',
  schema: z.string().nullable(),
})

/** Offers to write to our team, and lets the operator edit the message first. */
export function HandoverCard({ id, handover }: { id: number; handover: Handover }) {
  const { state, conversationId } = handover
  const [unsent, keepUnsent] = useUnsentMessage(String(id))
  const draft = unsent ?? handover.draft
  const field = useRef<HTMLTextAreaElement>(null)
  const ownEmail = usePlivan(({ session }) => session?.user.email)
  const email = handover.email ?? (ownEmail || SUPPORT_COPY.yourEmail)
  const decline = (
    <Button
      variant="ghost"
      size="sm"
      onClick={() => {
        void handoverDeclined(id, draft)
        keepUnsent(() => null)
      }}
    >
      {COPY.no}
    </Button>
  )

  if (state === 'declined') return <p className="text-13 text-ink-3">{COPY.declinedLine}</p>
  if (state === 'offer') {
    return (
      <section aria-label={COPY.head} className={FRAME}>
        <CardHead head={{ ico: 'message', title: COPY.head, meta: COPY.offer }} />
        <div className={FOOT}>
          {decline}
          <Button
            variant="primary"
            size="sm"
            onClick={() => {
              flushSync(() => handoverDrafted(id, draft))
              focusFieldEnd(field.current)
            }}
          >
            {COPY.write}
          </Button>
        </div>
      </section>
    )
  }
  if (state === 'sent') {
    return (
      <section aria-label={COPY.head} className={FRAME}>
        <div className="flex items-center gap-2.5">
          <Icon name="check-circle" className="text-green-text" />
          <div className="min-w-0 flex-1">
            <h3 className="text-14 font-semibold">{COPY.sentHead}</h3>
            <p className="text-12 wrap-anywhere text-ink-3">{COPY.answerComes(email)}</p>
          </div>
          {conversationId && (
            <Button size="sm" onClick={() => openSupportConversation(conversationId, 'assistant')}>
              {COPY.view}
            </Button>
          )}
        </div>
      </section>
    )
  }
  return (
    <section aria-label={COPY.head} className={FRAME}>
      <CardHead head={{ ico: 'message', title: COPY.head, meta: COPY.meta }} />
      <Draft ref={field} id={id} draft={draft} email={email} onDraft={keepUnsent}>
        {decline}
      </Draft>
    </section>
  )
}

interface DraftProps {
  ref: Ref<HTMLTextAreaElement>
  id: number
  draft: string
  email: string
  onDraft: (change: () => string | null) => void
  children: React.ReactNode
}

function Draft({ ref, id, draft, email, onDraft, children }: DraftProps) {
  const { pathname } = useLocation()
  const platform = usePlatform()
  const busy = cardsAtWork.useIsRunning(String(id))
  const isEmpty = draft.trim() === ''

  async function send() {
    const isSent = await sendHandover(id, draft, pathname, platform)
    if (isSent === true) onDraft(() => null)
  }

  return (
    <>
      <Textarea
        ref={ref}
        rows={2}
        value={draft}
        readOnly={busy}
        maxLength={SUPPORT_TEXT_MAX}
        aria-label={COPY.field}
        onChange={({ target }) => {
          handoverDrafted(id, target.value)
          onDraft(() => target.value)
        }}
        className="field-sizing-content max-h-60 resize-none"
      />
      <p className="text-12 wrap-anywhere text-ink-3">{COPY.answerComes(email)}</p>
      <div className={FOOT}>
        {children}
        <Button
          variant="primary"
          size="sm"
          disabled={isEmpty}
          aria-disabled={busy || isEmpty}
          onClick={() => void send()}
        >
          {busy ? <Spinner size="sm" tone="current" /> : <Icon name="send" />}
          {COPY.send}
        </Button>
      </div>
    </>
  )
}
