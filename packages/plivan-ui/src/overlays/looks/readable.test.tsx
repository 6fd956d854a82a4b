import { beforeAll, expect, test } from 'vitest'
import { CW, MIN_TEXT } from '../entry/canvas.ts'
import { loadFonts } from '../entry/fonts.ts'
import { KIT_CSS } from '../entry/kit-css.ts'
import { DESIGN_WORD_KEYS } from '../entry/layer.ts'
import { paintLayers } from '../entry/painting.ts'
import { items } from './draw/items.ts'

const TEXTS = {
  'a short offer': '25% off',
  '80 letters without a blank': 'Wohlfühlmanufakturschnäppchen'.repeat(3).slice(0, 80),
  'a long sentence':
    'Free shipping on every single candle in the whole shop until Sunday night, again',
  'words from right to left': 'חצי מחיר היום',
  emoji: '🕯️ 🕯️ 👩‍👩‍👧',
}

beforeAll(async () => {
  const sheet = new CSSStyleSheet()
  sheet.replaceSync(KIT_CSS)
  document.adoptedStyleSheets = [sheet]
  await loadFonts()
})

const pieces = items.filter(({ kind }) => kind === 'piece').map(({ id }) => id)

/** Draws a look that says the same everywhere. */
function drawn(item: string, text: string) {
  const canvas = document.createElement('div')
  canvas.className = 'cv measure'
  document.body.replaceChildren(canvas)
  const words = Object.fromEntries(DESIGN_WORD_KEYS.map((key) => [key, text]))
  const layer = { id: 'l', item, words, k1: '#fff', k2: '#000', start: 0, end: 9 }
  paintLayers(canvas, [{ ...layer, x: 0, y: 0, nw: 10, nh: 10, s: 1, minFont: 20 }], 9)
  return canvas.querySelector<HTMLElement>('.pl')
}

test.each(Object.entries(TEXTS))('every look shows %s in letters one can read', (_, text) => {
  const unreadable = pieces.filter((item) => {
    const piece = drawn(item, text)
    return !piece || piece.offsetWidth > CW || smallestIn(piece) < MIN_TEXT
  })
  expect(unreadable).toEqual([])
})

test('single letters stand in reading order, also beside words from right to left', () => {
  const orders = ['ransom', 'puffy', 'blurin.blk', 'vlog.tt', 'bigword', 'sparkle.ln'].map(
    (item) => {
      const parts = Array.from(drawn(item, 'עד 25%')?.querySelectorAll('*') ?? [])
      const leftOf = (text: string) =>
        parts.find((part) => part.textContent === text)?.getBoundingClientRect().left ?? Number.NaN
      return ['עד', '2', '5', '%'].toSorted((a, b) => leftOf(a) - leftOf(b)).join(' ')
    },
  )
  expect(new Set(orders)).toEqual(new Set(['2 5 % עד']))
})

const smallestIn = (piece: Element) =>
  Math.min(
    ...Array.from(piece.querySelectorAll('*'))
      .filter((element) => Array.from(element.childNodes).some(isText))
      .map((element) => Number.parseFloat(getComputedStyle(element).fontSize)),
  )

const isText = (node: Node) => node.nodeType === Node.TEXT_NODE && Boolean(node.textContent?.trim())
