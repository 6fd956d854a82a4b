import type { JsonObject } from '@plivan/contract/records/shared.ts'
import type { Ticket } from '@plivan/contract/records/ticket.ts'
import type { AccountData } from '../../../core/store/plivan-state.ts'
import type { JobRow } from '../../../work/reading/job-rows.ts'
import { type ResultCard, resultCards } from '../../../work/results/result-cards.ts'
import { resultTasks } from '../cards/result-tasks.ts'

/** One job of a chat, with its results. */
export interface JobResultEntry {
  /** Counted from 1. */
  index: number
  label: string
  row: JobRow
  /** Null until the job's ticket is loaded. */
  ticket: Ticket | null
  /** The result of the job's own run. */
  own: JsonObject | null
  cards: ResultCard[]
  loading: boolean
}

/** The parts of a chat's result that are in no job's result. */
export function partsWithoutJob(result: JsonObject | null, entries: readonly JobResultEntry[]) {
  const told = new Set(entries.flatMap(({ cards }) => cards.map(canonical)))
  return resultTasks(result).overview.filter((card) => !told.has(canonical(card)))
}

/**
 * The jobs of a chat with their results. For a job without its own result, uses its part of the
 * chat's result.
 */
export function jobEntries(
  rows: readonly JobRow[],
  jobs: AccountData['snapshots'],
  result: JsonObject | null,
): JobResultEntry[] {
  const { tasks } = resultTasks(result)
  return rows.map((row) => {
    const { index, label } = row.job
    const ticket = (row.ticket && jobs[row.ticket.id]?.ticket) ?? null
    const own = ticket?.execution.result ?? null
    const told = tasks.find(({ task }) => task.index === index)?.cards ?? []
    return {
      index,
      label,
      row,
      ticket,
      own,
      cards: own ? resultCards(own) : told,
      loading: row.ticket !== null && ticket === null,
    }
  })
}

/**
 * Serializes a value so that equal values give equal texts, regardless of the order of their
 * fields.
 */
function canonical(value: unknown): string {
  if (Array.isArray(value)) return `[${value.map(canonical).join()}]`
  if (typeof value !== 'object' || value === null) return JSON.stringify(value) ?? 'null'
  const fields = Object.entries(value)
    .filter(([, held]) => held !== undefined)
    .sort(([a], [b]) => (a < b ? -1 : 1))
  return `{${fields.map(([key, held]) => `${JSON.stringify(key)}:${canonical(held)}`).join()}}`
}
