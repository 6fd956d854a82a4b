import type { AskAnswer, AssistantLane } from '@plivan/contract/records/assistant.ts'
import type { Platform } from '@plivan/contract/records/session.ts'
import { chatPageName, enterpriseModulesShown } from '../../frame/face.ts'
import { num } from '../../lib/figures.ts'
import { NEXT_STEPS_MAX } from '../assistant-constants.ts'
import { ASSISTANT_COPY } from '../assistant-copy.ts'
import { type CampaignFacts, campaignReply, type MessageContext } from './campaign-skill.ts'
import { cardOf } from './card-of.ts'
import { type AssistantFlow, flowReply } from './flow-skill.ts'
import { handoverCard, type ReplyCard } from './reply-card.ts'
import { type RichParts, richOf } from './rich-text.ts'
import { withScreens } from './screens.ts'
import { requestOf } from './turns.ts'

const COPY = ASSISTANT_COPY.ask

/** What the application knows about the shop when an answer arrives. */
export interface AssistantState extends CampaignFacts {
  platform: Platform
  /** Missing if the flows are not available yet, or have not been read. */
  flows?: readonly AssistantFlow[]
  /** Whether the operator can write to our team. */
  support: boolean
}

/** What an answer adds to the conversation. */
export interface AssistantAnswer {
  say: readonly RichParts[]
  card?: ReplyCard | undefined
  nextSteps?: readonly string[]
  /** The render that the next steps are about. */
  mediaAssetId?: string | undefined
  refusal?: 'busy' | 'unreachable' | 'failed'
}

export interface Question extends Omit<MessageContext, 'meant'> {
  message: string
  /** The operator's earlier messages. */
  earlier: readonly string[]
}

/** The kinds of change that the application, not the server, prepares for an account. */
export const assistantLanesOf = (platform: Platform): AssistantLane[] =>
  enterpriseModulesShown(platform) ? ['campaign_change', 'flow'] : ['campaign_change']

/** Turns the server's answer into a change prepared here, or into the server's own text. */
export function answerOf(
  answer: AskAnswer,
  question: Question,
  state: AssistantState,
): AssistantAnswer {
  const { lane, laneCampaignId, laneMediaAssetId } = answer
  const own = lane && assistantLanesOf(state.platform).includes(lane) ? lane : null
  const reply =
    own === 'flow'
      ? flowReply(question.message, state.flows)
      : own &&
        campaignReply(question.message, state, {
          ...question,
          meant: { campaignId: laneCampaignId, mediaAssetId: laneMediaAssetId },
        })
  // "This" means the render that is open on the page. Another one may be open at the next message.
  const mediaAssetId = question.mediaAssetId ?? laneMediaAssetId ?? undefined
  const nextSteps = (reply?.nextSteps ?? []).slice(0, NEXT_STEPS_MAX)
  return reply
    ? { say: [reply.say], card: reply.card, nextSteps, mediaAssetId }
    : askAnswer(answer, { ...question, mediaAssetId }, state)
}

function askAnswer(
  { text, card, nextSteps = [], openScreens = [] }: AskAnswer,
  { message, earlier, mediaAssetId }: Question,
  { platform, currency, support }: AssistantState,
): AssistantAnswer {
  const words = text.trim()
  const request = requestOf(message, earlier)
  const drawn = card && cardOf(card, { platform, currency, request, mediaAssetId })
  const offered = withScreens(drawn ?? undefined, openScreens, platform)
  const isEmpty = !words && !offered && card?.kind !== 'plain'
  const opensChat = drawn?.buttons?.some(({ action }) => action?.type === 'generate')
  const say: RichParts[] = []
  if (words) say.push(richOf(words))
  else if (opensChat) say.push([COPY.generateSay(chatPageName(platform))])
  else if (isEmpty) say.push([COPY.noAnswer])
  if (card?.kind === 'credits_short' && words) {
    const balance = num(card.balance)
    // The text may already name the balance.
    if (!words.includes(balance)) say.push([COPY.balance(balance)])
  }
  if (card?.kind === 'plain') say.push([{ b: card.title }, ` ${card.body}`])
  return {
    say,
    card: isEmpty && support ? handoverCard(message, 'offer') : offered,
    nextSteps: nextSteps
      .map((step) => step.trim())
      .filter(Boolean)
      .slice(0, NEXT_STEPS_MAX),
    // The suggested next questions are about the same render.
    mediaAssetId,
  }
}
