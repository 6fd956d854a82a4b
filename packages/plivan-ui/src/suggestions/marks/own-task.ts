import { SUGGESTIONS_COPY } from '../suggestions-copy.ts'
import type { OwnTask } from './done-log.ts'

const COPY = SUGGESTIONS_COPY.own

export interface OwnTaskInput {
  title: string
  /** In words, such as "Today". */
  due?: string
}

/** Creates a task that a member adds to the board, or returns null if the title is empty. */
export function newOwnTask({ title, due }: OwnTaskInput): OwnTask | null {
  const task = title.trim()
  if (!task) return null
  return {
    id: `own-${Date.now().toString(36)}`,
    kind: 'own',
    task,
    sub: COPY.sub(due || COPY.due),
    time: '',
    cta: COPY.cta,
  }
}
