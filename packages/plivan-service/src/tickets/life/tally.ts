import type { ExecutionVideo } from '@plivan/contract/records/execution.ts'
import { earlierVersion, type Variant } from '@plivan/contract/records/variant.ts'
import { z } from 'zod'
import { priceOf } from '../price.ts'
import { type Execution, isInFlight, planOfRun, type TicketFile, withRun } from '../ticket-file.ts'
import { stepsThatMake, workOfRun } from '../work.ts'
import { finalResults } from './finishing.ts'

/** Lists the state of each video or picture, for runs that make several. */
export function withTally(file: TicketFile): TicketFile {
  const work = workOfRun(file)
  const { execution, variants } = file
  // A single result is listed only once its run has ended without making it.
  const isOwed =
    execution.videos !== undefined ||
    (execution.status === 'done' && variants.length > 0 && finalResults(file).length === 0)
  const isAlone = work?.count === 1 && file.parentRemoteId === null && !isOwed
  if (!work || isAlone || file.jobs.length > 0 || execution.status === 'idle') return file
  const videos = Array.from({ length: work.count }, (_, at) => videoOf(file, at + 1)).flat()
  return withRun(file, { videos, videosPlanned: work.count })
}

function videoOf(file: TicketFile, index: number): ExecutionVideo[] {
  const work = workOfRun(file)
  const isOver = !isInFlight(file)
  const results = finalResults(file)
  const result = results.find(({ position }) => position === index)
  const frame = file.variants.find(({ position }) => position === index)
  // A skipped key frame gets no video.
  const status =
    result?.status ?? (results.length > 0 && frame?.status === 'skipped' ? 'skipped' : undefined)
  const isOut = status === 'failed' || status === 'skipped'
  // The run has not started this result yet, so it only counts as planned.
  if (!work || (!result && !isOver && !isOut)) return []
  // While a new version is being made, an earlier one does not count.
  const isMaking = !isOver && !isOut && !result?.url
  const url = (!isMaking && urlInUse(result)) || (isOut ? null : result?.url)
  const state = url ? 'made' : isOver || isOut ? 'not_made' : 'making'
  const price = work.isFree ? 0 : priceOf([{ ...work, count: 1 }])
  // A failed run returns the credits for all missing results, a stopped run only for those that it
  // had not begun.
  const isBegun = file.execution.status === 'cancelled' && Boolean(frame?.url)
  const isReturned =
    file.passedOn?.includes(index) || (Boolean(file.execution.creditsReturned) && !isBegun)
  return [
    {
      index,
      state,
      name: result?.saved?.name ?? (result ?? frame)?.name ?? '',
      media: work.media,
      product: productNameOf(file),
      url: url ?? null,
      // Shows the previous picture while a new one is made.
      posterUrl: result?.keyframeUrl ?? frame?.url ?? frame?.history.at(-1)?.url ?? null,
      at: result?.updatedAt ?? file.execution.finishedAt,
      ticketRemoteId: file.remoteId,
      ...(state === 'not_made' && {
        reasonCode: reasonOf(file.execution, status),
        // Retrying costs nothing if the result was paid for and never made.
        creditsAgain: isReturned || result?.url ? price : 0,
        ...(isReturned && { creditsReturned: price }),
      }),
    },
  ]
}

/** The file of the version that was approved, or chosen before the approval. */
function urlInUse(result: Variant | undefined) {
  const used = result?.status === 'pending' ? result.inUse : result?.saved?.version
  if (result?.version === used) return result?.url
  return result && earlierVersion(result, used)?.url
}

/** Reads the product's name from the plan, because the product may have been deleted since. */
function productNameOf(file: TicketFile) {
  const plan = planOfRun(file)
  const names = z.array(z.string()).safeParse(plan && stepsThatMake(plan)[0]?.args.products)
  return names.data?.join(', ') ?? null
}

function reasonOf({ status, failureCode }: Execution, result: string | undefined) {
  if (result === 'skipped' || (status === 'done' && !result)) return 'skipped'
  if (status === 'cancelled') return 'paused'
  return failureCode ?? 'not_finished'
}
