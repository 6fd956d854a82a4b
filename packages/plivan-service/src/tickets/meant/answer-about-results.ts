import { howTo } from '../../assistant/how-to.ts'
import { asksCost, textSays } from '../../words/sayings.ts'

interface Known {
  price: string
  done: string
  ideas: string
  /** What the operator can do next. */
  next: string
}

/**
 * Answers a question about results. To find out how a result looks and sounds, the operator has to
 * open it.
 */
export function answerAboutResults(text: string, { price, done, ideas, next }: Known) {
  const way = howTo(text)
  // "Can we run it as an ad? What would that cost?" asks for the cost of running the ad.
  if (asksCost(text)) return way?.text ?? price
  if (textSays('whenDone', text)) return `${done} ${next}`
  if (way) return way.text
  if (textSays('why', text)) return `${ideas}\n\n${next}`
  return `I cannot answer that here. Open it to see and hear all of it. ${next}`
}

export const ideasInWords = (
  results: readonly { name: string; concept: string | null; script?: string | null | undefined }[],
) => results.map(({ name, concept, script }) => `- **${name}**: ${script || concept}`).join('\n')
