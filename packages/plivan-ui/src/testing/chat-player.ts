import type { TicketSnapshot } from '@plivan/contract/records/ticket.ts'
import type { Variant } from '@plivan/contract/records/variant.ts'
import { api } from '../core/api/api.ts'
import { usePlivan } from '../core/store/plivan-store.ts'
import { createAttachmentDrafts } from '../tasks/compose/drafts/attachment-drafts.ts'
import { gateNoteTargets, roundJobsOf } from '../tasks/model/jobs/round-jobs.ts'
import { lockReason } from '../tasks/model/status/lock-reason.ts'
import { approvalOf } from '../tasks/plan/approval-stage.ts'
import { approveAndRun, runPlan } from '../tasks/plan/approve-plan.ts'
import { creditsToRun } from '../tasks/plan/execute-plan.ts'
import { approveAll } from '../tasks/review/verdicts/held-approvals.ts'
import { reviewDesk } from '../tasks/review/verdicts/review-desk.ts'
import { confirmDelivered } from '../tasks/review/words/delivered-change.ts'
import { takeWords } from '../tasks/review/words/take-words.ts'
import { answerQuestion } from '../tasks/thread/actions/answer.ts'
import { submit } from '../tasks/thread/actions/submit.ts'
import { openDesk } from '../tasks/thread/actions/thread-desk.ts'
import { pendingQuestion } from '../work/questions/pending-question.ts'
import { jobRows } from '../work/reading/job-rows.ts'
import { taskStatus } from '../work/reading/task-status.ts'
import { earlierRounds } from '../work/results/earlier-rounds.ts'

export const balanceNow = async () => (await api.credits()).balance ?? 0

interface Shown {
  chat: TicketSnapshot
  jobs: readonly TicketSnapshot[]
}

/** All results that a chat shows, including those of earlier rounds. */
export function resultsIn({ chat, jobs }: Shown) {
  const present = [chat, ...jobs].flatMap(({ ticket }) => ticket.variants)
  return [...present, ...earlierRounds(chat, present).flatMap(({ variants }) => variants)]
}

/** Key frames and samples are only steps towards a video or picture. */
export const isFinished = ({ step, url }: Variant) =>
  url !== null && (step === 'video' || step === 'images')

/** Simulates an operator who has a chat open, writes in it and accepts its offers. */
export function openChat(id: string) {
  const desk = openDesk(id, createAttachmentDrafts(), takeWords)
  const review = reviewDesk(id)

  /** Loads the chat as it is on the server now. */
  async function look() {
    const { loadBoard, loadTicket } = usePlivan.getState()
    const chat = await loadTicket(id)
    if (!chat) throw new Error('The chat is gone')
    // Jobs are found by their cards on the board.
    if (chat.ticket.jobs.length > 0) await loadBoard()
    const jobs: TicketSnapshot[] = []
    for (const { remoteId } of chat.ticket.jobs) {
      const card = Object.values(usePlivan.getState().tickets).find(
        (ticket) => ticket.remoteId === remoteId,
      )
      const job = card && (await loadTicket(card.id))
      if (job) jobs.push(job)
    }
    const { tickets, snapshots } = usePlivan.getState()
    const rows = jobRows(chat.ticket, tickets, snapshots)
    const roundJobs = roundJobsOf(chat.plans, rows, snapshots)
    return {
      chat,
      jobs,
      status: taskStatus(chat, undefined, rows),
      /** Why the chat accepts no messages now, or null if it does. */
      lock: lockReason(chat, roundJobs),
      waiting: gateNoteTargets(chat, roundJobs).flatMap(({ variants }) => variants),
    }
  }

  return {
    look,
    say: (text: string) => submit(desk, { text, attachmentIds: [] }),

    /** Accepts the chat's next offer. Returns its price in credits, or null if there is no offer. */
    async press() {
      const { chat, status, waiting } = await look()
      const { deliveredAsk } = review.state.getState()
      if (deliveredAsk) {
        await confirmDelivered(review)
        return deliveredAsk.credits
      }
      if (pendingQuestion(chat)) {
        await answerQuestion(desk, { skip: true })
        return 0
      }
      const offer = approvalOf(chat, status)
      if (offer) {
        const { plan, stage } = offer
        const price = creditsToRun(plan, chat.ticket.execution)
        await (stage === 'plan' ? approveAndRun(id, plan) : runPlan(id, plan, stage))
        return price
      }
      if (waiting.length === 0) return null
      await approveAll(review, waiting)
      return 0
    },
  }
}
