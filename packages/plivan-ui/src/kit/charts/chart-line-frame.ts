interface Axes {
  xMax: number
  yMax: number
  yTicks: { label: string }[]
}

const DIGIT_WIDTH = 6.5
const LABEL_GAP = 14
const TOP = 8
const LABEL_BAND = 28
const HALF_LABEL = 20

/** Maps values to pixels in a chart of a given size. */
export function frameOf({ width, height }: { width: number; height: number }, axes: Axes) {
  const letters = Math.max(0, ...axes.yTicks.map(({ label }) => label.length))
  const left = Math.ceil(letters * DIGIT_WIDTH) + LABEL_GAP
  const plotWidth = Math.max(width - left, 1)
  const base = height - LABEL_BAND
  const X = (x: number) => left + (x / (axes.xMax || 1)) * plotWidth
  return {
    width,
    height,
    left,
    top: TOP,
    X,
    Y: (value: number) => base - (value / (axes.yMax || 1)) * (base - TOP),
    /** The x value at a horizontal pixel position. */
    xAt: (pixel: number) => ((pixel - left) / plotWidth) * axes.xMax,
    /** A label that would cross the right edge ends at its tick instead of being centred on it. */
    anchor: (x: number) => (X(x) + HALF_LABEL > width ? 'end' : 'middle'),
  } as const
}

export type LineFrame = ReturnType<typeof frameOf>
