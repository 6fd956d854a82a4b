import { onSignOut } from '../../core/sign-out.ts'
import type { AccountData } from '../../core/store/plivan-state.ts'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { useServerNow } from '../../kit/watch/now.ts'
import { GENERATING_CLOCK_MS } from '../constants.ts'
import { NO_QUESTIONS, openQuestions } from '../questions/open-question.ts'
import { useTaskMockStore } from '../record/task-mock-store.ts'
import type { TaskRecords } from '../record/task-record.ts'
import { workOfChats } from './chat-work.ts'
import { type JobContext, jobsOf } from './job.ts'
import { rememberLast } from './remember-last.ts'

/**
 * The work that is in progress, waits for the operator or has just finished, newest first.
 * `products` are the account's. Their pictures represent work that has no picture yet.
 */
export function useGeneratingJobs(products: JobContext['products']) {
  const tickets = usePlivan((state) => state.tickets)
  const snapshots = usePlivan((state) => state.snapshots)
  const walks = usePlivan((state) => state.walks)
  const records = useTaskMockStore(({ tasks }) => tasks)
  const now = useServerNow(GENERATING_CLOCK_MS)
  return sharedJobs(tickets, records, sharedQuestions(snapshots, walks), products, now)
}

const sharedJobs = rememberLast(
  (
    tickets: AccountData['tickets'],
    records: TaskRecords,
    questions: JobContext['questions'],
    products: JobContext['products'],
    now: number,
  ) => jobsOf(workOfChats(tickets, records), { products, questions }, now),
)

let lastQuestions = NO_QUESTIONS
onSignOut(() => {
  lastQuestions = NO_QUESTIONS
})

const sharedQuestions = rememberLast(
  (snapshots: AccountData['snapshots'], walks: AccountData['walks']) => {
    lastQuestions = openQuestions(snapshots, walks, lastQuestions)
    return lastQuestions
  },
)
