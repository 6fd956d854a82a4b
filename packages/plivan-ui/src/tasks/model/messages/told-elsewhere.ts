import type { Message } from '@plivan/contract/records/message.ts'
import type { TicketSnapshot } from '@plivan/contract/records/ticket.ts'

/** The texts that a chat shows with its plans and results. */
export function toldElsewhere({ ticket, plans, results }: TicketSnapshot): Set<string> {
  const summaries = [ticket.execution.result, ...results.map(({ result }) => result)].map(
    (result) => result?.summary,
  )
  const texts = [...plans.map(({ willDo }) => willDo), ...summaries]
  return new Set(texts.flatMap((text) => (typeof text === 'string' && text.trim()) || []))
}

/** A message of the agent with nothing to show, or with a text that stands elsewhere in the chat. */
export function saysNothingNew({ role, text, question, attachments }: Message, told: Set<string>) {
  if (role !== 'agent' || question || attachments.length > 0) return false
  const words = text?.trim() ?? ''
  return words === '' || told.has(words)
}
