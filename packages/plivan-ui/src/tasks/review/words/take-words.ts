import { showFailure } from '../../../work/answers/show-result.ts'
import { pendingQuestion } from '../../../work/questions/pending-question.ts'
import { setPinDraft, setTaskEdit, useTaskMockStore } from '../../../work/record/task-mock-store.ts'
import { gateNoteTargets } from '../../model/jobs/round-jobs.ts'
import { NOT_SENT, type Sent } from '../../model/messages/sent.ts'
import { deliveredVideo } from '../../model/results/delivered-video.ts'
import type { ThreadWords } from '../../parts/thread-parts.ts'
import { wordsTarget } from '../edits/edit-target.ts'
import { REVIEW_COPY } from '../review-copy.ts'
import { reviewDesk } from '../verdicts/review-desk.ts'
import { askAtGate } from './ask-at-gate.ts'
import { editFinished, editVariant, pinWords } from './change-words.ts'
import { askOnDelivered } from './delivered-change.ts'

/**
 * Returns the function that sends a message about results, or null for an answer or a plain
 * message.
 */
export function takeWords(words: ThreadWords): (() => Promise<Sent>) | null {
  const { snapshot, jobs, attachmentIds } = words
  const desk = reviewDesk(snapshot.ticket.id)
  const tickets = jobs.flatMap(({ ticket }) => ticket ?? [])
  const chosen = useTaskMockStore.getState()
  const target = wordsTarget(chosen, snapshot, tickets)
  switch (target?.kind) {
    case 'pin':
      return () => pinWords(target, words)
    case 'review':
      return () => editVariant(desk, target, words)
    case 'finished':
      return () => editFinished(desk, target, words)
    case undefined:
  }
  if (pendingQuestion(snapshot)) return null
  if (chosen.draft || chosen.editing) return refuseDecided
  const targets = gateNoteTargets(snapshot, jobs)
  if (targets.length > 0) return () => askAtGate(desk, targets, words)
  const video = attachmentIds.length === 0 ? deliveredVideo(snapshot) : null
  return video ? () => askOnDelivered(desk, video, words) : null
}

/**
 * Refuses a message about a result that has already been decided. It would otherwise be sent as a
 * note on all other results.
 */
async function refuseDecided(): Promise<Sent> {
  setPinDraft(null)
  setTaskEdit(null)
  showFailure(REVIEW_COPY.refused.decidedSince, 'ticket_words_decided_since')
  return NOT_SENT
}
