import { ASSISTANT_REQUESTS, NUMBER_QUESTIONS } from '@plivan/contract/questions.ts'
import { openSentence } from '@plivan/contract/reading/sentence.ts'
import { takeNames } from '@plivan/contract/reading/take-names.ts'
import type { AskAnswer, AskedQuestion } from '@plivan/contract/records/assistant.ts'
import { META_ALL_ACCOUNTS } from '@plivan/contract/records/insights.ts'
import type { Call, Service } from '../../module.ts'
import { daysInWords } from '../../reading/take-days.ts'
import { accountNow } from '../account/account-now.ts'
import { adAccountOf, hasLostAccess } from '../connection/meta-link.ts'
import { daysBetween } from '../figures/account-clock.ts'
import type { DayWindow } from '../figures/window.ts'
import { answerAboutChanges } from './answer-about-changes.ts'
import { answerQuestion, type Told } from './answer-question.ts'
import { adBooksFor, LAST_WEEK } from './figure-routes.ts'
import { moneyIn } from './figures-in-words.ts'
import { rowsIn } from './named-rows.ts'
import { type AdQuestion, readQuestion } from './read-question.ts'

const FLOWS = /^\/flow\b|\b(?:flows?|retargeting|abandoned|win-?back|back in stock)\b/i
const WHEN = /\bwhen\b.*\b(?:runs?|running|starts?|ends?)\b|\bcalendar\b/i
const RUNNING = /\b(?:what|which|is anything)\b.*\b(?:runs|running)\b/i
const MEANING =
  /(?<!\bi )\bmean(?:s|ing)?\b|\b(?:good|what is) (?:an? )?(?:roas|cpm|ctr|cpc|frequency|click[- ](?:through[- ])?rate)\W*$/i
const CONNECTION = /\bmeta\b.*\bconnect(?:ed|ion)\b|\bconnect(?:ed|ion)?\b.*\bmeta\b/i
const REFUSED = /\b(?:ads?|campaigns?)\b.*\b(?:reject|refuse|disapprove|declin)(?:e?d)?\b/i

/** Answers the assistant's questions about ads from the figures of the ad account. */
export function answerAboutAds(
  service: Service,
  question: AskedQuestion,
  call: Call,
): AskAnswer | undefined {
  const { message, lanes, conversation } = question
  const link = service.store.get('metaLinks', call.organization.id)
  if (!link || hasLostAccess(link, service.now())) {
    const read = readQuestion(message, { campaigns: [], ads: [] }, '2000-01-01')
    const isAboutAds = read.isAboutAds && isForFigures(read, message)
    return (isAboutAds && !MEANING.test(message)) || CONNECTION.test(message)
      ? NOT_CONNECTED
      : undefined
  }
  const books = adBooksFor(service, call, { ...LAST_WEEK, account: META_ALL_ACCOUNTS })
  const { campaigns, currency } = books.usual
  // The figures cover every ad account that can be read, but only the connected one can be changed.
  const changeable = accountNow(service.store, adAccountOf(link)).campaigns
  const change = answerAboutChanges(service, question, call, {
    campaigns: campaigns.filter(({ id }) => changeable.has(id)),
    named: rowsIn(books.usual),
    currency,
  })
  if (change) return change
  // Names are removed first, because a campaign may be called "Retargeting".
  const sentence = openSentence(message)
  takeNames(sentence, campaigns)
  const said = sentence.left(new Set()).join(' ')
  if (FLOWS.test(said)) {
    const text = 'Retargeting is coming soon. It will write to people who left without buying.'
    return lanes.includes('flow') ? { text, lane: 'flow' } : { text }
  }
  if (MEANING.test(said)) return undefined
  if (CONNECTION.test(message)) {
    return {
      text: `Meta is connected, with the ad account **${adAccountOf(link).name}**.`,
      openScreens: ['connections'],
    }
  }
  if (REFUSED.test(said)) {
    return {
      text: 'I cannot see that. Ads Manager shows beside each ad whether Meta lets it run, and why not. Campaigns has a link to it.',
      openScreens: ['campaigns'],
    }
  }
  if (WHEN.test(said) || RUNNING.test(said)) {
    return {
      text: 'The calendar shows day by day which of your campaigns run.',
      openScreens: ['calendar', 'campaigns'],
    }
  }
  const asked = conversation.flatMap(({ role, text }) => (role === 'user' ? text : []))
  const prior = { priorQuestion: asked.at(-1), earlier: asked.slice(0, -1) }
  const told = answerQuestion({ question: message, ...prior }, books)
  return isForFigures(told.read, message) ? figuresAnswer(told, books.today, changeable) : undefined
}

const ADS =
  /\b(?:ads?|campaigns?|sells?|selling|sold|sales?|sp[ae]n[dt]\w*|orders?|purchases?|budgets?|clicks?|revenue|profit\w*|customers?|buyers?|roas)\b/i

/**
 * Whether the question is about figures. "Why is my video not ready?" shares a word with such
 * questions, but another module may know the answer.
 */
const isForFigures = ({ isAboutAds, topic, names, unread }: AdQuestion, message: string) =>
  unread.length === 0
    ? isAboutAds || topic !== undefined
    : isAboutAds && (names.length > 0 || ADS.test(message))

export const NOT_CONNECTED: AskAnswer = {
  text: 'I can only see your ads once Meta is connected.',
  card: {
    kind: 'facts',
    topic: 'connections',
    title: 'Meta',
    rows: [{ label: 'Connection', value: 'Not connected', strong: true }],
    actions: [{ kind: 'connect_meta', primary: true }],
  },
}

function figuresAnswer(
  { text, bullets, insights, read }: Told,
  today: string,
  changeable: ReadonlyMap<string, unknown>,
): AskAnswer {
  const words = [text, ...bullets.map((bullet) => `• ${bullet}`)].join('\n')
  if (read.unread.length > 0) return { text: words, nextSteps: QUESTIONS }
  const { currency, totals, previous } = insights
  const money = moneyIn(currency)
  const title = titleOf(insights, today)
  const campaign = insights.campaigns.find((row) => row.name === read.names[0])
  if (campaign && read.names.length === 1) {
    const { spend, purchases, roas } = campaign.metrics
    return {
      text: words,
      card: { kind: 'campaign', name: campaign.name, spend, purchases, roas, note: title },
      nextSteps: [
        ...(changeable.has(campaign.id) ? [ASSISTANT_REQUESTS.budget(campaign.name)] : []),
        NUMBER_QUESTIONS.bestCampaign,
      ],
    }
  }
  return {
    text: words,
    card: {
      kind: 'numbers',
      // The card counts all ads, even if the answer is about one.
      title: read.names.length > 0 ? `All ads · ${title}` : title,
      items: [
        {
          label: 'Sales',
          value: money(totals.purchaseValue),
          delta: deltaOf(totals.purchaseValue, previous.purchaseValue),
        },
        {
          label: 'Spend',
          value: money(totals.spend),
          delta: deltaOf(totals.spend, previous.spend),
        },
        {
          label: 'Purchases',
          value: totals.purchases.toLocaleString('en-US'),
          delta: deltaOf(totals.purchases, previous.purchases),
        },
      ],
    },
    nextSteps: QUESTIONS,
  }
}

const QUESTIONS = [NUMBER_QUESTIONS.bestAds, NUMBER_QUESTIONS.adsToPause]

/** Returns a title such as "Yesterday", "Last 14 days" or "Dec 3 to Dec 9". */
function titleOf({ since, until }: DayWindow, today: string) {
  const ago = (day: string) => daysBetween(day, today).length - 1
  if (since === today) return 'Today'
  if (ago(until) !== 1) return daysInWords({ since, until }, today).replace(/^(?:on|from) /, '')
  return ago(since) === 1 ? 'Yesterday' : `Last ${ago(since)} days`
}

function deltaOf(now: number, before: number) {
  if (before === 0) return null
  const percent = Math.round((100 * (now - before)) / before)
  if (percent === 0) return null
  return `${percent < 0 ? '−' : '+'}${Math.abs(percent)}%`
}
