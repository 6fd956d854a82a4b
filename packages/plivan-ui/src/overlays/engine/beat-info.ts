import { type Box, CH } from '../entry/canvas.ts'
import { grown } from '../entry/placements.ts'
import { areaOf, around, CANVAS_AREA, largest, shared, toBox } from './boxes.ts'
import { type CategoryKey, categoryOf } from './categories.ts'
import { findProduct } from './find-product.ts'
import { costGrid, type Grid, GX, isMarked, markGrid, paint, type Sums, sumsOf } from './grid.ts'
import type { Layout, LayoutSample } from './layout.ts'
import type { Beat, BeatFacts, ProductBox } from './plan-record.ts'

type Shot = 'gameplay' | 'screen' | 'talking' | 'presenter' | 'product'

/** A text in the picture. `ui` marks a screen's own buttons and menus, which may be covered. */
type TextBox = Box & { ui?: true }

/** What the picture shows in one beat, and what it costs to cover it. */
export interface BeatInfo extends BeatFacts {
  /** The cost of covering each cell, 0 to 1. */
  soft: Grid
  /** The cells that must stay free, including a margin. */
  hard: Grid
  luma: Grid
  /**
   * Prefix sums of the soft cells, the hard cells, the hard cells with a tighter margin, and the
   * luma.
   */
  Ss: Sums
  Sh: Sums
  St: Sums
  Sl: Sums
  faceList: Box[]
  texts: TextBox[]
  shot: Shot
  /** The number of samples used. */
  samples: number
}

const COST = { person: 0.12, attention: 0.5, buttons: 0.55, photo: 1, product: 0.7 }
const AROUND_FACE = 3
const AROUND_TEXT = { hard: 6, tight: 2 }
const FACE = 1
const TEXT = 2

export function beatInfo(layout: Layout, beat: Beat): BeatInfo {
  const samples = samplesOf(layout, beat)
  const { category } = layout
  const faces = samples.flatMap((sample) => sample.faces.map(toBox))
  const shot = shotOf(
    category,
    faces.reduce((sum, face) => sum + areaOf(face), 0) / samples.length / CANVAS_AREA,
    textShare(samples),
    Math.max(...samples.map(({ text }) => text.length)),
    samples.some(({ people }) => people.length > 0),
  )

  const hard = markGrid()
  const tight = markGrid()
  const faceList = faces.map((face) => withRoom(face, categoryOf(category).faceGrow ?? 1))
  for (const face of faceList) paint(hard, face, FACE)
  for (const face of faces) paint(tight, grown(face, AROUND_FACE), FACE)

  const product = findProduct(samples, faceList, layout)
  const texts = samples.flatMap((sample) => textsOf(sample, product, shot))
  const soft = softGrid(samples, shot, category)
  for (const text of texts) {
    if (text.ui) {
      paint(soft, text, COST.buttons)
    } else {
      paint(hard, grown(text, AROUND_TEXT.hard), TEXT)
      paint(tight, grown(text, AROUND_TEXT.tight), FACE)
    }
  }
  if (product) paint(soft, product, product.from === 'photo' ? COST.photo : COST.product)

  const luma = lumaGrid(samples, layout)
  return {
    soft,
    hard,
    luma,
    Ss: sumsOf(soft),
    Sh: sumsOf(hard, isMarked),
    St: sumsOf(tight, isMarked),
    Sl: sumsOf(luma),
    faces: around(faceList),
    faceList,
    texts: texts.map((text) => (text.ui ? text : grown(text, AROUND_TEXT.hard))),
    product,
    shot,
    samples: samples.length,
  }
}

/** The tolerance for matching samples to beats, in seconds. */
const BESIDE = 0.01

function samplesOf({ samples }: Layout, { t0, t1 }: Beat) {
  const inside = samples.filter(({ t }) => t >= t0 - BESIDE && t < t1 - BESIDE)
  if (inside.length) return inside
  const awayFrom = ({ t }: LayoutSample) => Math.abs(t - t0)
  return [samples.reduce((best, sample) => (awayFrom(sample) < awayFrom(best) ? sample : best))]
}

function shotOf(
  category: CategoryKey,
  faceShare: number,
  shareOfText: number,
  textCount: number,
  hasPerson: boolean,
): Shot {
  if (category === 'games') return 'gameplay'
  const looksLikeScreen = shareOfText > 0.06 && textCount >= 6 && faceShare < 0.01
  if (categoryOf(category).screen || looksLikeScreen) return 'screen'
  if (faceShare > 0.06) return 'talking'
  return faceShare > 0 || hasPerson ? 'presenter' : 'product'
}

function textShare(samples: readonly LayoutSample[]) {
  const covered = markGrid()
  for (const { box } of samples.flatMap(({ text }) => text)) paint(covered, toBox(box), 1)
  return covered.reduce((sum, cell) => sum + cell, 0) / covered.length
}

/** Adds a margin to a face: more above the head than below the chin, and less for large faces. */
function withRoom(face: Box, faceGrow: number): Box {
  const share = areaOf(face) / CANVAS_AREA
  const room = faceGrow * (share > 0.12 ? 0.25 : share > 0.06 ? 0.6 : 1)
  return {
    x: face.x - 0.18 * room * face.w,
    y: face.y - 0.28 * room * face.h,
    w: face.w * (1 + 0.36 * room),
    h: face.h * (1 + 0.5 * room),
  }
}

const ON_PRODUCT = 0.6
const HEADLINE = { height: 0.035 * CH, area: 0.15 * CANVAS_AREA, count: 2 }

/** The texts in the picture, except those printed on the product. */
function textsOf({ text }: LayoutSample, product: ProductBox | null, shot: Shot): TextBox[] {
  const texts = text.map(({ box }) => toBox(box)).filter((box) => !isPrintedOn(product, box))
  if (shot !== 'screen') return texts
  const headlines = texts
    .filter((box) => box.h >= HEADLINE.height && areaOf(box) < HEADLINE.area)
    .toSorted((a, b) => b.h - a.h)
    .slice(0, HEADLINE.count)
  return texts.map((box) => (headlines.includes(box) ? box : { ...box, ui: true }))
}

function isPrintedOn(product: Box | null, text: Box) {
  const both = product && shared(product, text)
  return both ? areaOf(both) > ON_PRODUCT * areaOf(text) : false
}

/**
 * The cost of covering each cell. It grows with the time that people or the centre of attention are
 * there.
 */
function softGrid(samples: readonly LayoutSample[], shot: Shot, category: CategoryKey) {
  const soft = costGrid()
  const centre = shot === 'gameplay' ? (categoryOf(category).centre ?? 0.8) : COST.attention
  for (const { people, attention } of samples) {
    const cost = costGrid()
    for (const person of people) paint(cost, toBox(person), COST.person)
    const focus = largest(attention.map(toBox))
    if (focus) paint(cost, focus, centre)
    for (const [at, value] of cost.entries()) soft[at] = (soft[at] ?? 0) + value / samples.length
  }
  return soft
}

function lumaGrid(samples: readonly LayoutSample[], { grid: [columns] }: Layout) {
  const luma = costGrid()
  return luma.map((_, at) => {
    const x = Math.floor((at % GX) / 2)
    const y = Math.floor(Math.floor(at / GX) / 2)
    const sum = samples.reduce((total, sample) => total + (sample.luma[y * columns + x] ?? 0), 0)
    return sum / samples.length
  })
}
