import { currencyMatches, currenciesOf } from '@plivan/contract/currencies.ts'
import { amountOf, sumsIn } from '@plivan/contract/money.ts'
import { plainWords } from '@plivan/contract/plain-words.ts'
import { ASSISTANT_REQUESTS, NUMBER_QUESTIONS } from '@plivan/contract/questions.ts'
import { isQuestion } from '@plivan/contract/reading/is-question.ts'
import type { AskAnswer, AskedQuestion } from '@plivan/contract/records/assistant.ts'

/**
 * Answers questions that no module covers, such as those about discounts, terms, screens and
 * people.
 */
export function answerInGeneral(
  { message, screens, support }: AskedQuestion,
  shopCurrency: string,
): AskAnswer {
  if (DISCOUNT.test(message) && !isQuestion(message)) return discountAnswer(message, shopCurrency)
  if (support && PEOPLE.test(message)) {
    return {
      text: 'Our team reads every message.',
      card: { kind: 'support_message', draft: '', askFirst: true },
    }
  }
  const reply = SMALL_TALK.find(({ about }) => about.test(message.trim()))
  if (reply) return { text: reply.text, nextSteps: FIRST_STEPS }
  const word = ASKS_MEANING.test(message) && WORDS.find(({ about }) => about.test(message))
  if (word) return { text: 'In short:', card: { kind: 'plain', ...word.card } }

  const screen = screenFor(message, screens)
  if (screen) return { text: `**${screen.name}**: ${screen.text}`, openScreens: [screen.id] }
  if (!/[a-z]{2}/i.test(message)) {
    return { text: 'I only understand English so far.', nextSteps: FIRST_STEPS }
  }
  return {
    text: 'I cannot answer that yet. Ask me about your ads, your credits or how things are done.',
    ...(support && { card: { kind: 'support_message', draft: message, askFirst: true } }),
    nextSteps: FIRST_STEPS,
  }
}

const PEOPLE =
  /\b(?:human|(?:real|a) person|support|somebody|(?:your|write to (?:the|our)|ask the) team)\b/i

const FIRST_STEPS = [
  NUMBER_QUESTIONS.salesLastWeek,
  ASSISTANT_REQUESTS.anyVideo,
  ASSISTANT_REQUESTS.textOnVideo,
]

const SMALL_TALK = [
  {
    about: /^(?:hi|hello|hey|good (?:morning|afternoon|evening))\b/i,
    text: 'Hello! What can I do?',
  },
  { about: /^(?:thanks|thank you|thx|great|perfect|cool)\b/i, text: 'You are welcome.' },
  {
    about: /^(?:yes|no|ok|okay|sure|help)\W*$|\bwhat can you do\b|\bhow can you help\b/i,
    text: 'I tell you what your ads sold, change a budget, put a video into a campaign, begin new videos and pictures, and show how things are done.',
  },
]

const DISCOUNT = /^\/discount\b|\b(?:discounts?|coupons?|vouchers?|codes?)\b/i
const USUAL_PERCENT = 10

function discountAnswer(message: string, shopCurrency: string): AskAnswer {
  const words = plainWords(message)
  const percentOff = Number(/(\d+)%/.exec(words)?.[1] ?? USUAL_PERCENT)
  const [{ sign, sum } = { sign: '', sum: '' }] = sumsIn(words)
  const amount = amountOf(sum)
  const currency = currencyMatches(shopCurrency, sign) ? shopCurrency : currenciesOf(sign)[0]
  if (percentOff < 1 || percentOff > 99 || /\b(?:free|gift|no|not|don't)\b/.test(words)) {
    return {
      text: 'I can only make codes that take off an amount or a percentage, such as “A discount code of 10%”.',
    }
  }
  const own = /\b(?:called|named|[Cc]ode) ["“]?([A-Z][A-Z\d]+)\b/.exec(message)?.[1]
  return {
    text: 'Here is a code for your ads.',
    card: {
      kind: 'discount',
      code: own ?? `THANKS${amount ?? percentOff}`,
      ...(amount ? { amountOff: amount, currency } : { percentOff }),
      note: 'Make the same code in your shop, so that it works there.',
    },
  }
}

const ASKS_MEANING = /\bmean(?:s|ing)?\b|\bwhat(?: is|[’']s| are)\b|\bexplain\b|\bgood\b/i

const WORDS = [
  {
    about: /\bgood roas\b/i,
    card: {
      title: 'A good ROAS',
      body: 'is one that leaves you a profit. If half of each sale is left after the product and the shipping, an ad pays off above 2.',
    },
  },
  {
    about: /\broas\b/i,
    card: { title: 'ROAS', body: 'is what your ads brought in for each dollar that they cost.' },
  },
  { about: /\bcpm\b/i, card: { title: 'CPM', body: 'is what 1,000 views of your ads cost.' } },
  { about: /\bcpc\b/i, card: { title: 'CPC', body: 'is what one click on your ads costs.' } },
  {
    about: /\bctr\b|\bclick[- ]?(?:through)?[- ]rate\b/i,
    card: { title: 'CTR', body: 'is how many of 100 views of your ads were clicked.' },
  },
  {
    about: /\bfrequency\b/i,
    card: { title: 'Frequency', body: 'is how often each person saw your ads.' },
  },
  {
    about: /\blearning\b/i,
    card: {
      title: 'Learning',
      body: 'is how Meta finds buyers for a new or changed ad. It takes about a week.',
    },
  },
]

/**
 * Returns the screen that shares the most words with the question. Words in the screen's name count
 * double.
 */
function screenFor(message: string, screens: AskedQuestion['screens']) {
  // People who have lost a video or picture are sent to the Library.
  if (LOST.test(message)) return screens.find(({ id }) => id === 'library')
  const asked = wordsOf(message)
  const shared = (text: string) => wordsOf(text).filter((word) => asked.includes(word)).length
  const [best] = screens
    .map((screen) => ({ screen, fit: 2 * shared(screen.name) + shared(screen.text) }))
    .filter(({ fit }) => fit > 0)
    .toSorted((a, b) => b.fit - a.fit)
  return best?.screen
}

const LOST = /\b(?:where|find|download)\b.*\b(?:videos?|reels?|pictures?|photos?|images?|files?)\b/i

const COMMON =
  'with your what when does where that this from have which should could would want need more much left'.split(
    ' ',
  )

const wordsOf = (text: string) => [
  ...new Set(
    (text.toLowerCase().match(/[a-z]{4,}/g) ?? [])
      .filter((word) => !COMMON.includes(word))
      .map((word) => word.replace(/s$/, '')),
  ),
]
