import { expect, test } from 'vitest'
import type { OverlayLayer } from '../../overlays/entry/layer.ts'
import { movedClip, removedClip, splitAt, trimmedClip } from './clip-edits.ts'
import { cutEnds, startPull } from './cut-ends.ts'
import { type EditorDocument, readDocument } from './editor-document.ts'
import { playheadAfter } from './playhead-after.ts'
import { shifted } from './shift.ts'
import { splitLayerAt, splitRefusal, trimmedAt } from './split-trim.ts'

const layer = (id: string, start: number, end: number, tr?: number): OverlayLayer => ({
  id,
  item: 'frost',
  k1: '#ffffff',
  k2: '#000000',
  start,
  end,
  ...(tr !== undefined && { tr }),
})

/** A film of ten seconds, with parts of two, three and five seconds. */
const film: EditorDocument = {
  clips: [
    { id: 'a', in: 0, out: 2 },
    { id: 'b', in: 2, out: 5 },
    { id: 'c', in: 5, out: 10 },
  ],
  layers: [
    layer('early', 0, 2),
    layer('inside', 2.5, 4),
    layer('across', 3, 7),
    layer('late', 6, 8),
  ],
  caps: null,
  crop: null,
}

const times = ({ layers }: EditorDocument) => layers.map(({ id, start, end }) => [id, start, end])
const cuts = ({ clips }: EditorDocument) => clips.map((clip) => [clip.id, clip.in, clip.out])

test('overlays on a removed part go with it, and later ones move up', () => {
  expect(times(removedClip(film, 'b'))).toEqual([
    ['early', 0, 2],
    ['across', 2, 4],
    ['late', 3, 5],
  ])
  const whole = removedClip(removedClip(film, 'b'), 'a')
  expect(removedClip(whole, 'c')).toBe(whole)
  expect(removedClip(film, 'x')).toBe(film)
})

test('trimming a part changes the length, and later overlays stay on their pictures', () => {
  const shorter = trimmedClip(film, 'b', 'out', 3.5, 10)
  expect(cuts(shorter)[1]).toEqual(['b', 2, 3.5])
  expect(times(shorter)).toEqual([
    ['early', 0, 2],
    ['inside', 2.5, 3.5],
    ['across', 3, 5.5],
    ['late', 4.5, 6.5],
  ])
  expect(trimmedClip(shorter, 'b', 'out', 5, 10).layers.at(-1)).toMatchObject({ start: 6, end: 8 })
  // An overlay that ends where time is inserted keeps its end.
  expect(times(trimmedClip(film, 'b', 'in', 1, 10)).slice(0, 2)).toEqual([
    ['early', 0, 2],
    ['inside', 3.5, 5],
  ])
  expect(cuts(trimmedClip(film, 'c', 'in', 99, 10))[2]).toEqual(['c', 9.8, 10])
  expect(trimmedClip(film, 'c', 'out', 12, 10)).toBe(film)
  expect(trimmedClip(film, 'c', 'out', Number.NaN, 10)).toBe(film)
})

test.each([
  [3, 'start', 3],
  [4, 'start', 3],
  [4.995, 'start', 3],
  [6, 'end', 4],
  [3, 'end', 3],
] as const)('after 2 s are cut at 3 s, %d s as a %s becomes %d s', (seconds, edge, to) => {
  expect(shifted(seconds, 3, 2, edge)).toBe(to)
})

test('a split does not change the film, and never leaves a part that is too short', () => {
  const split = splitAt(film, 3)
  expect(cuts(split).slice(1, 3)).toEqual([
    ['b', 2, 3],
    ['c3', 3, 5],
  ])
  expect(split.layers).toBe(film.layers)
  expect(splitAt(film, 2.1)).toBe(film)
})

test('reordering parts does not move the overlays', () => {
  const moved = movedClip(film, 'a', 7.6)
  expect(moved.clips.map(({ id }) => id)).toEqual(['b', 'c', 'a'])
  expect(moved.layers).toBe(film.layers)
  expect(movedClip(film, 'b', 1)).toBe(film)
})

test('an overlay is split at the playhead, unless it is elsewhere or the video is full', () => {
  const split = splitLayerAt(film, 'across', 4, 'new')
  expect(times(split).slice(2, 4)).toEqual([
    ['across', 3, 4],
    ['new', 4, 7],
  ])
  expect(splitLayerAt(film, 'across', 4, 'late')).toBe(film)

  const full = { ...film, layers: Array.from({ length: 20 }, (_, at) => layer(`l${at}`, 0, 5)) }
  const target = { kind: 'layer', id: 'l1' } as const
  expect(splitRefusal(full, target, 2)).toBe('full')
  expect(splitRefusal(full, target, 5)).toBe('playhead')
  expect(trimmedAt(full, target, 'end', 2).layers[1]).toMatchObject({ start: 0, end: 2 })
})

test('dragging the start of a part shifts the film, and the cut-off ends are measured', () => {
  const draft = trimmedClip(film, 'b', 'in', 3, 10)
  expect(startPull(film, draft)).toEqual({ index: 1, from: 2, by: 1 })
  expect(startPull(film, trimmedClip(draft, 'c', 'out', 9, 10))).toBeNull()
  expect(cutEnds([{ id: 'a', in: 2, out: 9.96 }], 10)).toEqual({ lead: 2, tail: 0 })
})

test('layers without tracks are stacked in the order of the list', () => {
  const read = readDocument([layer('a', 0, 5), layer('b', 4, 8), layer('c', 6, 9)], null, 10)
  expect(read.layers.map(({ id, tr }) => [id, tr])).toEqual([
    ['a', 0],
    ['b', 1],
    ['c', 2],
  ])
  const tracked = readDocument([layer('a', 0, 5, 3), layer('b', 0, 5)], null, 10)
  expect(tracked.layers.map(({ id }) => id)).toEqual(['b', 'a'])
})

test('the playhead stays on its picture when the parts change', () => {
  const without = (id: string) => removedClip(film, id).clips
  const after = (clips: EditorDocument['clips'], seconds: number) =>
    playheadAfter(film.clips, clips, seconds)
  // The playhead is in a later part, in the removed part, before it, and at the end of the film.
  expect([7, 3, 1, 10].map((seconds) => after(without('b'), seconds))).toEqual([4, 2, null, 7])
  // The time stays the same, but the film shows another picture there.
  expect(after(without('a'), 0)).toBe(0)
  expect(after(splitAt(film, 7).clips, 7)).toBeNull()
  expect(playheadAfter(without('b'), film.clips, 4)).toBe(7)
})
