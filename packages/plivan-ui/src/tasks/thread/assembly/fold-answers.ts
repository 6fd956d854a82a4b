import type { MessageItem } from '../../model/messages/thread-items.ts'
import type { ThreadEntry } from './thread-entry.ts'

/**
 * Gathers consecutive answers in one card, which takes the place of the last of them. Messages of
 * the agent between two answers do not separate them.
 */
export function foldAnswers(entries: readonly ThreadEntry[]): ThreadEntry[] {
  const folded: ThreadEntry[] = []
  const gathered: MessageItem[] = []
  let answers: MessageItem[] = []
  let place = 0

  function close() {
    const [first] = answers
    if (!first) return
    folded.splice(place, 0, { kind: 'answers', key: `answers-${first.message.id}`, answers })
    answers = []
  }

  for (const entry of entries) {
    const item = entry.kind === 'message' ? entry.item : null
    if (item?.question?.question && item.message.role === 'user') {
      answers.push(item)
      gathered.push(item)
      place = folded.length
      continue
    }
    if (item?.message.role !== 'agent') close()
    folded.push(entry)
  }
  close()
  return folded.map((entry) => {
    const reply = entry.kind === 'message' ? entry.item.reply : null
    const isFolded = reply !== null && gathered.some(({ message }) => message.id === reply.id)
    return isFolded && entry.kind === 'message' ? { ...entry, folded: true } : entry
  })
}
