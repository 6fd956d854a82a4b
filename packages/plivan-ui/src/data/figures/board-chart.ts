import { z } from 'zod'
import type { MiniChartData } from '../../kit/charts/chart-data.ts'

const label = z.string()
const text = z.string().optional()
const row = z.object({ label, value: z.number(), text })
const rows = z.array(row)

/** A chart as it is stored on the board. */
export const BoardChartSchema = z.discriminatedUnion('kind', [
  z.object({
    kind: z.literal('hbars'),
    rank: z.boolean().optional(),
    rows: z.array(row.extend({ value: z.number().nullable().default(null) })),
  }),
  z.object({ kind: z.literal('vbars'), rows }),
  z.object({ kind: z.literal('donut'), rows, total: text }),
  z.object({
    kind: z.literal('line'),
    values: z.array(z.number()),
    labels: z.tuple([label, label]).optional(),
    peak: text,
  }),
  z.object({ kind: z.literal('stat'), value: z.string(), unit: text, sub: text }),
  z.object({ kind: z.literal('meters'), rows }),
  z.object({
    kind: z.literal('list'),
    rows: z.array(z.object({ ico: z.string(), label, right: text })),
  }),
  z.object({
    kind: z.literal('table'),
    columns: z.array(z.string()),
    rows: z.array(z.array(z.string())),
  }),
  z.object({ kind: z.literal('empty'), message: z.string() }),
])

export interface TableChart {
  kind: 'table'
  columns: string[]
  rows: string[][]
}

export type StoredChart = MiniChartData | TableChart

/** Also includes parts of the Data page, which the board draws with the current numbers. */
export type BoardChart =
  | StoredChart
  | { kind: 'ads'; part: 'km' | 'chart' | 'cb' | 'brk' | 'pulse' }
  | { kind: 'sources' }
