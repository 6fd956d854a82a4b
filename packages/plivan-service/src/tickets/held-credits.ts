import { isFinal } from './life/finishing.ts'
import { priceOf } from './price.ts'
import type { TicketFile } from './ticket-file.ts'
import { workOfRun } from './work.ts'

/** The credits that a run still holds for work that it has not begun. */
export function unusedCreditsOf(run: TicketFile) {
  const { paid = 0, execution } = run
  if (execution.status === 'failed') return Math.min(paid, execution.creditsHeld ?? 0)
  const work = workOfRun(run)
  if (!work || execution.creditsReturned) return 0
  const left = Math.max(0, work.count - begunIn(run).size)
  return Math.min(paid, priceOf([{ ...work, count: left }]) + unusedAgain(run))
}

/** The credits paid for new versions of finished results that are not made yet. */
const unusedAgain = (run: TicketFile) =>
  awaitedAgain(run).reduce((sum, { credits }) => sum + credits, 0)

const awaitedAgain = ({ variants, startedOver = [] }: TicketFile) =>
  startedOver.filter(({ variantId, version }) =>
    variants.some(
      (each) => each.id === variantId && each.version === version && each.status === 'rendering',
    ),
  )

/** The credits that a run still holds for one of its results, which another job makes now. */
export function unusedCreditsAt(run: TicketFile, place: number) {
  const work = workOfRun(run)
  const isUsed = run.execution.status !== 'failed' && begunIn(run).has(place)
  return work && !isUsed ? Math.min(unusedCreditsOf(run), priceOf([{ ...work, count: 1 }])) : 0
}

/**
 * The places of results on which paid work has begun. A drawn key frame counts, a sample does not.
 */
function begunIn(run: TicketFile) {
  const { variants, passedOn = [] } = run
  const out = leftOutIn(run)
  const drawn = variants.filter(({ url, history }) => url !== null || history.length > 0)
  const places = drawn.map(({ position }) => position).filter((position) => position > 0)
  return new Set([...passedOn, ...places.filter((place) => !out.includes(place))])
}

/** The places of key frames that were left out and get no film. Empty until the run has ended. */
export function leftOutIn({ variants, execution }: TicketFile) {
  if (execution.status !== 'done' && execution.status !== 'cancelled') return []
  const out = variants.filter(({ step, status }) => step === 'keyframes' && status === 'skipped')
  return out.map(({ position }) => position)
}

/** The credits paid for what a failing run has not finished: its open results and paid changes. */
export function heldAtFailure(run: TicketFile) {
  const work = workOfRun(run)
  if (!work) return 0
  const again = awaitedAgain(run).map(({ variantId }) => variantId)
  const notMissing = run.variants.filter(
    (each) =>
      // What is made again has its own price, which is added below.
      again.includes(each.id) ||
      (isFinal(each) && (each.status === 'approved' || each.status === 'skipped')),
  )
  // Credits that were returned for other results are not held any more.
  const settled = new Set([...(run.passedOn ?? []), ...notMissing.map(({ position }) => position)])
  const missing = { ...work, count: work.count - settled.size }
  return Math.min(run.paid ?? 0, priceOf([missing]) + unusedAgain(run))
}
