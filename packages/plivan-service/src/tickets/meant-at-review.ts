import { refuse } from '../http/refuse.ts'
import { isFinal } from './life/finishing.ts'
import { notesApart } from './meant/notes-apart.ts'
import type { Shop } from './shop.ts'
import type { TicketFile } from './ticket-file.ts'
import { workOfRun } from './work.ts'

const NO_SUCH =
  'I cannot tell which one you mean, so nothing changes. Name one that waits here, and one at a time.'

/** An approved result leaves the page a moment later, and words may have been written before. */
const LEAVES_ROW_MS = 3000

interface Reviewed {
  /** When the words came. */
  at: string
  variantIds: string[]
  /** All jobs of the round. */
  runs: TicketFile[]
  shop: Shop
}

/**
 * Words at a review are sent to each job for all results that wait there, and may mean one of them, or ask something
 * else of each.
 */
export const meantAtReview = (text: string, { at, variantIds, runs, shop }: Reviewed) =>
  notesApart(text, rowToReview(runs, at), shop.products).map(({ results, ...said }) => {
    // These words may have come to an earlier job, which is at work on them.
    const isHeard = ({ note }: (typeof results)[number]) => note === said.text
    const open = results.filter((each) => isHeard(each) || each.status === 'pending')
    if (open.length === 0) return refuse('CONFLICT', NO_SUCH)
    return {
      text: said.text,
      note: said.note,
      variantIds: variantIds.filter((each) => results.some(({ id }) => id === each)),
      /** What else the words are said of. */
      beside: open
        .filter(({ id }) => !variantIds.includes(id))
        .map((each) => ({ ...each, isHeard: isHeard(each) })),
    }
  })

/** What the page showed side by side for a review when somebody wrote these words. */
function rowToReview(runs: TicketFile[], at: string) {
  // Pictures wait there for the videos beside them.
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

/** What a job has at its gate, or what it is at work on: results, or the key frames before them. */
function shownOf({ execution: { gate }, variants }: TicketFile) {
  const shown = variants.filter((each) => (gate ? each.step === gate : isFinal(each)))
  return shown.length > 0 ? shown : variants
}
