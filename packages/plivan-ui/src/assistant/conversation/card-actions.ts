import type { NavigateFunction } from 'react-router'
import { lockHolds } from '../../account/entry/plan-lock.ts'
import '../../core/adapters/sale-adapter.ts'
import { type ActionResult, refusalOf } from '../../core/actions/action-result.ts'
import { getAdapters } from '../../core/adapters/registry.ts'
import { track } from '../../core/analytics/track.ts'
import { useUiStore } from '../../frame/ui-store.ts'
import { toast } from '../../kit/layers/toast.tsx'
import { approvalSentence } from '../../work/answers/approval-hold-notice.tsx'
import { showResult } from '../../work/answers/show-result.ts'
import { openGenerateWith } from '../../work/start/chat-arrival.ts'
import { taskSourceState } from '../../work/start/task-source.ts'
import { ASSISTANT_COPY } from '../assistant-copy.ts'
import type { CardAction, CardButton, ReplyCard } from '../skills/reply-card.ts'
import { cardApplied, cardDismissed, cardRefused, cardsAtWork } from './card-outcomes.ts'
import { turnFlowOn } from './flows.ts'
import { useAssistantRenders } from './renders.ts'

/** Does what a button of a card says. */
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
      return void cardDismissed(cardId)
    case 'open':
      return openWindow(action.window)
    case 'generate':
      track('assistant_generate_opened', { card_kind: action.card })
      return void openGenerateWith(navigate, action.words)
    case 'flow-on':
    case 'budget':
    case 'attach':
    case 'discount':
      if (action.type === 'attach' && lockHolds('publish', 'assistant_attach')) return
      return void cardsAtWork.run(String(cardId), () => change(cardId, card, action))
  }
}

function openWindow(window: 'plans' | 'buy-credits' | 'credit-history') {
  const { openPlans, openBuyCredits, openCreditHistory } = useUiStore.getState()
  if (window === 'plans') openPlans('assistant')
  else if (window === 'credit-history') openCreditHistory()
  else if (!lockHolds('credits', 'assistant_buy')) openBuyCredits('assistant')
}

type Change = Extract<CardAction, { type: 'flow-on' | 'budget' | 'attach' | 'discount' }>

async function change(cardId: number, { head, applied }: ReplyCard, action: Change) {
  const again = () => run(action).catch(refusalOf)
  const result = await again()
  const tell = (outcome: 'applied' | 'refused') =>
    track('assistant_card_action_completed', { action_type: action.type, outcome })

  if (!result.ok) {
    const message = reasonOf(result)
    showResult(result, `assistant_${action.type}`, { what: head?.title ?? '', again })
    tell('refused')
    return cardRefused(cardId, message)
  }
  if (applied?.toast) toast.success(applied.toast)
  tell('applied')
  return cardApplied(cardId, result.message ? [result.message] : undefined)
}

function reasonOf(result: Exclude<ActionResult, { ok: true }>) {
  if (result.why === 'held') return approvalSentence(result.hold)
  return result.why === 'nothing' ? ASSISTANT_COPY.ask.refused : result.message
}

async function run(action: Change): Promise<ActionResult> {
  const { campaigns, sale } = getAdapters()
  switch (action.type) {
    case 'budget':
      return campaigns.setBudget(action.campaignId, action.to)
    case 'attach': {
      const { creativeId, campaignId } = action
      const render = useAssistantRenders.getState().items.find(({ id }) => id === creativeId)
      return campaigns.attach(render ?? creativeId, campaignId)
    }
    case 'discount': {
      const { ok } = await sale.createDiscount(action.code, action.pct, action.text)
      return ok ? { ok } : { ok, why: 'nothing' }
    }
    case 'flow-on':
      return turnFlowOn(action.flowId)
  }
}
