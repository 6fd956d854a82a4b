import type { AskAnswer, AskedQuestion } from '@plivan/contract/records/assistant.ts'

/** Alternative texts for follow-up emails, by topic. */
const LETTERS: { about: RegExp; letters: [subject: string, ...paragraphs: string[]][] }[] = [
  {
    about: /cart|checkout/i,
    letters: [
      [
        'You left something in your cart',
        'You had picked it, and then life happened.',
        'It is still here, in the size and scent you chose. Two minutes, and it is on its way.',
      ],
      [
        'Still yours, if you like',
        'We put your cart aside for you.',
        'Small batches go quickly, so we can keep it until Sunday. After that somebody else gets lucky.',
      ],
      [
        'One step was missing',
        'Everything was ready but the last press.',
        'If something held you up, just answer this email. We read every one.',
      ],
    ],
  },
  {
    about: /here|sign|start|welcome|mug/i,
    letters: [
      [
        'Hello from the workshop',
        'Good that you are here. We make things for slow evenings, and write only when one is ready.',
        'To begin with, here is what people keep coming back for.',
      ],
      [
        'A small hello',
        'Thank you for signing up. We write when something new is ready, and not in between.',
        'No idea where to start? Most people take a candle, and return for the mug.',
      ],
    ],
  },
  {
    about: /./,
    letters: [
      [
        'It has been a while',
        'We have made a few new things since you were last here.',
        'One of them goes with what you have. We put it on top.',
      ],
      [
        'Something for your shelf',
        'Every few weeks a new batch comes out of the kiln, and this is one you might like.',
        'Have a look while all colours are there.',
      ],
    ],
  },
]

/** Rewrites follow-up emails. Repeated requests return different texts. */
export function createRewriter() {
  let asked = 0
  return function answerQuestion({ message }: AskedQuestion): AskAnswer | undefined {
    if (!/^rewrite\b.*\bemail\b/i.test(message)) return undefined
    const subject = /^Subject: (.*)$/m.exec(message)?.[1] ?? ''
    const body = message.slice(message.indexOf(subject))
    const { letters = [] } = LETTERS.find(({ about }) => about.test(body)) ?? {}
    // Excludes the email's current text.
    const others = letters.filter(([title]) => title !== subject)
    const [title = '', ...paragraphs] = others[asked % others.length] ?? []
    asked += 1
    return { text: [`Subject: ${title}`, ...paragraphs].join('\n\n'), card: null }
  }
}
