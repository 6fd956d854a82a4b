import { type ChartRow, maxOf } from './chart-data.ts'

const LABEL_BAND = 22
const BAR_VALUE_BAND = 20
const LINE_TOP_BAND = 14
const BAR_GAP = 14
const BAR_MAX_WIDTH = 40
/** Keeps a bar with the value 0 visible. */
const BAR_MIN_HEIGHT = 4
const LINE_SIDE = 8

export function vbarsGeometry(rows: ChartRow[], width: number, height: number) {
  const base = height - LABEL_BAND
  const plot = base - BAR_VALUE_BAND
  const slot = width / (rows.length || 1)
  const barWidth = Math.min(Math.max(Math.floor(slot - BAR_GAP), 0), BAR_MAX_WIDTH)
  const top = maxOf(rows)
  const bars = rows.map(({ value }, index) => {
    const x = Math.round(index * slot + (slot - barWidth) / 2)
    const barHeight = Math.max(Math.round(((value || 0) / top) * plot), BAR_MIN_HEIGHT)
    return { x, y: base - barHeight, height: barHeight, centre: x + barWidth / 2 }
  })
  return { base, slot, barWidth, bars }
}

export function miniLineGeometry(values: number[], width: number, height: number) {
  const base = height - LABEL_BAND
  const plot = base - LINE_TOP_BAND
  const top = Math.max(0, ...values) || 1
  const points = values.map((value, index) => ({
    x: Math.round((index / Math.max(values.length - 1, 1)) * (width - 2 * LINE_SIDE)) + LINE_SIDE,
    y: Math.round(base - (value / top) * plot),
  }))
  // `peak` is undefined if all values are 0.
  return { base, plot, points, peak: points[values.indexOf(top)] }
}

export const DONUT_SIZE = 112
export const DONUT_STROKE = 12
export const DONUT_R = 48
export const DONUT_C = 2 * Math.PI * DONUT_R
const DONUT_GAP = 2

/** Each segment is drawn as a full circle with a single dash, as long as its share. */
export function donutSegments(rows: ChartRow[]) {
  const sum = rows.reduce((total, { value }) => total + value, 0) || 1
  let before = 0
  return rows.map(({ value }) => {
    const length = (value / sum) * DONUT_C
    const dash = Math.max(length - DONUT_GAP, 0)
    const segment = { dash, gap: DONUT_C - dash, offset: 0 - before }
    before += length
    return segment
  })
}

/** The path of a bar with rounded upper corners. */
export function barPath(x: number, y: number, width: number, height: number, corner: number) {
  const r = Math.min(corner, width / 2, height)
  return [
    `M${x} ${y + height}`,
    `V${y + r}`,
    `a${r} ${r} 0 0 1 ${r} ${-r}`,
    `h${width - 2 * r}`,
    `a${r} ${r} 0 0 1 ${r} ${r}`,
    `V${y + height}`,
    'Z',
  ].join('')
}
