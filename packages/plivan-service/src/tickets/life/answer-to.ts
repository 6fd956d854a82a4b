import { whyUndone } from '../../orders/why-undone.ts'
import { readWords } from '../asked-work.ts'
import { isQuestion } from '../read-round.ts'
import type { Shop } from '../shop.ts'
import { editedResult, latestRequest, type TicketFile } from '../ticket-file.ts'
import { photoOfRequest } from './photographed.ts'

const isDelivered = ({ execution, variants }: TicketFile) =>
  execution.status === 'done' && variants.some(({ saved }) => saved)

/** Answers a question about the results of a finished run. Other words get no answer here. */
export function answerTo(file: TicketFile, shop: Shop) {
  const { text } = latestRequest(file)
  const { media, namesMedia } = readWords([text], shop)
  // A change that nobody here can make costs nothing.
  const isEdit =
    editedResult(file) !== undefined || (!namesMedia && !isQuestion(text) && isDelivered(file))
  const why = isEdit && photoOfRequest(file) === undefined ? whyUndone(text) : undefined
  if (why) return why
  const asksForWork = namesMedia || media.length === 0
  if (file.execution.status !== 'done' || asksForWork || !isQuestion(text)) return undefined
  const made = file.variants.filter(({ saved }) => saved)
  if (made.length === 0) return 'That is in the result above. Tell me what you would like next.'
  const lines = made.map(({ name, concept, script }) => `- **${name}**: ${script || concept}`)
  return `This is the thought behind ${made.length > 1 ? 'each of them' : 'it'}:\n\n${lines.join('\n')}\n\nTell me what to change, and I say what it costs before I start.`
}
