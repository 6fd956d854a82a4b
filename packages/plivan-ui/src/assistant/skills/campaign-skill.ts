import type { LibraryItem } from '@plivan/contract/records/library.ts'
import type { ReadState } from '../../core/reads/store-read.ts'
import { ASSISTANT_COPY } from '../assistant-copy.ts'
import { budgetReply } from './budget-skill.ts'
import { matchIn, namesOf } from './match-names.ts'
import { namesNoCampaign } from './match-renders.ts'
import type { ReplyCard } from './reply-card.ts'
import type { RichParts } from './rich-text.ts'
import { uploadReply } from './upload-skill.ts'
import { MONEY, without, withoutName } from './words.ts'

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
  said: string,
  facts: CampaignFacts,
  asked: AskedAbout,
): SkillReply | null {
  const { campaigns, openCampaignId, renders } = facts
  const message = withRequest(said, asked.earlier ?? [])
  const match = matchIn(campaigns, message)
  // "Gift boxes should get $50" is no question.
  const rest = match.kind === 'one' ? without(message, match.entry.name, ' it ') : message
  const intent = campaignIntent(rest)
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

/** "50" or "$50 a day" alone. */
const AMOUNT_ALONE = new RegExp(
  String.raw`^\W*(?:(?:make|set) it )?(?:to |at )?(\p{Sc}? ?\d[\d.,]*(?: ?${MONEY})?)(?: (?:a|per) day)?(?: instead)?[\s.!]*$`,
  'iu',
)

/** A reply to a question of ours, such as a name or an amount, goes on with what was asked before. */
function withRequest(said: string, earlier: readonly string[]) {
  if (campaignIntent(said) || QUESTION.test(said) || OTHER_ASK.test(said)) return said
  const amount = AMOUNT_ALONE.exec(said)?.[1]
  if (amount) return `Budget to ${amount}`
  const request = earlier.findLast((text) => campaignIntent(text) !== null)
  return request ? `${without(request, said)} ${said}` : said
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
    ? budgetReply(withoutName(message, campaign.name), campaign, facts.currency)
    : uploadReply({ said, message }, campaign, facts, asked)

type Intent = 'budget' | 'upload'

const QUESTION = /^\W*(?:how|what|which|why|who|when|where|did|does|do|is|are|was|were|should)\b/i
const OTHER_ASK = /\b(?:pause|stop|switch|turn (?:on|off)|delete|remove|rename|copy|duplicate)\b/i
const BUDGET = /\b(?:budgets?|daily spend)\b/i
const BUDGET_VERB =
  /\b(?:rais(?:e|ing)|increase|lower|reduce|decrease|cut|set|change|bump|boost|give|spend|more|less|add)\b/i
const AMOUNT = new RegExp(
  String.raw`%|${MONEY}|\b(?:percent|pct)\b|\d+ (?:(?:a|per) day|more|less)\b|\b(?:to|by) \d`,
  'iu',
)
const A_DAY = new RegExp(String.raw`\d[\d.,]* ?${MONEY}? (?:a|per) day\b`, 'iu')
const UPLOAD = /\b(?:upload|publish|run|launch|post|put|use|attach)\b/i
const ADD = /\b(?:add|include)\b/i

/** What a message wants of a campaign, whose name is left out of it. */
function campaignIntent(rest: string): Intent | null {
  if (QUESTION.test(rest) || OTHER_ASK.test(rest)) return null
  const budget =
    BUDGET.test(rest) || A_DAY.test(rest) || (BUDGET_VERB.test(rest) && AMOUNT.test(rest))
  // Money is put on a campaign too.
  const upload = UPLOAD.test(rest) && !A_DAY.test(rest)
  if (budget && upload) return null
  if (budget) return 'budget'
  return upload || ADD.test(rest) ? 'upload' : null
}
