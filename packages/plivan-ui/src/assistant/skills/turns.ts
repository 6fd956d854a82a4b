import type { ConversationTurn } from '@plivan/contract/records/assistant.ts'
import { ASSISTANT_COPY } from '../assistant-copy.ts'
import type { AssistantItem } from './conversation-items.ts'
import type { Handover, ReplyCard } from './reply-card.ts'
import { plainText } from './rich-text.ts'

/** The conversation as plain text. `refusals` includes the messages that got no answer. */
export function turnsIn(items: readonly AssistantItem[], refusals = false): ConversationTurn[] {
  const turns: ConversationTurn[] = []
  for (const item of items) {
    const isLeftOut = !refusals && 'refused' in item && item.refused
    if (isLeftOut || item.kind === 'thinking' || item.kind === 'steps') continue
    if (item.kind === 'user') {
      turns.push({ role: 'user', text: item.text })
      continue
    }
    const text = item.kind === 'card' ? cardText(item.card) : plainText(item.say).trim()
    const last = turns.at(-1)
    if (!text) continue
    // A card belongs to the line above it.
    if (item.kind === 'card' && last?.role === 'assistant') last.text += `\n${text}`
    else turns.push({ role: 'assistant', text })
  }
  return turns
}

export function cardText(card: ReplyCard) {
  const { head, kv = [], diff, bars = [], note = '', options = [], handover } = card
  if (handover) return handoverText(handover)
  const lines = [
    head ? head.title + (head.meta ? ` (${head.meta})` : '') : '',
    ...kv.map(({ k, v }) => (v ? `${k}: ${v}` : k)),
    diff ? `Now: ${diff.now} · After: ${diff.after}` : '',
    ...bars.map(({ label, text }) => `${label}: ${text}`),
    note,
    ...options.map(({ n, label }) => `${n}. ${label}`),
  ]
  return lines
    .map((line) => line.trim())
    .filter(Boolean)
    .join('\n')
}

function handoverText({ draft, state }: Handover) {
  const { turns } = ASSISTANT_COPY.handover
  const words = draft.trim()
  if (state === 'open') return words ? turns.draft(words) : turns.emptyDraft
  return state === 'sent' ? turns.sent(words) : turns[state]
}

/** A shorter message, such as "yes, please", continues the one before it. */
const OWN_WORDS_MIN = 4
/** "Make a picture" and "/make-image" are new orders, but "A shorter one" and "Make it red" are not. */
const NEW_ORDER = /^\W*(?:make|create)(?:-| an? )/i

/** What the operator asks for, in their own words. */
export function requestOf(asked: string, earlier: readonly string[]) {
  const words = withoutCommand(asked)
  const before = earlier.at(-1)
  return words.split(/\s+/).length < OWN_WORDS_MIN && before && !NEW_ORDER.test(asked)
    ? `${withoutCommand(before)}\n${words}`.trim()
    : words
}

const withoutCommand = (message: string) => message.trim().replace(/^\/[a-z-]+\s*/i, '')
