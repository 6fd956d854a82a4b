import { expect, test } from 'vitest'
import { CATALOGUE } from '../../overlays/entry/catalogue.ts'
import { drawingOf } from '../../overlays/entry/drawing.ts'
import { readDocument } from '../document/editor-document.ts'
import { newLayer } from '../layers/new-layer.ts'
import { saveCheck } from './save-check.ts'
import { textVersionName } from './text-version-name.ts'

const film = readDocument([], null, 10)
const whole = { r: 'free' as const, x: 0, y: 0, w: 360, h: 640 }

test('only what changes the video is saved', () => {
  expect(saveCheck({ ...film, crop: whole }, 10, null)).toMatchObject({
    ok: false,
    problem: expect.stringContaining('nothing to save'),
  })
  const line = { id: 'line', start: 0, end: 5, text: ' ' }
  const caps = { style: 'clean' as const, k1: '#fff', k2: '#fff', fs: 30, y: 0, lines: [line] }
  expect(saveCheck({ ...film, caps }, 10, null).ok).toBe(false)
  const cut = { ...film, clips: [{ id: 'c0', in: 0, out: 7 }], crop: whole }
  expect(saveCheck(cut, 10, null)).toMatchObject({
    ok: true,
    layers: [],
    duration: 7,
    edits: { crop: null, caps: null },
  })
})

test('a picture can be saved after its crop was changed, but not with its original crop', () => {
  const square = { r: 'free' as const, x: 0, y: 140, w: 360, h: 360 }
  const picture = { ...film, crop: square }
  expect(saveCheck(picture, 10, square).ok).toBe(false)
  const cropped = { ...film, crop: { ...square, w: 200 } }
  expect(saveCheck(cropped, 10, square)).toMatchObject({ ok: true, edits: { crop: { w: 200 } } })
})

test.each(CATALOGUE)('$name is not saved with its placeholder words', (entry) => {
  const layer = newLayer({
    entry,
    words: {},
    size: { nw: 200, nh: 100, minFont: 20 },
    duration: 10,
    others: [],
    area: whole,
    ground: () => 0,
  })
  const { ok } = saveCheck({ ...film, layers: [layer] }, 10, null)
  // Some looks draw each letter as a separate element, or several times.
  const text = drawingOf(layer, 10)?.replaceAll(/<[^>]*>|\s/g, '')
  expect(text).toBeDefined()
  expect(ok).toBe(!/y+o+u+r+/i.test(text ?? ''))
})

test.each([
  ['Mug', [], 'Mug, with text'],
  ['Mug', ['Mug, with text', 'Mug, with text 2'], 'Mug, with text 3'],
  ['A very long name', ['A ver, with text'], 'A v, with text 2'],
])('a text version of %s gets a free name (taken: %o)', (name, taken, expected) => {
  expect(textVersionName(name, taken, name === 'Mug' ? 120 : 16)).toBe(expected)
})
