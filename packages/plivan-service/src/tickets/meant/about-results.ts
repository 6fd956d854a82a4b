import { howTo } from '../../assistant/how-to.ts'
import { textSays } from '../../words/sayings.ts'

interface Known {
  price: string
  done: string
  ideas: string
  /** What can be done now. */
  next: string
}

/** Answers a question about results. Whoever asks how they look or sound has to see and hear them. */
export function aboutResults(text: string, { price, done, ideas, next }: Known) {
  if (textSays('cost', text)) return price
  if (textSays('whenDone', text)) return `${done} ${next}`
  const way = howTo(text)
  if (way) return way.text
  if (textSays('why', text)) return `${ideas}\n\n${next}`
  return `I cannot tell that here. Open it to see and hear all of it. ${next}`
}

export const ideasOf = (
  results: readonly { name: string; concept: string | null; script?: string | null | undefined }[],
) => results.map(({ name, concept, script }) => `- **${name}**: ${script || concept}`).join('\n')
