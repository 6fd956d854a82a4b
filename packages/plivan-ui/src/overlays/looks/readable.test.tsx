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
function drawn(item: string, text: string, code = text) {
  const canvas = document.createElement('div')
  canvas.className = 'cv measure'
  document.body.replaceChildren(canvas)
  const words = { ...Object.fromEntries(DESIGN_WORD_KEYS.map((key) => [key, text])), code }
  const layer = { id: 'l', item, words, k1: '#fff', k2: '#000', start: 0, end: 9 }
  paintLayers(canvas, [{ ...layer, x: 0, y: 0, nw: 10, nh: 10, s: 1, minFont: 20 }], 9)
  return canvas.querySelector<HTMLElement>('.pl')
}

test.each(Object.entries(TEXTS))('every look shows %s in letters one can read', (_, text) => {
  const unreadable = pieces.filter((item) => {
    const piece = drawn(item, text)
    // A look is enlarged until its letters can be read, and must not leave the film then.
    const scale = piece ? Math.max(1, MIN_TEXT / smallestIn(piece)) : Infinity
    return !piece || scale * piece.offsetWidth > CW
  })
  expect(unreadable).toEqual([])
})

const LONG_CODE = 'SUMMERCLEARANCE202625'

test.each(['everything', '1.299,00\u00a0€', 'Donaudampfschifffahrt', LONG_CODE])(
  '%s stands on one line in every look',
  (word) => {
    const text = '50% off everything, from 1.299,00 €, Donaudampfschifffahrt'
    const torn = pieces.filter((item) => {
      const letters = lettersIn(drawn(item, text, LONG_CODE))
      const shown = letters.map(({ letter }) => letter).join('')
      return [...shown.toLowerCase().matchAll(new RegExp(word.toLowerCase(), 'g'))].some(
        ({ index }) => {
          const tops = letters.slice(index, index + word.length).map(({ middle }) => middle)
          return Math.max(...tops) - Math.min(...tops) > (letters[index]?.height ?? 0) / 2
        },
      )
    })
    expect(torn).toEqual([])
  },
)

test.each([
  ['עד 25%', '2 5 % עד'],
  ['מחיר 5 ₪', '₪ 5 מחיר'],
])('the single letters of "%s" stand in reading order', (text, wanted) => {
  const orders = ['ransom', 'puffy', 'blurin.blk', 'vlog.tt', 'bigword', 'sparkle.ln'].map(
    (item) => {
      const parts = Array.from(drawn(item, text)?.querySelectorAll('*') ?? [])
      const leftOf = (sign: string) =>
        parts.find((part) => part.textContent === sign)?.getBoundingClientRect().left ?? Number.NaN
      return wanted
        .split(' ')
        .toSorted((a, b) => leftOf(a) - leftOf(b))
        .join(' ')
    },
  )
  expect(new Set(orders)).toEqual(new Set([wanted]))
})

test.each([
  ['רק Speckle Mug היום', 'Speckle', 'Mug'],
  ['Only חצי מחיר today', 'מחיר', 'חצי'],
])('the two words of a name keep their order in "%s"', (text, left, right) => {
  const turned = pieces.filter((item) => {
    const letters = lettersIn(drawn(item, text))
    const shown = letters.map(({ letter }) => letter).join('')
    const placeOf = (word: string) =>
      letters[shown.toLowerCase().lastIndexOf(word.toLowerCase())] ?? {
        left: 0,
        middle: 0,
        height: 0,
      }
    const [one, other] = [placeOf(left), placeOf(right)]
    return Math.abs(one.middle - other.middle) < one.height / 2 && one.left > other.left
  })
  expect(turned).toEqual([])
})

const smallestIn = (piece: Element) =>
  Math.min(
    ...Array.from(piece.querySelectorAll('*'))
      .filter((element) => Array.from(element.childNodes).some(isText))
      .map((element) => Number.parseFloat(getComputedStyle(element).fontSize)),
  )

/** Where each letter of a drawing stands. Letters that lie over themselves count once. */
function lettersIn(piece: HTMLElement | null) {
  for (const tilted of piece?.querySelectorAll<HTMLElement>('*') ?? []) tilted.style.rotate = 'none'
  const letters: { letter: string; left: number; middle: number; height: number }[] = []
  const texts = document.createTreeWalker(piece ?? document.body, NodeFilter.SHOW_TEXT)
  while (texts.nextNode()) {
    const { currentNode: text } = texts
    if (text.parentElement instanceof SVGElement) continue
    for (const [at, letter] of Array.from(text.textContent ?? '').entries()) {
      const range = document.createRange()
      range.setStart(text, at)
      range.setEnd(text, at + 1)
      const { left, top, height } = range.getBoundingClientRect()
      const last = letters.at(-1)
      if (last?.letter === letter && Math.abs(last.left - left) < 1) continue
      letters.push({ letter, left, middle: top + height / 2, height })
    }
  }
  return letters
}

const isText = (node: Node) => node.nodeType === Node.TEXT_NODE && Boolean(node.textContent?.trim())
