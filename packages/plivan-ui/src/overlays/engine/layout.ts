import type { CategoryKey } from './categories.ts'

/** Left, top, width and height as shares of the frame. */
export type AnalysedBox = readonly [x: number, y: number, w: number, h: number]

/** What the analysis found in one frame. */
export interface LayoutSample {
  t: number
  faces: readonly AnalysedBox[]
  people: readonly AnalysedBox[]
  /** The areas that draw the viewer's attention. */
  attention: readonly AnalysedBox[]
  text: readonly { box: AnalysedBox; str: string }[]
  /** `d` is how much the box differs from the product's photo. */
  product?: { box: AnalysedBox; d: number }
  /** Brightness and colourfulness of each cell of the analysis, 0 to 255. */
  luma: readonly number[]
  chroma: readonly number[]
}

/** The analysis of a video, used to place texts on it. */
export interface Layout {
  duration: number
  /** The times at which the shot changes. */
  cuts: readonly number[]
  /** Columns and rows of `luma` and `chroma`: half as many as the engine's own grid has. */
  grid: readonly [columns: number, rows: number]
  category: CategoryKey
  samples: readonly LayoutSample[]
}
