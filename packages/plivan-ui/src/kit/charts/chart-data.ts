import { num } from '../../lib/figures.ts'
import type { Tone } from '../look/tones.ts'

export interface ChartRow {
  label: string
  value: number
  /** The formatted value. Without it, `value` is shown as a count. */
  text?: string
}

/** The value is null or undefined while there is no data. */
export type RankedRow = Omit<ChartRow, 'value'> & { value: number | null | undefined }

export interface IconRow {
  ico: string
  label: string
  right?: string
}

export type MiniChartData =
  | { kind: 'hbars'; rows: RankedRow[]; rank?: boolean }
  | { kind: 'vbars'; rows: ChartRow[] }
  | { kind: 'donut'; rows: ChartRow[]; total?: string }
  | { kind: 'line'; values: number[]; labels?: [first: string, last: string]; peak?: string }
  | { kind: 'stat'; value: string; unit?: string; sub?: string }
  /** Values are percentages. */
  | { kind: 'meters'; rows: ChartRow[] }
  | { kind: 'list'; rows: IconRow[] }
  | { kind: 'empty'; message: string }

export const formatCount = num

export const rowText = ({ text, value }: ChartRow) => text ?? formatCount(value)

/**
 * The top of a scale: the largest value, or 1 if there is none above 0, which avoids dividing by 0.
 */
export const maxOf = (rows: { value: number | null | undefined }[]) =>
  Math.max(0, ...rows.map(({ value }) => value ?? 0)) || 1

export const clampPercent = (share: number) => Math.min(Math.max(share, 0), 100) || 0

export const sharePercent = (value: number, top: number) => clampPercent((value / top) * 100)

const CATEGORIES = [
  'blue',
  'violet',
  'cyan',
  'amber',
  'coral',
  'green',
  'pink',
  'gold',
  'purple',
] as const satisfies Tone[]

/** Returns the colour of the segment at an index. */
export const categorical = (index: number): Tone => CATEGORIES[index % CATEGORIES.length] ?? 'blue'
