import type { Ticket } from '@plivan/contract/records/ticket.ts'
import { useMemo } from 'react'
import { Button } from '../../../kit/buttons/button.tsx'
import { Icon } from '../../../kit/look/icon.tsx'
import { prefersReducedMotion } from '../../../lib/reduced-motion.ts'
import { AiMessage } from '../../parts/agent-row.tsx'
import type { VersionShift } from '../edits/edit-rounds.ts'
import { VariantsPanel } from '../panel/variants-panel.tsx'
import { REVIEW_COPY } from '../review-copy.ts'
import type { ResultMessage } from '../versions/result-messages.ts'

const JUMP_OUTLINE_MS = 1600

interface ReviewMessageProps {
  chatId: string
  ticket: Ticket
  message: ResultMessage
  shift: VersionShift | null
  disabled: boolean
  canChange: boolean
}

/** Results that were made together, with links to their other versions. */
export function ReviewMessage(props: ReviewMessageProps) {
  const { chatId, ticket, message, shift, disabled, canChange } = props
  const { shows, belowKeys, answers, above } = message
  const sources = useMemo(() => [{ ticket, label: null, shows }], [ticket, shows])
  return (
    <AiMessage wide>
      {above && (
        <Button
          variant="link"
          className="self-start text-13"
          onClick={({ currentTarget }) => jumpToVersion(currentTarget, above.key)}
        >
          <Icon name="arrow-up" size={14} />
          {REVIEW_COPY.waitingAbove(above.count)}
        </Button>
      )}
      <VariantsPanel
        chatId={chatId}
        sources={sources}
        shift={shift}
        disabled={disabled}
        reportsGate={answers}
        canChange={canChange}
        onBelow={(variantId, from) => {
          const key = belowKeys.get(variantId)
          if (key) jumpToVersion(from, key, variantId)
        }}
      />
    </AiMessage>
  )
}

/** Scrolls to a result in another message of the chat, or to the whole message. */
function jumpToVersion(from: Element, messageKey: string, variantId?: string) {
  const message = from
    .closest('[data-slot=sheet-body], [data-slot=sheet-content]')
    ?.querySelector(`[data-key="${CSS.escape(messageKey)}"]`)
  const result = variantId && message?.querySelector(`[data-result="${CSS.escape(variantId)}"]`)
  const target = result || message
  if (target instanceof HTMLElement) reveal(target)
}

function reveal(target: HTMLElement) {
  const isTall = target.offsetHeight > window.innerHeight / 2
  target.scrollIntoView({
    block: isTall ? 'start' : 'center',
    behavior: prefersReducedMotion() ? 'instant' : 'smooth',
  })
  target.tabIndex = -1
  target.focus({ preventScroll: true })
  target.animate(
    { boxShadow: ['0 0 0 2px var(--color-focus)', '0 0 0 2px transparent'] },
    { duration: JUMP_OUTLINE_MS },
  )
}
