import { meantWords } from '@plivan/contract/plain-words.ts'
import type { BudgetOrder } from '@plivan/contract/reading/budget-order.ts'
import type { LibraryItem } from '@plivan/contract/records/library.ts'
import { withoutTypos } from '@plivan/contract/typos.ts'
import type { ReadState } from '../../core/reads/store-read.ts'
import { ASSISTANT_COPY } from '../assistant-copy.ts'
import { isClearOrder, budgetOrderIn } from './budget-order.ts'
import { budgetReply } from './budget-skill.ts'
import { matchIn, type MatchResult, namesOf } from './match-names.ts'
import { ASK_FILLER, namesNoCampaign } from './match-renders.ts'
import type { ReplyCard } from './reply-card.ts'
import type { RichParts } from './rich-text.ts'
import { renderCalled, uploadReply } from './upload-skill.ts'
import {
  holds,
  namesOnlyVideo,
  normalised,
  without,
  withoutCampaign,
  withoutName,
} from './words.ts'

/** A campaign as the assistant knows it, with its figures of the last 30 days. */
export interface AssistantCampaign {
  id: string
  name: string
  isRunning: boolean
  /** The daily budget; 0 for a campaign with a lifetime budget. */
  budget: number
  spend: number
  purchases: number
}

/** The facts that a campaign change is based on. */
export interface CampaignFacts {
  campaigns: readonly AssistantCampaign[]
  currency: string | undefined
  renders: readonly LibraryItem[]
  rendersStatus: ReadState['status']
  rendersError: string | null
  /** The campaign that is open on the page. */
  openCampaignId?: string | undefined
}

/** The context of a message. */
export interface MessageContext {
  /** The operator's earlier messages. */
  earlier?: readonly string[]
  /** The render that the operator has added to the message. */
  mediaAssetId?: string | undefined
  /** The render that the message before was about. */
  earlierMediaAssetId?: string | undefined
  /** The campaign and render that the message is about, according to the server. */
  meant: { campaignId?: string | null | undefined; mediaAssetId?: string | null | undefined }
}

export interface SkillReply {
  say: RichParts
  card?: ReplyCard
  /** Suggestions for what the operator may have meant. */
  nextSteps?: readonly string[]
}

/** Prepares a change that the operator asked for. Null leaves the answer to the server. */
export function campaignReply(
  written: string,
  facts: CampaignFacts,
  context: MessageContext,
): SkillReply | null {
  const { campaigns, openCampaignId, renders } = facts
  const names = [...campaigns, ...renders].flatMap(({ name }) => normalised(name).split(' '))
  const said = withoutTypos(written, names, ASK_FILLER)
  const message = withRequest(said, context.earlier ?? [], facts)
  const isReply = message !== said
  // A typed answer to our question is about the same render, and so is "Put it into Gift boxes",
  // unless another render is open.
  const meansEarlier = meansRenderBefore(said) && !context.meant.mediaAssetId
  const earlierRender = isReply || meansEarlier ? context.earlierMediaAssetId : undefined
  const asked = { ...context, mediaAssetId: context.mediaAssetId ?? earlierRender }
  const match = campaignIn(message, campaigns)
  const intent = intentIn(message, facts)
  if (!intent) return null

  const byId = (id: string | null | undefined) => campaigns.find((campaign) => campaign.id === id)
  const known = byId(asked.meant.campaignId)
  // The server means a campaign that is not in this list, so no other one may take its place.
  if (asked.meant.campaignId && !known) return null
  const meant = known && !namesOnlyVideo(message, known.name) ? known : undefined
  const open = byId(openCampaignId)
  // "Make it $50" refers to a campaign that was named before.
  const before = match.kind === 'none' ? campaigns.filter(({ name }) => name === meant?.name) : []
  if (match.kind === 'unsure' || before.length > 1) {
    const candidates = match.kind === 'unsure' ? match.candidates : before
    const isOneName = namesakes(candidates)
    const areTwins = isOneName && candidates.length > 1
    // The server picks the oldest of several namesakes, so the only running one is a better guess.
    const likely = areTwins ? onlyRunning(candidates) : meant
    const chosen = [isOneName ? open : undefined, likely].find(
      (campaign) => campaign && candidates.includes(campaign),
    )
    if (chosen) return replyOf(intent, { said, message, campaign: chosen, facts, asked })
    return areTwins
      ? { say: [ASSISTANT_COPY.twins(namesOf(candidates))] }
      : askWhich(candidates, ASSISTANT_COPY[intent].whichCampaign)
  }
  const onPage = namesNoCampaign(message, renders) ? open : undefined
  const named = match.kind === 'one' ? match.entry : undefined
  // The request before a reply may name a campaign that another reply has replaced since.
  const campaign = (isReply ? (meant ?? named) : (named ?? meant)) ?? onPage
  return campaign ? replyOf(intent, { said, message, campaign, facts, asked }) : null
}

/** Finds the campaign that a message names. "The candle video" does not mean one for candles. */
const campaignIn = (message: string, campaigns: readonly AssistantCampaign[]) =>
  matchIn(
    campaigns.filter(({ name }) => !namesOnlyVideo(message, name)),
    message,
  )

/** Stand-ins for names: "it" for the campaign that is meant, "another" for others. */
const NAMED = /\b(?:it|another)\b/g

/** Replaces names, since "Gift boxes, I mean Candles" also names a campaign that is not meant. */
function withoutNames(message: string, meant: AssistantCampaign, { campaigns }: CampaignFacts) {
  const own = normalised(meant.name)
  const rest = campaigns
    .map(({ name }) => normalised(name))
    .toSorted((a, b) => b.length - a.length)
    .reduce((text, name) => {
      const instead = name === own ? ' it ' : ' another '
      return holds(normalised(text), name) ? without(text, name, instead) : text
    }, message)
  return withoutName(rest, meant.name)
}

/** Applies corrections of names: "it, I mean another" becomes "another". */
const meantIn = (rest: string) => meantWords(rest, () => [NAMED])

/** Adds the earlier request to a reply that only answers our question, such as a name or an amount. */
function withRequest(said: string, earlier: readonly string[], facts: CampaignFacts) {
  const { campaigns, renders } = facts
  const wants = (text: string) => intentIn(text, facts) !== null
  const request = earlier.findLast(wants)
  // A video may be called "What changed?", which asks for nothing.
  if (request && renderCalled(said, renders)) return request
  if (!request || wants(said) || QUESTION.test(said) || OTHER_ASK.test(said)) return said
  // "And the candles too" is about another campaign than before, and the answer to "Which one comes
  // first?" is about one of several.
  const isCampaign = matchIn(campaigns, said).kind === 'one'
  const before = isCampaign ? namedBy(campaignIn(request, campaigns)) : []
  if (before.length === 0) return `${withoutCampaign(request, said)} ${said}`
  const rest = before.reduce((text, { name }) => withoutCampaign(text, name), request)
  return `${rest} ${meantWords(said)}`
}

/** All campaigns that a message names in full. */
function namedBy(match: MatchResult<AssistantCampaign>) {
  if (match.kind === 'one') return [match.entry]
  return match.kind === 'unsure' && match.why === 'tie' ? match.candidates : []
}

/** Asks which campaign is meant. Choosing a name continues the request. */
function askWhich(
  candidates: readonly AssistantCampaign[],
  question: (names: string) => string,
): SkillReply {
  const names = namesOf(candidates)
  const nextSteps = [...new Set(candidates.map(({ name }) => name))]
  const isOne = nextSteps.length === 1
  return { say: [isOne ? ASSISTANT_COPY.doYouMean(names) : question(names)], nextSteps }
}

/** True if all campaigns have the same name, so that a question could not tell them apart. */
const namesakes = (campaigns: readonly AssistantCampaign[]) =>
  new Set(campaigns.map(({ name }) => name.trim())).size === 1

function onlyRunning(campaigns: readonly AssistantCampaign[]) {
  const [one, ...others] = campaigns.filter(({ isRunning }) => isRunning)
  return others.length === 0 ? one : undefined
}

interface Change {
  /** The latest message alone. */
  said: string
  /** The message together with the request that it continues. */
  message: string
  campaign: AssistantCampaign
  facts: CampaignFacts
  asked: MessageContext
}

const replyOf = (intent: Intent, { said, message, campaign, facts, asked }: Change) =>
  intent === 'budget'
    ? budgetReply(meantIn(withoutNames(message, campaign, facts)), campaign, facts.currency)
    : uploadReply({ said, message }, campaign, facts, asked)

type Intent = 'budget' | 'upload'

const QUESTION = /^\W*(?:how|what|which|why|who|when|where|did|does|do|is|are|was|were|should)\b/i
const OTHER_ASK = /\b(?:pause|stop|switch|turn (?:on|off)|delete|remove|rename|copy|duplicate)\b/i
const BUDGET = /\b(?:budgets?|daily spend)\b/i
const UPLOAD = /\b(?:upload|publish|run|launch|post|put|use|attach)\b/i
const ADD = /\b(?:add|include)\b|\/campaign\b/i
/** In "Put my newest video into it", "it" is the campaign. */
const UPLOAD_IT = new RegExp(`(?:${UPLOAD.source}|${ADD.source}) it\\b`, 'i')
const RENDER = /\b(?:video|reel|clip|film|picture|photo|image|ad)s?\b/i

/**
 * Whether "it" is the render of the message before, as in "Put it into Gift boxes". In "Make a
 * video and post it", it is the new video.
 */
export function meansRenderBefore(message: string) {
  const it = UPLOAD_IT.exec(message)
  return it !== null && !RENDER.test(message.slice(0, it.index))
}

const hasAmount = ({ ask: { kind }, saysHow }: BudgetOrder<never>) =>
  kind === 'unclear' ? saysHow : kind !== 'amount' && kind !== 'quarter'

/** What a message asks for apart from names, since a video may be called "Stop scrolling". */
function intentIn(message: string, { campaigns, renders, currency }: CampaignFacts) {
  const match = matchIn(campaigns, message)
  // "Gift boxes should get $50" must not become the question "should get $50".
  const rest = match.kind === 'one' ? without(message, match.entry.name, ' it ') : message
  // A single word, such as "50", can also mean an amount.
  const render = renders.find(
    ({ name }) => name.includes(' ') && holds(normalised(rest), normalised(name)),
  )
  return campaignIntent(render ? without(rest, render.name, ' it ') : rest, currency)
}

/** Reads a message from which the names have been removed. */
function campaignIntent(rest: string, currency: string | undefined): Intent | null {
  const words = meantIn(rest)
  if (QUESTION.test(words) || OTHER_ASK.test(words)) return null
  const order = budgetOrderIn(words)
  const isBudget = order && (BUDGET.test(words) || hasAmount(order))
  // "Put $50 on it" is about the budget, although "put" can also mean an upload.
  if (isBudget && isClearOrder(order, currency)) return 'budget'
  const isUpload = UPLOAD.test(words)
  if (isUpload && (BUDGET.test(words) || order?.signs.length)) return null
  if (isBudget && !isUpload) return 'budget'
  return isUpload || ADD.test(words) ? 'upload' : null
}
