import { useEffect, useMemo, useState } from 'react'
import { useProductsStore } from '../../brands/entry/products-store.ts'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { useNow } from '../../kit/now.ts'
import { GENERATING_CLOCK_MS } from '../model/constants.ts'
import { gateNoun, jobStepLabel } from '../model/job-words.ts'
import { type Job, jobsOf } from '../model/job.ts'
import { NO_QUESTIONS, openQuestions } from '../model/open-question.ts'
import { useShownProgress } from '../state/shown-progress.ts'
import { workOfChats } from './chat-work.ts'
import { runStartedAt } from './making-sets.ts'

/** A chat's work as the Library shows it, with the words of the generating panel. */
export interface WorkInMaking extends Job {
  stepText: string
  /** What waits at its gate. */
  noun: string
  startedAt: string
}

/** Everything that is being made, waits for the operator or ended a moment ago. */
export function useWorkInMaking(): WorkInMaking[] {
  const tickets = usePlivan((state) => state.tickets)
  const snapshots = usePlivan((state) => state.snapshots)
  const walks = usePlivan((state) => state.walks)
  const products = useProductsStore((state) => state.real)
  const now = useNow(GENERATING_CLOCK_MS)
  const [held, setHeld] = useState(NO_QUESTIONS)
  const questions = useMemo(() => openQuestions(snapshots, walks, held), [snapshots, walks, held])
  if (questions !== held) setHeld(questions)

  const work = useMemo(
    () =>
      jobsOf(workOfChats(tickets), { products, questions }, now).map((job) => {
        const ticket = tickets[job.id]
        return {
          ...job,
          stepText: jobStepLabel(job),
          noun: gateNoun(job.gate),
          startedAt: ticket ? runStartedAt(ticket) : job.createdAt,
        }
      }),
    [tickets, products, questions, now],
  )

  // The board does not hold what a chat asks.
  const asking = work.filter(({ status }) => status === 'asking' || status === 'waiting_input')
  const askingIds = asking.map(({ id }) => id).join()
  useEffect(() => {
    const { readTicketOnce } = usePlivan.getState()
    for (const id of askingIds.split(',').filter(Boolean)) void readTicketOnce(id)
  }, [askingIds])

  return work
}

/** The same percent as in the generating panel. */
export const useWorkPercent = ({ id, progress }: Pick<Job, 'id' | 'progress'>) =>
  Math.round(useShownProgress(id, progress))
