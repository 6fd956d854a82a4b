import { useProductsStore } from '../../brands/entry/products-store.ts'
import { onSignOut } from '../../core/sign-out.ts'
import type { AccountData } from '../../core/store/plivan-state.ts'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { useNow } from '../../kit/watch/now.ts'
import { GENERATING_CLOCK_MS } from '../model/constants.ts'
import { type JobContext, jobsOf } from '../model/jobs/job.ts'
import { NO_QUESTIONS, openQuestions } from '../model/questions/open-question.ts'
import { rememberLast } from '../state/remember-last.ts'
import { workOfChats } from './chat-work.ts'

/** What the service works on, waits for or has just finished, the newest first. */
export function useGeneratingJobs() {
  const tickets = usePlivan((state) => state.tickets)
  const snapshots = usePlivan((state) => state.snapshots)
  const walks = usePlivan((state) => state.walks)
  const products = useProductsStore(({ real }) => real)
  const now = useNow(GENERATING_CLOCK_MS)
  return sharedJobs(tickets, sharedQuestions(snapshots, walks), products, now)
}

const sharedJobs = rememberLast(
  (
    tickets: AccountData['tickets'],
    questions: JobContext['questions'],
    products: JobContext['products'],
    now: number,
  ) => jobsOf(workOfChats(tickets), { products, questions }, now),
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
