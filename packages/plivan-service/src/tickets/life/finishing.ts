import type { ExecutionVideo } from '@plivan/contract/records/execution.ts'
import { type JsonObject, JsonObjectSchema } from '@plivan/contract/records/shared.ts'
import { priceOfOne } from '../price.ts'
import type { Shop } from '../shop.ts'
import { type Execution, isInFlight, roundOf, type TicketFile, withRun } from '../ticket-file.ts'
import { figuresOf } from './figures.ts'
import { whatOf } from './plan-words.ts'
import { workOfRun } from './plan.ts'
import { runId } from './renders.ts'
import { runNews, type Turn, turn } from './turn.ts'

/** The run is over: what it made stays with the chat, also when a later round makes more. */
export function finish(file: TicketFile, at: string, shop: Shop): Turn {
  const result = resultOf(file, shop)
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

function resultOf(file: TicketFile, shop: Shop): JsonObject & { summary: string } {
  const work = workOfRun(file)
  if (!work) return figuresOf(shop)
  const made = finalResults(file).filter(({ status }) => status === 'approved')
  const what = whatOf({ ...work, count: made.length }, shop)
  const summary =
    made.length > 0
      ? `${what} ${made.length > 1 ? 'are' : 'is'} in your Library.`
      : 'Nothing was kept this time.'
  const variants = plain({ variants: file.variants })
  return { kind: 'ad_run', runId: runId(file), summary, ...variants }
}

export const withResult = (file: TicketFile, at: string, result: JsonObject): TicketFile => {
  const id = `${file.id}-result-${file.results.length + 1}`
  const row = { id, ticketId: file.id, revision: roundOf(file), result, finishedAt: at }
  return { ...file, results: [...file.results, row] }
}

export const plain = (value: object) => JsonObjectSchema.parse(JSON.parse(JSON.stringify(value)))

const finalResults = ({ variants }: TicketFile) =>
  variants.filter(({ step }) => step === 'video' || step === 'images')

/** What became of each video or picture, for a run that makes several. */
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
  // What the run has not come to yet is planned, no more.
  if (!work || (!result && !isOver)) return []
  const frame = file.variants.find(({ position }) => position === index)
  const isOut = result?.status === 'failed' || result?.status === 'skipped'
  const state = result?.url && !isOut ? 'made' : isOver || isOut ? 'not_made' : 'making'
  return [
    {
      index,
      state,
      name: (result ?? frame)?.name ?? '',
      media: work.media,
      url: state === 'made' ? (result?.url ?? null) : null,
      posterUrl: result?.keyframeUrl ?? frame?.url ?? null,
      at: result?.updatedAt ?? file.execution.finishedAt,
      ticketRemoteId: file.remoteId,
      ...(state === 'not_made' && {
        reasonCode: reasonOf(file.execution, result?.status),
        creditsAgain: priceOfOne(work.media, work.seconds),
      }),
    },
  ]
}

function reasonOf({ status, failureCode }: Execution, result: string | undefined) {
  if (result === 'skipped' || (status === 'done' && !result)) return 'skipped'
  if (status === 'cancelled') return 'paused'
  return failureCode ?? 'not_finished'
}
