import type { NavigateFunction } from 'react-router'
import { lockHolds } from '../../account/entry/plan-lock.ts'
import '../../core/adapters/sale-adapter.ts'
import { type ActionResult, refusalOf } from '../../core/actions/action-result.ts'
import { getAdapters } from '../../core/adapters/registry.ts'
import { currentPath, track } from '../../core/analytics/track.ts'
import { api } from '../../core/api/api.ts'
import { leavePage } from '../../core/leave-guard.ts'
import { useUiStore } from '../../frame/ui-store.ts'
import { toast } from '../../kit/layers/toast.tsx'
import { dropHeld } from '../../work/answers/held-changes.ts'
import { showFailure, showResult } from '../../work/answers/show-result.ts'
import { openGenerateWith, type StartFile } from '../../work/start/chat-arrival.ts'
import { taskSourceState } from '../../work/start/task-source.ts'
import { ASSISTANT_COPY } from '../assistant-copy.ts'
import { type CardAction, type CardButton, changeOf, type ReplyCard } from '../skills/reply-card.ts'
import {
  showCardApplied,
  showCardDismissed,
  showCardRefused,
  cardsAtWork,
} from './card-outcomes.ts'
import { focusAssistant } from './conversation-store.ts'
import { turnFlowOn } from './flows.ts'

/** Performs the action of a card's button. */
export function pressButton(
  cardId: number,
  card: ReplyCard,
  { route, action }: CardButton,
  navigate: NavigateFunction,
) {
  if (route) return void navigate(route, { state: taskSourceState('assistant') })
  switch (action?.type) {
    case undefined:
    case 'mission':
      return
    case 'dismiss':
      focusAssistant()
      // Does nothing while the card's change is being saved.
      return void cardsAtWork.run(String(cardId), () => showCardDismissed(cardId))
    case 'open':
      return openWindow(action.window)
    case 'generate':
      track('assistant_generate_opened', { card_kind: action.card })
      return void cardsAtWork.run(String(cardId), () => openGenerate(action, navigate))
    case 'flow-on':
    case 'budget':
    case 'attach':
    case 'discount':
      if (action.type === 'attach' && lockHolds('publish', 'assistant_attach')) return
      focusAssistant()
      return void cardsAtWork.run(String(cardId), () => change(cardId, card, action))
  }
}

async function openGenerate(
  { words, mediaAssetId }: Extract<CardAction, { type: 'generate' }>,
  navigate: NavigateFunction,
) {
  const from = currentPath()
  try {
    const files = mediaAssetId ? [await referenceOf(mediaAssetId)] : []
    // Does not navigate if the operator has moved to another page in the meantime.
    if (currentPath() === from) leavePage(() => void openGenerateWith(navigate, words, files))
  } catch (error) {
    showFailure(error, 'assistant_generate')
  }
}

async function referenceOf(mediaAssetId: string): Promise<StartFile> {
  const { ticketId, url, name } = await api.library.asset(mediaAssetId)
  return { ticketId, key: null, url, name, role: 'reference' }
}

function openWindow(window: 'plans' | 'buy-credits' | 'credit-history') {
  const { openPlans, openBuyCredits, openCreditHistory } = useUiStore.getState()
  if (window === 'plans') openPlans('assistant')
  else if (window === 'credit-history') openCreditHistory()
  else if (!lockHolds('credits', 'assistant_buy')) openBuyCredits('assistant')
}

type Change = Extract<CardAction, { type: 'flow-on' | 'budget' | 'attach' | 'discount' }>

async function change(cardId: number, card: ReplyCard, action: Change) {
  const { applied } = card
  const what = changeOf(card)
  /** Runs again after a held change has been approved. */
  async function attempt() {
    const result = await run(action).catch(refusalOf)
    // A partly applied change does not count as done.
    const isDone = result.ok && !result.partly
    track('assistant_card_action_completed', {
      action_type: action.type,
      outcome: isDone ? 'applied' : 'refused',
    })
    if (!isDone) return result
    // Removes the notice of a held change, which may have been approved elsewhere.
    dropHeld({ what })
    if (applied?.toast) toast.success(applied.toast)
    // Flows and discounts keep the card's own message, which contains a link.
    const isTold = action.type === 'budget' || action.type === 'attach'
    await showCardApplied(cardId, isTold && result.message ? [result.message] : undefined)
    return result
  }

  const result = await attempt()
  const source = `assistant_${action.type}`
  if (result.ok && !result.partly) return
  if (result.ok) toast.warning(result.message ?? ASSISTANT_COPY.ask.refused, { source })
  else showResult(result, source, { what, again: attempt })
  // The notice below the card says who must approve a held change.
  if (!result.ok && result.why === 'held') return
  const reason = 'message' in result ? result.message : undefined
  await showCardRefused(cardId, reason ?? ASSISTANT_COPY.ask.refused)
}

async function run(action: Change): Promise<ActionResult<{ partly?: boolean }>> {
  const { campaigns, sale } = getAdapters()
  switch (action.type) {
    case 'budget':
      return campaigns.setBudget(action.campaignId, action.to, action.from)
    case 'attach': {
      const { creativeId, campaignId } = action
      // Its name or product may have changed since the card was made.
      return campaigns.attach(await api.library.asset(creativeId), campaignId)
    }
    case 'discount': {
      const { ok } = await sale.createDiscount(action.code, action.pct, action.text)
      if (ok) return { ok }
      const error = new Error(ASSISTANT_COPY.ask.refused)
      return { ok, why: 'refused', message: error.message, error }
    }
    case 'flow-on':
      return turnFlowOn(action.flowId)
  }
}
