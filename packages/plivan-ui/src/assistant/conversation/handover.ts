import type { Platform } from '@plivan/contract/records/session.ts'
import { isUnanswered } from '../../core/actions/action-result.ts'
import { track } from '../../core/analytics/track.ts'
import { errorMessage } from '../../core/errors/api-error.ts'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { showFailure } from '../../work/answers/show-result.ts'
import { ASSISTANT_COPY } from '../assistant-copy.ts'
import { turnsIn } from '../skills/turns.ts'
import { SUPPORT_COPY } from '../support/support-copy.ts'
import { supportPageAt } from '../support/support-page.ts'
import { sendToSupport } from '../support/support-store.ts'
import { showCardRefused, cardsAtWork, handoverSent } from './card-outcomes.ts'
import { focusAssistant, useConversation } from './conversation-store.ts'

const COPY = ASSISTANT_COPY.handover

/**
 * Sends a card's message to our team, with the conversation that led to it. Resolves to true if it
 * arrived.
 */
export const sendHandover = (cardId: number, text: string, path: string, platform: Platform) =>
  cardsAtWork.run(String(cardId), async () => {
    focusAssistant()
    const { items } = useConversation.getState()
    const before = items.slice(
      0,
      items.findIndex(({ id }) => id === cardId),
    )
    const tell = (outcome: string) =>
      track('assistant_card_action_completed', { action_type: 'support_message', outcome })
    const message = text.trim()
    try {
      const { id } = await sendToSupport({
        text: message,
        page: supportPageAt(path, platform),
        from: 'assistant',
        // Our team should also read the questions that got no answer.
        conversation: turnsIn(before, true),
      })
      track('support_message_sent', {
        from: 'assistant',
        has_screenshot: false,
        text_length: message.length,
      })
      tell('applied')
      const email = usePlivan.getState().session?.user.email || SUPPORT_COPY.yourEmail
      await handoverSent(cardId, message, id, email)
      return true
    } catch (error) {
      const reason = errorMessage(error, COPY.failed)
      showFailure(error, 'assistant_handover')
      tell('refused')
      // If the server did not answer, the message may still have arrived.
      await showCardRefused(cardId, isUnanswered(error) ? reason : COPY.failedSay(reason))
      return false
    }
  })
