import type { Box } from '../entry/canvas.ts'
import { around, bottomOf, toBox } from './boxes.ts'
import { categoryOf } from './categories.ts'
import { colourPatch } from './colour-patch.ts'
import type { Layout, LayoutSample } from './layout.ts'
import type { ProductBox } from './plan-record.ts'

/** Matches that differ this much from the product's photo are ignored. */
const UNLIKE = 0.9
/** The minimum height of a person's clothes below the chin, in canvas pixels. */
const CLOTHES = 20

/** Finds the product in one beat, so that texts can avoid it or point to it. */
export function findProduct(
  samples: readonly LayoutSample[],
  faces: readonly Box[],
  layout: Layout,
): ProductBox | null {
  const { product } = categoryOf(layout.category)
  if (product === 'none') return null
  const person = around(samples.flatMap(({ people }) => people.map(toBox)))
  if (product === 'person' && person) return clothesOf(person, around(faces))

  const matches = samples
    .flatMap((sample) => sample.product ?? [])
    .filter(({ d }) => d < UNLIKE)
    .toSorted((a, b) => a.d - b.d)
  if (matches.length < Math.max(1, samples.length / 2)) {
    return { ...colourPatch(samples, faces, layout), from: 'colour' }
  }
  const closest = matches.slice(0, Math.ceil(matches.length / 2)).map(({ box }) => toBox(box))
  const middle = (side: keyof Box) => medianOf(closest.map((box) => box[side]))
  return { x: middle('x'), y: middle('y'), w: middle('w'), h: middle('h'), from: 'photo' }
}

function clothesOf(person: Box, face: Box | null): ProductBox {
  const bottom = bottomOf(person)
  const top = face ? Math.min(bottom - CLOTHES, bottomOf(face)) : person.y
  return { x: person.x, y: top, w: person.w, h: bottom - top, from: 'person' }
}

const medianOf = (values: number[]) =>
  values.toSorted((a, b) => a - b)[Math.floor(values.length / 2)] ?? 0
