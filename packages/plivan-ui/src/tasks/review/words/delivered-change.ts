import { EXECUTION_IN_FLIGHT } from '@plivan/contract/records/execution.ts'
import {
  type DeliveredRefusal,
  DeliveredRefusalSchema,
} from '@plivan/contract/records/ticket-actions.ts'
import type { Variant } from '@plivan/contract/records/variant.ts'
import { creditsAdapter } from '../../../account/entry/credits.ts'
import { lockHolds } from '../../../account/entry/plan-lock.ts'
import { isUnanswered } from '../../../core/actions/action-result.ts'
import { api } from '../../../core/api/api.ts'
import { isNetworkError, isPlivanApiError, refusalDetails } from '../../../core/errors/api-error.ts'
import { usePlivan } from '../../../core/store/plivan-store.ts'
import { useUiStore } from '../../../frame/ui-store.ts'
import { toast } from '../../../kit/layers/toast.tsx'
import { showFailure } from '../../../work/answers/show-result.ts'
import { handBack } from '../../compose/followup/followup-words.ts'
import { NOTE_MAX } from '../../model/constants.ts'
import { NOT_SENT, type Sent } from '../../model/messages/sent.ts'
import type { ThreadWords } from '../../parts/thread-parts.ts'
import { knownVersion } from '../edits/edit-rounds.ts'
import { REVIEW_COPY } from '../review-copy.ts'
import type { DeliveredAsk, ReviewDesk } from '../verdicts/review-desk.ts'

const COPY = REVIEW_COPY.offer

/**
 * Sends a message about the one finished video of a chat. The service may offer to change the
 * video, at a price.
 */
export async function askOnDelivered(
  desk: ReviewDesk,
  video: Variant,
  { text, sendMessage }: ThreadWords,
): Promise<Sent> {
  const words = text.trim()
  const { deliveredAsk, roundAsk } = desk.state.getState()
  if (!words || roundAsk) return NOT_SENT
  if (deliveredAsk) {
    toast(COPY.oneAtATime)
    return NOT_SENT
  }
  if (words.length > NOTE_MAX) return sendMessage()
  desk.state.setState({ roundAsk: { text: words, quoted: null } })
  const reading = await api.tickets.round
    .read(desk.chatId, { text: words, delivered: true })
    .catch(() => null)
  desk.state.setState({ roundAsk: null })
  const offered = reading?.kind === 'change' ? reading.delivered : null
  if (!offered) return sendMessage()
  const { variantId, credits } = offered
  desk.state.setState({
    deliveredAsk: {
      variantId,
      credits,
      version: versionNow(desk.chatId, variantId, video) + 1,
      text: words,
      moved: false,
      changing: false,
      sendMessage,
    },
  })
  if (!desk.isOpen) {
    const title = usePlivan.getState().snapshots[desk.chatId]?.ticket.title ?? ''
    toast(COPY.elsewhere(title))
  }
  return { sent: true, intent: null }
}

function versionNow(chatId: string, variantId: string, video: Variant) {
  const chat = usePlivan.getState().snapshots[chatId]
  const variant = chat?.ticket.variants.find(({ id }) => id === variantId) ?? video
  return chat ? knownVersion(chat, variant) : variant.version
}

const dropAsk = (desk: ReviewDesk) => desk.state.setState({ deliveredAsk: null })

/** Declines the offer, and returns its text to the message box. */
export function cancelDelivered(desk: ReviewDesk) {
  const { deliveredAsk } = desk.state.getState()
  dropAsk(desk)
  if (deliveredAsk) handBack(desk.chatId, deliveredAsk.text)
}

/**
 * Whether the video already has a newer version, which may have been requested on another computer.
 */
function isOutdated(chatId: string, { variantId, version }: DeliveredAsk) {
  const chat = usePlivan.getState().snapshots[chatId]
  const video = chat?.ticket.variants.find(({ id }) => id === variantId)
  return chat !== undefined && video !== undefined && knownVersion(chat, video) >= version
}

function endOffer(desk: ReviewDesk) {
  cancelDelivered(desk)
  toast(COPY.outdated)
}

/**
 * Withdraws an offer that no longer fits the video. Accepting it would pay for the same change
 * again.
 */
export function endOutdatedOffer(desk: ReviewDesk) {
  const { deliveredAsk: ask } = desk.state.getState()
  // While an accepted offer is being carried out, the newer version is the result of that offer.
  if (ask && !ask.changing && isOutdated(desk.chatId, ask)) endOffer(desk)
}

/** Changes the video for the offered price. If the price has changed, the new one is offered. */
export async function confirmDelivered(desk: ReviewDesk) {
  const { deliveredAsk: ask } = desk.state.getState()
  if (!ask || ask.changing || lockHolds('make', 'task_execute')) return
  const { variantId, text, credits } = ask
  const again = (change: Partial<DeliveredAsk> = {}) =>
    desk.state.setState({ deliveredAsk: { ...ask, changing: false, ...change } })
  again({ changing: true })
  // If the chat cannot be loaded, the change itself fails and shows the reason.
  await usePlivan
    .getState()
    .loadTicket(desk.chatId)
    .catch(() => null)
  if (isOutdated(desk.chatId, ask)) return endOffer(desk)
  try {
    const answer = await api.tickets.delivered.change(desk.chatId, {
      variantId,
      message: text,
      credits,
    })
    usePlivan.getState().setSnapshot(answer)
    dropAsk(desk)
    if (credits > 0) void creditsAdapter.get().refresh()
  } catch (error) {
    if (isNetworkError(error) || isUnanswered(error)) return handleNoAnswer(desk, again, error)
    const refusal = deliveredRefusal(error)
    if (refusal?.cause === 'price_moved' && refusal.credits != null) {
      return again({ credits: refusal.credits, moved: true })
    }
    if (refusal?.cause === 'not_enough_credits') {
      again()
      toast(COPY.short)
      useUiStore.getState().openBuyCredits('ticket_execute', refusal.needed ?? credits)
      return
    }
    dropAsk(desk)
    // As a plain message, the text leads to a new plan. If it cannot be sent, it returns to the
    // message box.
    if (!(await ask.sendMessage()).sent) handBack(desk.chatId, text)
  }
}

/** The change may have started and been paid for, so it must not be requested twice. */
async function handleNoAnswer(desk: ReviewDesk, again: () => void, error: unknown) {
  const chat = await usePlivan
    .getState()
    .loadTicket(desk.chatId)
    .catch(() => null)
  if (chat && EXECUTION_IN_FLIGHT.includes(chat.ticket.execution.status)) return dropAsk(desk)
  // It is unknown whether the change has started, so the offer must not stay open for a second
  // press.
  if (!chat && isUnanswered(error)) cancelDelivered(desk)
  else again()
  showFailure(error, 'ticket_delivered_change', COPY.noAnswer)
}

const deliveredRefusal = (error: unknown): DeliveredRefusal | null =>
  isPlivanApiError(error) && error.status === 409
    ? refusalDetails(DeliveredRefusalSchema, error)
    : null
