import type { ExecutionVideo } from '@plivan/contract/records/execution.ts'
import { type JsonObject, JsonObjectSchema } from '@plivan/contract/records/shared.ts'
import type { Variant } from '@plivan/contract/records/variant.ts'
import { z } from 'zod'
import { priceIn } from '../price.ts'
import type { Shop } from '../shop.ts'
import {
  type Execution,
  isInFlight,
  latestRequest,
  planOfRun,
  roundOfRun,
  type TicketFile,
  withRun,
} from '../ticket-file.ts'
import { workOfRun } from '../work.ts'
import { figuresOf } from './figures.ts'
import { whatOf } from './plan-words.ts'
import { runId } from './renders.ts'
import { runNews, type Turn, turn } from './turn.ts'

/** Ends the run and keeps its result in the chat, where later rounds add theirs. */
export const finish = (file: TicketFile, at: string, shop: Shop) =>
  ended(file, at, resultOf(file, at, shop))

/** Ends a run that only has words as its result. */
export const finishWith = (file: TicketFile, at: string, text: string) =>
  ended(file, at, { kind: 'markdown', summary: text, text })

function ended(file: TicketFile, at: string, result: JsonObject & { summary: string }): Turn {
  const done = withResult(
    withRun(file, {
      status: 'done',
      gate: null,
      step: 'done',
      progress: null,
      finishedAt: at,
      result,
    }),
    at,
    result,
  )
  return turn(done, runNews(done, 'execution.completed', result.summary))
}

function resultOf(file: TicketFile, at: string, shop: Shop): JsonObject & { summary: string } {
  const work = workOfRun(file)
  if (!work) return figuresOf(latestRequest(file).text, shop.insights(at))
  const made = finalResults(file).filter(({ saved }) => saved)
  const what = whatOf({ ...work, count: made.length }, shop)
  const summary =
    made.length > 0
      ? `${what} ${made.length > 1 ? 'are' : 'is'} in your Library.`
      : 'Nothing was kept this time.'
  const variants = plain({ variants: file.variants })
  return { kind: 'ad_run', runId: runId(file), summary, ...variants }
}

/** Replaces the round's result, so that a repeated or changed run does not add another one. */
export function withResult(file: TicketFile, at: string, result: JsonObject): TicketFile {
  const revision = roundOfRun(file)
  const id = `${file.id}-result-${revision + 1}`
  const earlier = file.results.filter((row) => row.revision !== revision)
  return {
    ...file,
    results: [...earlier, { id, ticketId: file.id, revision, result, finishedAt: at }],
  }
}

/** Updates the result of a finished run after one of its files has changed. */
export function retoldResult(file: TicketFile, shop: Shop): TicketFile {
  const { status, finishedAt } = file.execution
  if (status !== 'done' || !finishedAt) return file
  const result = resultOf(file, finishedAt, shop)
  return withResult(withRun(file, { result }), finishedAt, result)
}

export const plain = (value: object) => JsonObjectSchema.parse(JSON.parse(JSON.stringify(value)))

/** Key frames and samples only lead to a result. */
export const isFinal = ({ step }: Pick<Variant, 'step'>) => step === 'video' || step === 'images'

export const finalResults = ({ variants }: TicketFile) => variants.filter(isFinal)

/** Lists the state of each video or picture, for runs that make several. */
export function withTally(file: TicketFile): TicketFile {
  const work = workOfRun(file)
  const isAlone = work?.count === 1 && file.parentRemoteId === null
  if (!work || isAlone || file.jobs.length > 0 || file.execution.status === 'idle') return file
  const videos = Array.from({ length: work.count }, (_, at) => videoOf(file, at + 1)).flat()
  return withRun(file, { videos, videosPlanned: work.count })
}

function videoOf(file: TicketFile, index: number): ExecutionVideo[] {
  const work = workOfRun(file)
  const isOver = !isInFlight(file)
  const result = finalResults(file).find(({ position }) => position === index)
  // The run has not begun this one yet, so it counts only as planned.
  if (!work || (!result && !isOver)) return []
  const frame = file.variants.find(({ position }) => position === index)
  const isOut = result?.status === 'failed' || result?.status === 'skipped'
  const url = isOut || (isOver && !result?.url) ? keptUrl(result) : result?.url
  const state = url ? 'made' : isOver || isOut ? 'not_made' : 'making'
  const price = priceIn(file, [{ ...work, count: 1 }])
  // A run that failed gives back the price of all that it should have made.
  const isReturned = Boolean(file.execution.creditsReturned)
  return [
    {
      index,
      state,
      name: (result ?? frame)?.name ?? '',
      media: work.media,
      product: productNameOf(file),
      url: url ?? null,
      posterUrl: result?.keyframeUrl ?? frame?.url ?? null,
      at: result?.updatedAt ?? file.execution.finishedAt,
      ticketRemoteId: file.remoteId,
      ...(state === 'not_made' && {
        reasonCode: reasonOf(file.execution, result?.status),
        // What is paid for and was never made costs nothing more.
        creditsAgain: isReturned || result?.url ? price : 0,
        ...(isReturned && { creditsReturned: price }),
      }),
    },
  ]
}

/** The approved version's file, which stays when nobody wants a newer one. */
const keptUrl = (result: Variant | undefined) =>
  result?.history.find(
    ({ step, version }) => step === result.step && version === result.saved?.version,
  )?.url

/** Reads the product's name from the plan, because the product may be deleted meanwhile. */
function productNameOf(file: TicketFile) {
  const paid = planOfRun(file)?.planSteps.find(({ cost }) => cost === 'paid')
  const names = z.array(z.string()).safeParse(paid?.args.products)
  return names.data?.join(', ') ?? null
}

function reasonOf({ status, failureCode }: Execution, result: string | undefined) {
  if (result === 'skipped' || (status === 'done' && !result)) return 'skipped'
  if (status === 'cancelled') return 'paused'
  return failureCode ?? 'not_finished'
}
