import { taskStatus } from '../../../work/reading/task-status.ts'
import type { ThreadPiece, ThreadSource } from '../../parts/thread-parts.ts'
import { foldAnswers } from './fold-answers.ts'
import { placeJobQuestions } from './place-job-questions.ts'
import { placeMessages } from './place-messages.ts'
import { placePlans } from './place-plans.ts'
import { inOrder, type Placed } from './thread-entry.ts'

/** All entries of an open chat in order, and the status of the chat. */
export function buildTaskThread(
  { snapshot, record, rows, jobs }: ThreadSource,
  pieces: readonly ThreadPiece[] = [],
) {
  const brief: Placed = { at: 0, entry: { kind: 'brief', key: 'brief' } }
  const placed = [
    brief,
    ...placePlans(snapshot, record),
    ...placeMessages(snapshot),
    ...placeJobQuestions(rows, jobs),
    ...pieces.map(({ at, key, element }): Placed => ({
      at,
      entry: { kind: 'piece', key, element },
    })),
  ]
  return {
    items: foldAnswers(inOrder(placed)),
    status: taskStatus(snapshot, record, rows),
  }
}

export type TaskThread = ReturnType<typeof buildTaskThread>
