import type { AskAnswer, AskedQuestion } from '@plivan/contract/records/assistant.ts'

/** Answers what is about no subject of a module: discounts, words, screens and people. */
export function answerInGeneral({ message, screens, support }: AskedQuestion): AskAnswer {
  if (/^\/discount\b|\bdiscount\b/i.test(message)) return discountAnswer(message)
  if (support && /\b(?:human|person|people|support|team|somebody)\b/i.test(message)) {
    return {
      text: 'Our team reads every message.',
      card: { kind: 'support_message', draft: '', askFirst: true },
    }
  }
  const word = WORDS.find(({ about }) => about.test(message))
  if (word) return { text: 'In short:', card: { kind: 'plain', ...word.card } }

  const screen = screenFor(message, screens)
  return screen
    ? { text: `**${screen.name}**: ${screen.text}`, openScreens: [screen.id] }
    : {
        text: 'I cannot answer that yet. Ask me about your ads, your credits or how things are done.',
        nextSteps: ['What did my ads sell last week?', 'How do I put text on a video?'],
      }
}

function discountAnswer(message: string): AskAnswer {
  const percentOff = Number(/(\d{1,2}) ?(?:%|percent)/.exec(message)?.[1] ?? 10)
  return {
    text: 'Here is a code for your ads.',
    card: {
      kind: 'discount',
      code: `THANKS${percentOff}`,
      percentOff,
      note: 'Make the same code in your shop, so that it works there.',
    },
  }
}

const WORDS = [
  {
    about: /\bmean(?:s|ing)?\b.*\broas\b|\broas\b.*\bmeans?\b/i,
    card: { title: 'ROAS', body: 'is what your ads sold for each dollar that they cost.' },
  },
  {
    about: /\blearning\b/i,
    card: {
      title: 'Learning',
      body: 'is how Meta finds buyers for a new or changed ad. It takes about a week.',
    },
  },
]

/** The screen whose description shares most words with the question. */
function screenFor(message: string, screens: AskedQuestion['screens']) {
  const asked = wordsOf(message)
  const [best] = screens
    .map((screen) => ({
      screen,
      shared: wordsOf(`${screen.name} ${screen.text}`).filter((word) => asked.includes(word))
        .length,
    }))
    .filter(({ shared }) => shared > 0)
    .toSorted((a, b) => b.shared - a.shared)
  return best?.screen
}

const COMMON = 'with your what when does where that this from have which should could would'.split(
  ' ',
)

const wordsOf = (text: string) => [
  ...new Set(
    (text.toLowerCase().match(/[a-z]{4,}/g) ?? []).filter((word) => !COMMON.includes(word)),
  ),
]
