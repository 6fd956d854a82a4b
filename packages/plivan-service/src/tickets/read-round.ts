import type { RoundReading } from '@plivan/contract/records/ticket-actions.ts'
import { workOfRun } from './life/plan.ts'
import { priceOfOne } from './price.ts'
import { isPlanning, openPlan, type TicketFile } from './ticket-file.ts'

const QUESTION = /\?\s*$|^(why|how|what|when|which|who|can you explain)\b/i
const NEW_WORK = /\b(new|another|other|instead|one more|also make|start over)\b/i

/** How words at a review are meant: as a question, as new work, or as notes on what waits. */
export function readRound(text: string): RoundReading {
  if (QUESTION.test(text.trim())) return { kind: 'explain' }
  return { kind: NEW_WORK.test(text) ? 'new_round' : 'note' }
}

/** How words to a chat with one finished video are meant: mostly as a change to it. */
export function readChange(file: TicketFile, text: string): RoundReading {
  const reading = readRound(text)
  const video = deliveredVideo(file)
  if (reading.kind !== 'note' || !video) return reading
  return { kind: 'change', delivered: { variantId: video.id, credits: changePrice(file) } }
}

export const changePrice = (file: TicketFile) => {
  const work = workOfRun(file)
  return work ? priceOfOne(work.media, work.seconds) : 0
}

/** The only finished video of a chat that has nothing else under way. */
export function deliveredVideo(file: TicketFile) {
  const { execution, jobs, variants } = file
  if (execution.status !== 'done' || jobs.length > 0) return undefined
  if (isPlanning(file) || openPlan(file)) return undefined
  const videos = variants.filter(({ step, status }) => step === 'video' && status === 'approved')
  return videos.length === 1 ? videos[0] : undefined
}

/** What the service says to a question about the results that wait. */
export function explain(file: TicketFile) {
  const waiting = file.variants.filter(({ status }) => status === 'pending')
  const lines = waiting.map(({ name, concept }) => `- **${name}**: ${concept ?? 'a new idea'}`)
  return lines.length > 0
    ? `Each one tries another first line:\n\n${lines.join('\n')}\n\nApprove what you like, and tell me what to change on the rest.`
    : 'I write the first line, draw the key frames and stop for you before a video is made.'
}
