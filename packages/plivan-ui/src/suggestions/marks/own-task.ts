import { SUGGESTIONS_COPY } from '../suggestions-copy.ts'
import type { OwnTask } from './done-log.ts'

const COPY = SUGGESTIONS_COPY.own

export interface OwnTaskInput {
  title: string
  /** In words, such as "Today". */
  due?: string
}

/** A task that a member puts on the board, or null without words. */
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
