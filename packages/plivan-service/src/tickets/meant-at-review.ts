import { refuse } from '../http/refuse.ts'
import type { Products } from '../orders/read-request.ts'
import { isPause, means, sensesIn } from '../words/senses.ts'
import { isFinal } from './life/finishing.ts'
import { changesNothing } from './life/message-intent.ts'
import { resultsMeant } from './meant/results-meant.ts'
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

/** Words at a review are sent to each job for all results that wait there, and may mean one of them. */
export function meantAtReview(text: string, { at, variantIds, runs, shop }: Reviewed) {
  const row = rowToReview(text, runs, at)
  const { results, note } = resultsMeant(text, row, shop.products)
  const open = results.filter(({ isHeard, status }) => isHeard || status === 'pending')
  if (open.length === 0) return refuse('CONFLICT', NO_SUCH)
  return {
    variantIds: variantIds.filter((each) => results.some(({ id }) => id === each)),
    note,
    /** What else the words are said of. */
    beside: open.filter(({ id }) => !variantIds.includes(id)),
  }
}

/** "The lamp brighter, the mug slower" says something else of each. Without names, nobody could tell what of which. */
export function notesApart(text: string, runs: TicketFile[], at: string, products: Products) {
  const row = rowToReview(text, runs, at)
  if (resultsMeant(text, row, products).results.length > 0) return [text]
  const cuts = sensesIn(text, []).filter((sense) => isPause(sense) || means(sense, 'and'))
  const notes = [{ to: 0 }, ...cuts]
    .map(({ to }, nth) => text.slice(to, cuts[nth]?.from).trim())
    .filter((note) => !changesNothing(note))
  const isNamed = (note: string) => {
    const { named, results } = resultsMeant(note, row, products)
    return named.size > 0 && results.length > 0
  }
  return notes.length > 1 && notes.every(isNamed) ? notes : [text]
}

/** What the page showed side by side for a review when somebody wrote these words. */
function rowToReview(text: string, runs: TicketFile[], at: string) {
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
        const isMadeAgain = ['declined', 'rendering'].includes(result.status) && note
        return {
          ...result,
          run,
          product: workOfRun(run)?.product,
          isInRow:
            isLeaving ||
            isMadeAgain ||
            (status === 'waiting_review' && !['approved', 'skipped'].includes(result.status)),
          // These words have come to an earlier job, which is at work on them.
          isHeard: isMadeAgain && note === text,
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
