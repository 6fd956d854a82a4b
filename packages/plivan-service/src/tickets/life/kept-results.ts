import type { Variant } from '@plivan/contract/records/variant.ts'
import { z } from 'zod'
import type { Shop } from '../shop.ts'
import { type TicketFile, withRun } from '../ticket-file.ts'
import { resultOf, withResult } from './finishing.ts'
import { resultOfRound } from './round.ts'

/**
 * Keeps what the present run and its jobs have made among the chat's results, before the next run
 * replaces them. This includes runs that were stopped or have failed.
 */
export function withKeptResults(file: TicketFile, jobs: TicketFile[], shop: Shop): TicketFile {
  const at = file.execution.finishedAt
  const runs = (jobs.length > 0 ? jobs : [file]).map((run) => left(run, shop))
  if (!at || !runs.some(({ variants }) => variants.length > 0)) return file
  const [run = file] = runs
  return withResult(file, at, jobs.length > 0 ? resultOfRound(file, runs) : resultOf(run, at, shop))
}

/** A result's new name, or the version that is now in use. */
export type SavedAs = { name: string } | { version: number }

/**
 * Changes the result everywhere in its ticket, because the result of each round contains a copy of
 * what was made in it.
 */
export function withSavedAs(file: TicketFile, variantId: string, change: SavedAs): TicketFile {
  const ResultSchema = z.looseObject({
    id: z.literal(variantId),
    step: z.string(),
    saved: z.looseObject({}).nullish(),
  })
  return JSON.parse(JSON.stringify(file), (_, part: unknown) => {
    const result = ResultSchema.safeParse(part).data
    if (!result) return part
    const { saved } = result
    return {
      ...result,
      ...('version' in change && { inUse: change.version }),
      ...(saved && { saved: { ...saved, ...change } }),
    }
  })
}

/** A run that can never continue, with only the results that it has made. */
function left(run: TicketFile, shop: Shop): TicketFile {
  const variants = run.variants.flatMap((variant) => lastMade(variant) ?? [])
  if (variants.length === 0) return { ...run, variants }
  const ended = { ...run, variants }
  return withRun(ended, { result: resultOf(ended, run.execution.finishedAt ?? '', shop) })
}

/**
 * A result that was being changed returns to the Library's version, or else to the last finished
 * one.
 */
function lastMade(variant: Variant): Variant | undefined {
  const { url, step, saved, history, status } = variant
  const verdict = saved ? 'approved' : 'declined'
  if (url) return status === 'rendering' ? { ...variant, status: verdict } : variant
  const made = history.filter((entry) => entry.step === step && entry.url)
  const last = made.find(({ version }) => version === saved?.version) ?? made.at(-1)
  if (!last) return undefined
  return {
    ...variant,
    version: last.version,
    concept: last.concept,
    url: last.url,
    status: verdict,
    history: history.slice(0, history.indexOf(last)),
  }
}
