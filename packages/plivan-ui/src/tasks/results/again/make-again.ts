import type { ExecutionVideo } from '@plivan/contract/records/execution.ts'
import { hasJobs, type Ticket, type TicketJob } from '@plivan/contract/records/ticket.ts'
import { useState } from 'react'
import { lockHolds } from '../../../account/entry/plan-lock.ts'
import { createOneAtATime } from '../../../core/actions/one-at-a-time.ts'
import { api } from '../../../core/api/api.ts'
import { toast } from '../../../kit/layers/toast.tsx'
import { showFailure } from '../../../work/answers/show-result.ts'
import { taskEvents } from '../../../work/reading/chat-events.ts'
import { sendPaid } from '../../../work/start/send-paid.ts'
import { shortOfCredits } from '../../plan/short-of-credits.ts'
import { RESULTS_COPY } from '../results-copy.ts'

const COPY = RESULTS_COPY.notMade
const presses = createOneAtATime()

type Chat = Pick<Ticket, 'id' | 'execution' | 'jobs'>

/** A run that failed or was cancelled is continued as a whole instead, which costs nothing extra. */
export function canMakeVideoAgain(chat: Omit<Chat, 'id'>, { state }: ExecutionVideo) {
  const { status } = chat.execution
  const isStopped = status === 'failed' || status === 'cancelled'
  return state === 'not_made' && !isStopped && (hasJobs(chat) || status === 'done')
}

/** Makes single videos of a chat again. */
export function useMakeAgain(chat: Chat) {
  const isRunning = presses.useIsRunning(chat.id)
  const [pressed, setPressed] = useState<number | null>(null)
  return {
    /** The number of the video whose request is in progress. */
    busy: isRunning ? pressed : null,
    isRunning,
    makeAgain: (video: ExecutionVideo) => {
      if (isRunning || !canMakeVideoAgain(chat, video)) return
      setPressed(video.index)
      void presses.run(chat.id, () => makeAgain(chat.id, video))
    },
  }
}

async function makeAgain(id: string, { index, creditsAgain }: ExecutionVideo) {
  const report = taskEvents(id)
  const credits = creditsAgain ?? 0
  const tell = (outcome: 'paywall' | 'short_of_credits' | 'accepted' | 'refused') =>
    report('task_execute_pressed', { button: 'make_again_video', plan_credits: credits, outcome })
  if (lockHolds('make', 'job_retry')) return tell('paywall')
  if (credits > 0 && (await shortOfCredits(() => credits))) return tell('short_of_credits')
  try {
    await sendPaid(
      id,
      () => api.tickets.makeAgain(id, [index]),
      ({ ticket }) =>
        ticket.execution.videos?.find((video) => video.index === index)?.state !== 'not_made',
    )
    toast.success(COPY.started)
    tell('accepted')
  } catch (error) {
    showFailure(error, 'ticket_make_again_video')
    tell('refused')
  }
}

/** The videos that a round did not make at first, including those that have since been retried. */
export function notMadeLines(
  videos: readonly ExecutionVideo[],
  jobs: readonly Pick<TicketJob, 'remoteId' | 'remakeOf'>[],
) {
  const firsts = new Set(jobs.flatMap(({ remoteId, remakeOf }) => (remakeOf ? [] : remoteId)))
  const remakes = new Set(jobs.flatMap(({ remoteId, remakeOf }) => (remakeOf ? remoteId : [])))
  return videos.filter(({ state, ticketRemoteId }) => {
    if (state === 'not_made') return true
    return state === 'making' ? !firsts.has(ticketRemoteId) : remakes.has(ticketRemoteId)
  })
}
