import { VARIANT_STEPS } from '@plivan/contract/records/variant.ts'
import { useState } from 'react'
import { lockHolds } from '../../account/entry/plan-lock.ts'
import { errorCodeOf } from '../../core/analytics/track.ts'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { toast } from '../../kit/layers/toast.tsx'
import { showFailure } from '../../work/answers/show-result.ts'
import { type GateDecision, reviewGateDecided } from '../../work/reading/chat-events.ts'
import type { ReviewVideo } from '../../work/results/review-queue.ts'
import { reviewVideo } from '../card/review-video.ts'
import { EDITING_COPY } from '../editing/editing-copy.ts'
import { LIBRARY_COPY } from '../library-copy.ts'
import { announceSaved, savedByApprove } from '../rename/saved-names.ts'
import { REVIEW_COPY as COPY } from './review-copy.ts'

export type ReviewVerdict = 'approve' | 'decline' | 'skip'

/**
 * Approves a video and opens it in the text editor. A video whose aspect ratio the editor does not
 * support is not approved. `not listed` means that the approved video is not in the Library yet.
 */
export type AddText = (
  video: ReviewVideo,
  approve: () => Promise<void>,
) => Promise<'opened' | 'other frame' | 'not listed' | 'closed'>

interface ReviewSteps {
  onAddText: AddText
  onVerdict: () => void
}

/** Sends the verdicts of the review window, one at a time. */
export function useReview(video: ReviewVideo, { onAddText, onVerdict }: ReviewSteps) {
  const [busy, setBusy] = useState<ReviewVerdict | 'text' | null>(null)
  const { ticketId, variantId, name } = video
  const step = VARIANT_STEPS.find((known) => known === video.step) ?? 'video'

  /** For a decline, `message` is the change request. */
  async function verdict(kind: ReviewVerdict, message?: string) {
    if (busy) return
    const decision = decisionOf(step, kind, message)
    const { tickets } = usePlivan.getState()
    const saved = tickets[ticketId]?.variants.find(({ id }) => id === variantId)?.saved
    setBusy(kind)
    try {
      const snapshot = await reviewVideo(video, kind, step, message)
      reviewGateDecided(decision, true)
      const named = kind === 'approve' ? savedByApprove(snapshot, [{ id: variantId, saved }]) : []
      if (!announceSaved(named)) toast.success(DONE[kind](name))
      onVerdict()
    } catch (error) {
      showFailure(error, 'library_review_verdict', LIBRARY_COPY.review.failed)
      reviewGateDecided(decision, false, errorCodeOf(error))
      setBusy(null)
    }
  }

  async function approveAndAddText() {
    if (busy || lockHolds('edit', 'open_editor')) return
    const decision: GateDecision = {
      ...decisionOf(step, 'approve'),
      press: 'approve_for_editor',
    }
    let isApproved = false
    async function approve() {
      try {
        await reviewVideo(video, 'approve', step)
      } catch (error) {
        reviewGateDecided(decision, false, errorCodeOf(error))
        throw error
      }
      isApproved = true
      reviewGateDecided(decision, true)
    }
    function notListed() {
      toast.success(EDITING_COPY.chat.savedNotListed(name))
      onVerdict()
    }

    setBusy('text')
    try {
      const end = await onAddText(video, approve)
      if (end === 'opened') toast.success(COPY.approvedForText(name))
      else if (end === 'closed') toast.success(LIBRARY_COPY.review.approved(name))
      else if (end === 'not listed') notListed()
      else {
        showFailure(EDITING_COPY.chat.otherFrame(name), 'library_review_other_frame')
        setBusy(null)
      }
    } catch (error) {
      if (isApproved) notListed()
      else {
        showFailure(error, 'library_review_add_text', LIBRARY_COPY.review.failed)
        setBusy(null)
      }
    }
  }

  return {
    busy,
    approveAndAddText: () => void approveAndAddText(),
    verdict: (kind: ReviewVerdict, message?: string) => void verdict(kind, message),
  }
}

const DONE = {
  approve: LIBRARY_COPY.review.approved,
  decline: COPY.sent,
  skip: COPY.rejected,
}

const decisionOf = (
  step: GateDecision['step'],
  verdict: ReviewVerdict,
  message = '',
): GateDecision => ({
  surface: 'library_review_window',
  step,
  media: 'video',
  verdict,
  press: verdict,
  variantsCount: 1,
  declineReason: null,
  noteLength: message.length,
  pinsCount: 0,
})
