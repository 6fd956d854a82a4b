import type { AskAnswer, AskedQuestion } from '@plivan/contract/records/assistant.ts'
import type { InsightsSchema } from '@plivan/contract/records/insights.ts'
import type { z } from 'zod'
import type { Call, Service } from '../../module.ts'
import { bySpend } from './figures-in-words.ts'

type Insights = z.input<typeof InsightsSchema>

const QUESTION =
  /^\W*(?:how|what|which|why|who|when|where|did|does|do|is|are|was|were|should|shall|can|could)\b/i
const BUDGET = /^\/campaign\b|\bbudgets?\b/i
const VERB =
  /\b(?:raise|lower|reduce|increase|decrease|set|change|double|halve|upload|publish|put|add|run|launch|post|attach|use|give|spend)\b/i
/** Where a creative goes, or what a budget becomes. */
const AIM = /\b(?:to|into|in|by|on|for|a day|per day|more|less)\b/i
const CREATIVE = /\b(?:campaigns?|ads?|videos?|reels?|pictures?|photos?|this|it)\b/i
/** What else is put on videos. */
const EDITING = /\b(?:text|captions?|stickers?|music|logo|discount|code)\b/i
const THIS_ONE = /\b(?:this|that|it)\b/i
const SWITCH =
  /\b(?:pause|stop|resume|unpause|(?:turn|switch)(?: \S+){0,8}? (?:on|off)|(?:turn|switch) (?:on|off))\b/i
/** A reply to a question of ours: a campaign's name, or an amount. */
const REPLY_WORDS_MAX = 8

const namedIn = (text: string, { campaigns }: Insights) =>
  campaigns.find(({ name }) => text.toLowerCase().includes(name.toLowerCase()))

/** "Can you raise it to $50?" is an order. */
const POLITE = /^\W*(?:can|could|would|will) you (?:please )?/i

function isChangeAsked(asked: string, insights: Insights) {
  const polite = asked.replace(POLITE, '')
  const name = namedIn(polite, insights)?.name
  // Its name may hold any words.
  const message = name ? polite.toLowerCase().replace(name.toLowerCase(), 'campaign') : polite
  if (QUESTION.test(message) || EDITING.test(message)) return false
  if (BUDGET.test(message)) return true
  const isAboutAds = CREATIVE.test(message) || namedIn(message, insights) !== undefined
  return isAboutAds && VERB.test(message) && AIM.test(message)
}

/** Whether a message answers what the assistant has just asked about a change. */
function repliesToUs({ message, conversation }: AskedQuestion, insights: Insights) {
  const isShort = message.split(/\s+/).length <= REPLY_WORDS_MAX && !QUESTION.test(message)
  const wasAsked = conversation.some(
    ({ role, text }) => role === 'user' && isChangeAsked(text, insights),
  )
  const [question = ''] = (conversation.at(-1)?.text ?? '').split('\n')
  // An amount also corrects a change that was prepared.
  const isReply =
    /^\W*(?:\w+ ){0,3}\d/.test(message) ||
    (question.endsWith('?') &&
      (namedIn(message, insights) !== undefined || question.includes(`“${message.trim()}”`)))
  return isShort && isReply && wasAsked
}

/** Answers who wants something changed at Meta. The page works out which change that is. */
export function answerAboutChanges(
  { store }: Service,
  asked: AskedQuestion,
  { organization }: Call,
  insights: Insights,
): AskAnswer | undefined {
  const { message, conversation, lanes, page } = asked
  if (SWITCH.test(message) && !QUESTION.test(message)) return switchAnswer(message, insights)
  const isChange = isChangeAsked(message, insights) || repliesToUs(asked, insights)
  if (!isChange || !lanes.includes('campaign_change')) return undefined

  const said = [message, ...conversation.map(({ text }) => text).toReversed()]
  const named = said.map((text) => namedIn(text, insights)).find((campaign) => campaign)
  const open = store.get('libraryItems', page?.itemId ?? '')
  const isOpen = THIS_ONE.test(message) && open?.organizationId === organization.id
  return {
    text: /\ball\b|\bevery\b/i.test(message)
      ? 'I change one campaign at a time. Which one comes first?'
      : 'Which campaign do you mean?',
    lane: 'campaign_change',
    ...(named && { laneCampaignId: named.id }),
    ...(isOpen && { laneMediaAssetId: open.id }),
    nextSteps: insights.campaigns.toSorted(bySpend).map(({ name }) => name),
    openScreens: ['campaigns'],
  }
}

function switchAnswer(message: string, insights: Insights): AskAnswer {
  const name = namedIn(message, insights)?.name
  const place = name ? `Open **${name}** there` : 'Open the campaign there'
  return {
    text: `Ads are switched on and off in Campaigns. ${place}, and press the switches of its ads.`,
    openScreens: ['campaigns'],
  }
}
