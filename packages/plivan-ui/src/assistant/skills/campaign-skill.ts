import { MONEY_SIGN } from '@plivan/contract/money.ts'
import { meantWords } from '@plivan/contract/plain-words.ts'
import type { LibraryItem } from '@plivan/contract/records/library.ts'
import { withoutSlips } from '@plivan/contract/slips.ts'
import type { ReadState } from '../../core/reads/store-read.ts'
import { ASSISTANT_COPY } from '../assistant-copy.ts'
import { budgetAskIn, likelyAsk } from './budget-ask.ts'
import { budgetReply } from './budget-skill.ts'
import { matchIn, namesOf } from './match-names.ts'
import { ASK_FILLER, namesNoCampaign } from './match-renders.ts'
import { isPlain } from './plain-words.ts'
import type { ReplyCard } from './reply-card.ts'
import type { RichParts } from './rich-text.ts'
import { uploadReply } from './upload-skill.ts'
import { holds, normalised, without, withoutName } from './words.ts'

/** A campaign as the assistant knows it, with its figures of the last 30 days. */
export interface AssistantCampaign {
  id: string
  name: string
  isRunning: boolean
  /** Money a day. */
  budget: number
  spend: number
  purchases: number
}

/** What a change of a campaign is worked out from. */
export interface CampaignFacts {
  campaigns: readonly AssistantCampaign[]
  currency: string | undefined
  renders: readonly LibraryItem[]
  rendersStatus: ReadState['status']
  rendersError: string | null
  /** The campaign on the page. */
  openCampaignId?: string | undefined
}

/** What goes with a message. */
export interface AskedAbout {
  /** What the operator has said before. */
  earlier?: readonly string[]
  /** The render that the operator has added to the message. */
  mediaAssetId?: string | undefined
  /** What the server takes the message to be about. */
  meant: { campaignId?: string | null | undefined; mediaAssetId?: string | null | undefined }
}

export interface SkillReply {
  say: RichParts
  card?: ReplyCard
  /** What the operator may have meant. */
  nextSteps?: readonly string[]
}

/** Works out a change that the operator asked for. Null leaves the answer to the server. */
export function campaignReply(
  written: string,
  facts: CampaignFacts,
  asked: AskedAbout,
): SkillReply | null {
  const { campaigns, openCampaignId, renders } = facts
  const names = [...campaigns, ...renders].flatMap(({ name }) => normalised(name).split(' '))
  const said = withoutSlips(written, names, ASK_FILLER)
  const message = withRequest(said, asked.earlier ?? [], facts)
  const match = matchIn(campaigns, message)
  // "Gift boxes should get $50" is no question.
  const rest = match.kind === 'one' ? without(message, match.entry.name, ' it ') : message
  const intent = campaignIntent(rest, facts.currency)
  if (!intent) return null

  const byId = (id: string | null | undefined) => campaigns.find((campaign) => campaign.id === id)
  const meant = byId(asked.meant.campaignId)
  // The server knows a campaign that this account does not show: no other one is meant.
  if (asked.meant.campaignId && !meant) return null
  const open = byId(openCampaignId)
  if (match.kind === 'unsure') {
    const { candidates } = match
    const chosen = [meant, namesakes(candidates) ? open : undefined].find(
      (campaign) => campaign && candidates.includes(campaign),
    )
    return chosen
      ? replyOf(intent, { said, message, campaign: chosen, facts, asked })
      : askWhich(candidates, ASSISTANT_COPY[intent].whichCampaign)
  }
  const onPage = namesNoCampaign(message, renders) ? open : undefined
  const campaign = match.kind === 'one' ? match.entry : (meant ?? onPage)
  return campaign ? replyOf(intent, { said, message, campaign, facts, asked }) : null
}

/** "+10%", and "to about 40" */
const WRITTEN = [
  [new RegExp(String.raw`(?:^| )\+ ?(?=${MONEY_SIGN}?\d)`, 'gu'), ' up by '],
  [new RegExp(String.raw`\b(?:like|about|around|maybe|say) (?=${MONEY_SIGN}?\d)`, 'gu'), ''],
] as const
const BARE_AMOUNT = new RegExp(
  String.raw`(?<!\b(?:to|by|at|from|add|adding) )(?<![\p{Sc}\p{L}\d.,])${MONEY_SIGN}?\d`,
  'u',
)

/** These stand for the campaign that is meant, and for others. */
const NAMED = /\b(?:it|another)\b/g

/** "Gift boxes, I mean Candles" also names a campaign that is not meant. */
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

/** The words of an order. An amount alone, as in "Gift boxes 50", is what the budget shall be. */
function orderIn(rest: string) {
  const meant = meantWords(rest, () => [NAMED])
  const words = WRITTEN.reduce((all, [sign, said]) => all.replace(sign, said), meant)
  return likelyAsk(words)?.kind === 'to' ? words.replace(BARE_AMOUNT, 'to $&') : words
}

/** A reply to a question of ours, such as a name or an amount, goes on with what was asked before. */
function withRequest(
  said: string,
  earlier: readonly string[],
  { campaigns, currency }: CampaignFacts,
) {
  const wants = (text: string) => {
    const named = matchIn(campaigns, text)
    const rest = named.kind === 'one' ? without(text, named.entry.name, ' it ') : text
    return campaignIntent(rest, currency) !== null
  }
  if (wants(said) || QUESTION.test(said) || OTHER_ASK.test(said)) return said
  const request = earlier.findLast(wants)
  if (!request) return said
  const [before, now] = [request, said].map((text) => matchIn(campaigns, text))
  // "And the candles too" is about another campaign than before.
  const isOther = before?.kind === 'one' && now?.kind === 'one'
  return isOther
    ? `${without(request, before.entry.name)} ${meantWords(said)}`
    : `${without(request, said)} ${said}`
}

/** A name that is chosen goes on with what was asked. */
function askWhich(
  candidates: readonly AssistantCampaign[],
  question: (names: string) => string,
): SkillReply {
  const names = namesOf(candidates)
  const nextSteps = [...new Set(candidates.map(({ name }) => name))]
  const isOne = nextSteps.length === 1
  return { say: [isOne ? ASSISTANT_COPY.doYouMean(names) : question(names)], nextSteps }
}

/** Campaigns of one name cannot be told apart by words. */
const namesakes = (campaigns: readonly AssistantCampaign[]) =>
  new Set(campaigns.map(({ name }) => name.trim())).size === 1

interface Change {
  /** The message itself. */
  said: string
  /** With what it goes on with. */
  message: string
  campaign: AssistantCampaign
  facts: CampaignFacts
  asked: AskedAbout
}

const replyOf = (intent: Intent, { said, message, campaign, facts, asked }: Change) =>
  intent === 'budget'
    ? budgetReply(orderIn(withoutNames(message, campaign, facts)), campaign, facts.currency)
    : uploadReply({ said, message }, campaign, facts, asked)

type Intent = 'budget' | 'upload'

const QUESTION = /^\W*(?:how|what|which|why|who|when|where|did|does|do|is|are|was|were|should)\b/i
const OTHER_ASK = /\b(?:pause|stop|switch|turn (?:on|off)|delete|remove|rename|copy|duplicate)\b/i
const BUDGET = /\b(?:budgets?|daily spend)\b/i
const BUDGET_VERB =
  /\b(?:rais(?:e|ing)|increase|lower|reduce|decrease|cut|set|change|bump|boost|give|spend|more|less|up|down|add)\b/i
const AMOUNT = new RegExp(
  String.raw`%|${MONEY_SIGN}\d|\b(?:percent|pct)\b|\d+ (?:(?:a|per) day|more|less)\b|\b(?:to|by) \d`,
  'iu',
)
const A_DAY = new RegExp(String.raw`\d[\d.,]* (?:a|per|each|every) day\b`, 'iu')
const UPLOAD = /\b(?:upload|publish|run|launch|post|put|use|attach)\b/i
const ADD = /\b(?:add|include)\b/i

/** What a message wants of a campaign, whose name is left out of it. */
function campaignIntent(rest: string, currency: string | undefined): Intent | null {
  const words = orderIn(rest)
  if (QUESTION.test(words) || OTHER_ASK.test(words)) return null
  if (budgetAskIn(words).kind === 'to' && isPlain(words, currency)) return 'budget'
  const budget =
    BUDGET.test(words) || A_DAY.test(words) || (BUDGET_VERB.test(words) && AMOUNT.test(words))
  // Money is put on a campaign too.
  const upload = UPLOAD.test(words) && !A_DAY.test(words)
  if (budget && upload) return null
  if (budget) return 'budget'
  return upload || ADD.test(words) ? 'upload' : null
}
