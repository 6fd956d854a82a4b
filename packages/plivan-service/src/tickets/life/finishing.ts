import { type JsonObject, JsonObjectSchema } from '@plivan/contract/records/shared.ts'
import type { Variant } from '@plivan/contract/records/variant.ts'
import type { Shop } from '../shop.ts'
import { latestRequest, roundOfRun, type TicketFile, withRun } from '../ticket-file.ts'
import { workOfRun } from '../work.ts'
import { figuresOf } from './figures.ts'
import { whatOf } from './plan-words.ts'
import { runId } from './renders.ts'
import { runNews, type Turn, turn } from './turn.ts'

/** Ends the run and keeps its result in the chat, where later rounds add theirs. */
export const finish = (file: TicketFile, at: string, shop: Shop) =>
  ended(file, at, resultOf(file, at, shop))

/** Ends a run that only has words as its result. */
export const finishWith = (file: TicketFile, at: string, summary: string) =>
  ended(file, at, { kind: 'markdown', summary })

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

export function resultOf(
  file: TicketFile,
  at: string,
  shop: Shop,
): JsonObject & { summary: string } {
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

/** Key frames and samples are only steps towards a result. */
export const isFinal = ({ step }: Pick<Variant, 'step'>) => step === 'video' || step === 'images'

export const finalResults = ({ variants }: TicketFile) => variants.filter(isFinal)
