import { refuse } from '../http/refuse.ts'
import { isFinal } from './life/finishing.ts'
import { notesByResult } from './meant/notes-by-result.ts'
import type { Shop } from './shop.ts'
import type { TicketFile } from './ticket-file.ts'
import { workOfRun } from './work.ts'

const NO_SUCH =
  'I cannot tell which one you mean, so nothing changes. Name one that waits here, and one at a time.'

/**
 * An approved result stays on the page for a moment, and the message may have been written before
 * the approval.
 */
const LEAVES_ROW_MS = 3000

interface Reviewed {
  /** The time of the message. */
  at: string
  variantIds: string[]
  /** All jobs of the round. */
  runs: TicketFile[]
  shop: Shop
}

/**
 * Finds out which results a message at a review is about. The pages send the message to each job
 * for all waiting results, but it may mean only one of them, or ask for different changes.
 */
export const meantAtReview = (text: string, { at, variantIds, runs, shop }: Reviewed) =>
  notesByResult(text, rowToReview(runs, at), shop.products).map(({ results, ...said }) => {
    // Another job may already be changing a result after the same message.
    const isHeard = ({ note }: (typeof results)[number]) => note === said.text
    const open = results.filter((each) => isHeard(each) || each.status === 'pending')
    if (open.length === 0) return refuse('CONFLICT', NO_SUCH)
    return {
      text: said.text,
      note: said.note,
      variantIds: variantIds.filter((each) => results.some(({ id }) => id === each)),
      /** The results of other jobs that the message is about too. */
      beside: open
        .filter(({ id }) => !variantIds.includes(id))
        .map((each) => ({ ...each, isHeard: isHeard(each) })),
    }
  })

/** The results that the page showed side by side when the message was written. */
function rowToReview(runs: TicketFile[], at: string) {
  // The page holds pictures back while there are key frames to review.
  const isAtFrames = runs.some(({ execution }) => execution.gate === 'keyframes')
  return runs
    .filter(({ execution }) => !isAtFrames || execution.gate !== 'images')
    .flatMap((run) => {
      const { status } = run.execution
      return shownOf(run).map((result) => {
        const note = result.feedback.at(-1)?.message
        const isLeaving =
          result.status === 'approved' &&
          Date.parse(at) - Date.parse(result.reviewedAt ?? '') < LEAVES_ROW_MS
        const isMadeAgain = ['declined', 'rendering'].includes(result.status) && Boolean(note)
        return {
          ...result,
          run,
          product: workOfRun(run)?.product,
          isInRow:
            isLeaving ||
            isMadeAgain ||
            (status === 'waiting_review' && !['approved', 'skipped'].includes(result.status)),
          note: isMadeAgain ? note : undefined,
        }
      })
    })
    .map((result, nth) => ({ ...result, nth }))
    .filter(({ isInRow }) => isInRow)
}

/**
 * The results that a job has up for review or is working on. If it has none yet, its key frames.
 */
function shownOf({ execution: { gate }, variants }: TicketFile) {
  const shown = variants.filter((each) => (gate ? each.step === gate : isFinal(each)))
  return shown.length > 0 ? shown : variants
}
