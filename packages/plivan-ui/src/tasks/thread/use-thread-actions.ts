import type { TicketSnapshot } from '@plivan/contract/records/ticket.ts'
import { useEffect, useMemo, useState } from 'react'
import { useStore } from 'zustand'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { walkOf } from '../../work/questions/open-question.ts'
import { pendingQuestion } from '../../work/questions/pending-question.ts'
import type { AttachmentDrafts } from '../compose/drafts/attachment-drafts.ts'
import type { DraftsHandle } from '../compose/drafts/use-drafts-of.ts'
import type { RoundJob } from '../model/jobs/round-jobs.ts'
import { lockReason } from '../model/status/lock-reason.ts'
import { takeWords } from '../review/words/take-words.ts'
import { changeProduct } from './actions/change-product.ts'
import { keepStepFiles } from './actions/fill-step.ts'
import { stopAsking } from './actions/stop.ts'
import { submit } from './actions/submit.ts'
import { openDesk, type ThreadDesk } from './actions/thread-desk.ts'
import { stepAnswer } from './actions/walk.ts'
import { useKeepAnswer } from './keep-answer.ts'
import { stepperOf } from './stepper-of.ts'

export type ThreadActions = ReturnType<typeof useThreadActions>

/** All actions of the operator in an open chat or job, and which of them are in progress. */
export function useThreadActions(
  snapshot: TicketSnapshot,
  files: DraftsHandle,
  jobs: readonly RoundJob[] = [],
) {
  const { id } = snapshot.ticket
  const desk = useDesk(id, files)
  const state = useStore(desk.state)
  const walk = usePlivan(({ walks }) => walks[id])
  // An upload may have finished while another chat or step was open.
  useEffect(() => keepStepFiles(desk), [desk, walk])
  const found = useMemo(() => walkOf(snapshot, walk), [snapshot, walk])
  const operations = useMemo(() => operationsOf(desk), [desk])
  const question = pendingQuestion(snapshot)
  useKeepAnswer(snapshot, { question, busy: state.sending || state.aborting, files })
  return {
    ...state,
    ...operations,
    mode: question ? ('answer' as const) : ('message' as const),
    // While an answer is being sent, no question is open, so `lockReason` would lock the chat.
    lock: state.sending ? null : lockReason(snapshot, jobs),
    question,
    selected: found ? stepAnswer(found).optionIds : [],
    stepper: found && stepperOf(desk, found, files.drafts, state.badFile),
  }
}

function useDesk(id: string, files: AttachmentDrafts) {
  const [desk] = useState(() => openDesk(id, files, takeWords))
  useEffect(() => desk.files.store.subscribe(() => keepStepFiles(desk)), [desk])
  return desk
}

const operationsOf = (desk: ThreadDesk) => ({
  submit: submit.bind(null, desk),
  abort: () => stopAsking(desk),
  changeProduct: changeProduct.bind(null, desk),
})
