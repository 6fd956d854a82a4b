import { expect, test } from 'vitest'
import { readDocument } from '../document/editor-document.ts'
import { isChanged } from './editor-state.ts'
import { createEditorStore } from './editor-store.ts'
import { historyKey } from './history-key.ts'
import { layerCommands } from './layer-commands.ts'
import { listedProduct, savedWordsOf, sellerWords, wordsBeside } from './seller-words.ts'
import { forgetEdits, keepEdits, unsavedEdits } from './unsaved-edits.ts'

const film = readDocument([], null, 100)
const crop = (x: number) => ({ r: 'free' as const, x, y: 0, w: 100, h: 100 })

function opened() {
  const editor = createEditorStore(film)
  const cropTo = (x: number, merge?: string) =>
    editor.change({ change: (doc) => ({ ...doc, crop: crop(x) }), merge, counts: 'crop' })
  return { editor, cropTo }
}

test('eighty steps can be undone, and redone until something else is changed', () => {
  const { editor, cropTo } = opened()
  for (let x = 1; x <= 81; x += 1) cropTo(x)
  for (let step = 0; step < 90; step += 1) editor.undo()
  expect(editor.now().doc.crop).toEqual(crop(1))
  editor.redo()
  expect(editor.now().doc.crop).toEqual(crop(2))
  cropTo(200)
  editor.redo()
  expect(editor.now().doc.crop).toEqual(crop(200))
})

test('all changes of one gesture are undone together', () => {
  const { editor, cropTo } = opened()
  for (const x of [1, 2, 3]) cropTo(x, 'drag')
  expect(editor.now()).toMatchObject({ past: { length: 1 }, tally: { crop: 1 } })
  editor.seal()
  cropTo(4, 'drag')
  editor.undo()
  expect(editor.now().doc.crop).toEqual(crop(3))
})

test('there are no unsaved changes once everything is as before, even if undone by hand', () => {
  const { editor, cropTo } = opened()
  expect(cropTo(1)).toBe(true)
  expect(cropTo(1)).toBe(false)
  expect(isChanged(editor.now())).toBe(true)
  editor.change({ change: (doc) => ({ ...doc, crop: null }) })
  expect(isChanged(editor.now())).toBe(false)
})

test('unsaved edits of a video are kept while a text version of it is edited', () => {
  const { editor, cropTo } = opened()
  const video = { id: 'video', assetId: 'video', version: 1 }
  const text = { ...video, id: 'text' }
  cropTo(1)
  keepEdits(video, editor.now())
  const withText = { ...film, crop: crop(5) }
  editor.open(withText)
  cropTo(6)
  keepEdits(text, editor.now())
  expect(unsavedEdits(text, withText)?.crop).toEqual(crop(6))
  forgetEdits(text.id)
  expect(unsavedEdits(text, withText)).toBeNull()
  expect(unsavedEdits(video, film)?.crop).toEqual(crop(1))
})

test('texts and captions are carried over to a shorter version of the video', () => {
  const { editor } = opened()
  const look = { item: 'frost', k1: '#ffffff', k2: '#000000' }
  const layers = [
    { ...look, id: 'whole', start: 0, end: 100 },
    { ...look, id: 'closing', start: 80, end: 100 },
  ]
  const line = { id: 'line', start: 50, end: 60, text: 'It forgives' }
  const caps = { style: 'clean' as const, k1: '#fff', k2: '#fff', fs: 30, y: 0, lines: [line] }
  editor.change({ change: (doc) => ({ ...doc, layers, caps }) })
  const video = { id: 'video', assetId: 'video', version: 1 }
  keepEdits(video, editor.now())
  const shorter = readDocument([], null, 10)
  expect(unsavedEdits({ ...video, version: 2 }, shorter)).toEqual({
    ...shorter,
    layers: [
      { ...layers[0], end: 10 },
      { ...layers[1], start: 8, end: 10 },
    ],
    caps: { ...caps, lines: [{ ...line, start: 5, end: 6 }] },
  })
})

test('an unsaved cut is kept for its own version while another version is edited', () => {
  const { editor } = opened()
  editor.change({ change: (doc) => ({ ...doc, clips: [{ id: 'c0', in: 20, out: 100 }] }) })
  const video = { id: 'video', assetId: 'video', version: 1 }
  keepEdits(video, editor.now())
  const other = { ...video, version: 2 }
  expect(unsavedEdits(other, readDocument([], null, 10))).toBeNull()
  forgetEdits(other.id)
  expect(unsavedEdits(video, film)).toEqual(editor.now().doc)
})

test('a cut and the text on another version both survive switching between the versions', () => {
  const { editor } = opened()
  const layer = { id: 'a', item: 'frost', k1: '#ffffff', k2: '#000000', start: 0, end: 10 }
  const video = { id: 'video', assetId: 'video', version: 1 }
  const other = { ...video, version: 2 }
  const shorter = readDocument([], null, 10)
  const begin = (on: typeof film, edited: typeof video, change: Partial<typeof film>) => {
    editor.open(on)
    editor.change({ change: (doc) => ({ ...doc, ...change }) })
    keepEdits(edited, editor.now())
    return editor.now().doc
  }
  const cut = begin(film, video, { clips: [{ id: 'c0', in: 20, out: 100 }], layers: [layer] })
  expect(unsavedEdits(other, shorter)?.layers).toHaveLength(1)
  const worded = begin(shorter, other, { layers: [layer, { ...layer, id: 'b' }] })
  expect(unsavedEdits(video, film)).toEqual(cut)
  expect(unsavedEdits(other, shorter)).toEqual(worded)
})

test('a selection ends when the selected item is gone', () => {
  const { editor } = opened()
  const caps = { style: 'clean' as const, k1: '#fff', k2: '#fff', fs: 30, y: 0, lines: [] }
  editor.change({ change: (doc) => ({ ...doc, caps }), select: { kind: 'caps' } })
  expect(editor.now().selected).toEqual({ kind: 'caps' })
  editor.undo()
  expect(editor.now().selected).toBeNull()
  editor.select({ kind: 'layer', id: 'gone' })
  expect(editor.now().selected).toBeNull()
})

const NONE = { ctrlKey: false, metaKey: false, shiftKey: false, altKey: false }

test.each([
  ['z', 'KeyZ', { ctrlKey: true }, 'undo'],
  ['Z', 'KeyZ', { ctrlKey: true, shiftKey: true }, 'redo'],
  ['y', 'KeyY', { ctrlKey: true }, 'redo'],
  ['y', 'KeyY', { metaKey: true }, null],
  ['z', 'KeyZ', { ctrlKey: true, altKey: true }, null],
  ['я', 'KeyZ', { ctrlKey: true }, 'undo'],
  // On a German keyboard, Z is where an English one has Y.
  ['z', 'KeyY', { metaKey: true }, 'undo'],
])('%s on %s with %o means %s', (key, code, held, step) => {
  expect(historyKey({ ...NONE, ...held, key, code })).toBe(step)
})

test('new texts begin with the words of the shop, the price of the product and earlier designs', () => {
  const products = [
    { slug: 'mug', name: 'Speckle mug', price: 2200, currency: 'USD' },
    { slug: 'other', name: 'MUG', price: null, currency: null },
  ]
  const priced = listedProduct(products, ' Speckle Mug ')
  const saved = savedWordsOf({ words: { shop: 'Ours', price: '$1', hook: 'a'.repeat(81), x: 'y' } })
  expect(saved).toEqual({ shop: 'Ours', price: '$1' })
  const brand = { name: 'Fern', website: 'https://www.fern.example/shop' }
  expect(sellerWords(brand, priced, saved)).toMatchObject({
    shop: 'Ours',
    site: 'fern.example',
    line: 'Speckle mug',
    price: '$22',
  })
  // The name and prices typed for another product do not apply to this one.
  const other = sellerWords(brand, null, { line: 'Desk lamp', price: '$76', was: '$1,499' })
  expect([other.line, other.price, other.was]).toEqual([undefined, undefined, undefined])
  expect(sellerWords(brand, priced, { shop: ' ' })).toMatchObject({ shop: 'Fern' })
  const unpriced = sellerWords(brand, listedProduct(products, 'other'), {})
  expect([unpriced.line, unpriced.price]).toEqual(['MUG', undefined])
})

test('a new text repeats the name and prices that the other texts of the video show', () => {
  const look = { id: 'a', k1: '#ffffff', k2: '#000000', start: 0, end: 10 }
  const words = { offer: '25% off', price: '$22' }
  const layers = [
    { ...look, item: 'holo', words: { ...words, price: '$18', was: '$22' } },
    // This look shows no price, so its own does not count.
    { ...look, item: 'bigword', words: { ...words, line: 'Speckle mug' } },
    { ...look, item: 'frost', words: { ...words, line: 'Your product', price: ' ' } },
  ]
  expect(wordsBeside(layers, words)).toEqual({
    offer: '25% off',
    line: 'Speckle mug',
    price: '$18',
    was: '$22',
  })
})

test('a typed time is checked without rounding, and can reach the exact end of the film', () => {
  const { editor } = opened()
  const layer = { id: 'a', item: 'frost', k1: '#fff', k2: '#000', start: 2.04, end: 9.96 }
  editor.change({
    change: (doc) => ({ ...doc, layers: [layer] }),
    select: { kind: 'layer', id: 'a' },
  })
  const { time } = layerCommands({
    editor,
    player: null,
    duration: 9.96,
    measure: () => null,
    ground: () => null,
  })
  const times = () => editor.now().doc.layers.map(({ start, end }) => [start, end])
  expect(time('end', 2.3, false)).toBe(false)
  expect(time('end', 2.34, false)).toBe(true)
  expect(times()).toEqual([[2.04, 2.34]])
  expect(time('end', 9.96, false)).toBe(true)
  expect(times()).toEqual([[2.04, 9.96]])
})

test('a text is fully visible when its movement is changed', () => {
  const { editor } = opened()
  const layer = { id: 'a', item: 'frost', k1: '#fff', k2: '#000', start: 0, end: 5 }
  editor.change({
    change: (doc) => ({ ...doc, layers: [layer] }),
    select: { kind: 'layer', id: 'a' },
  })
  const nothing = () => {}
  const unused = { subscribe: () => nothing, play: nothing, toggle: nothing, jump: nothing }
  let shown = 0
  const seek = (seconds: number) => (shown = seconds)
  const player = { ...unused, time: 0, seek, destroy: nothing }
  layerCommands({ editor, player, duration: 5, measure: () => null, ground: () => null }).look()
  expect(shown).toBe(1.2)
})
