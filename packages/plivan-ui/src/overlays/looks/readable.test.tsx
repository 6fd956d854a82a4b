import type { LibraryTextCaptions } from '@plivan/contract/records/library-text.ts'
import { beforeAll, expect, test } from 'vitest'
import { CW, MIN_TEXT } from '../entry/canvas.ts'
import { CAPTION_STYLES } from '../entry/design-limits.ts'
import { loadFonts } from '../entry/fonts.ts'
import { KIT_CSS } from '../entry/kit-css.ts'
import { DESIGN_WORD_KEYS } from '../entry/layer.ts'
import { paintDocument, paintLayers } from '../entry/painting.ts'
import { items } from './draw/items.ts'
import { charactersOf } from './letters.ts'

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

type CaptionStyle = LibraryTextCaptions['style']

/** The styles that show a whole line at a time. */
const CAPTIONS = CAPTION_STYLES.filter((style) => style !== 'one')
const isCaption = (look: string): look is CaptionStyle => CAPTIONS.some((style) => style === look)

/** Draws a look with the same text in all its words. */
function drawn(item: string, text: string, code = text) {
  const canvas = document.createElement('div')
  canvas.className = 'cv measure'
  document.body.replaceChildren(canvas)
  const words = { ...Object.fromEntries(DESIGN_WORD_KEYS.map((key) => [key, text])), code }
  const layer = { id: 'l', item, words, k1: '#fff', k2: '#000', start: 0, end: 9 }
  paintLayers(canvas, [{ ...layer, x: 0, y: 0, nw: 10, nh: 10, s: 1, minFont: 20 }], 9)
  return canvas.querySelector<HTMLElement>('.pl')
}

test.each(Object.entries(TEXTS))('every look shows %s in readable letters', (_, text) => {
  const unreadable = pieces.filter((item) => {
    const piece = drawn(item, text)
    // A look is enlarged until its letters are readable. It must still fit into the video.
    const scale = piece ? Math.max(1, MIN_TEXT / smallestIn(piece)) : Infinity
    return !piece || scale * piece.offsetWidth > CW
  })
  expect(unreadable).toEqual([])
})

const LONG_CODE = 'SUMMERCLEARANCE202625'

test.each(['everything', '1.299,00\u00a0€', 'Donaudampfschifffahrt', LONG_CODE])(
  '%s stays on one line in every look',
  (word) => {
    const text = '50% off everything, from 1.299,00 €, Donaudampfschifffahrt'
    const torn = [...pieces, ...CAPTIONS].filter((look) => {
      const letters = lettersIn(
        isCaption(look) ? captioned(look, text) : drawn(look, text, LONG_CODE),
      )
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
])('the single letters of "%s" are in reading order', (text, wanted) => {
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
  'רק Speckle Mug היום',
  'קנו עכשיו Speckle Mug!',
  'Only חצי מחיר! today',
  'Speckle Mug (חצי מחיר) today',
  '50% הנחה על הכל!',
  'מחיר ₪39.90 היום',
  'רק 149,50 kr היום',
  'פתוח 9:00–17:00, 10.5.2026',
  'התקשרו +972 3-123 4567 עכשיו',
  'מתנה 🎁 Speckle Mug 👩‍👩‍👧 לך',
  'خصم 25% على Speckle Mug!',
  'وفر ٢٥٪ اليوم',
])('"%s" reads in every look as in plain text', (text) => {
  const shown = [
    ...pieces.map((item) => [item, drawn(item, text, 'MUG25')] as const),
    ...CAPTIONS.map((style) => [style, captioned(style, text)] as const),
  ].flatMap(([look, piece]) =>
    // This look removes the spaces from a name.
    look === 'poll.men' ? [] : found(text, piece).map((rows) => ({ look, rows })),
  )
  expect(shown.length).toBeGreaterThan(pieces.length / 2)
  const turned = shown.filter(({ rows }) => inOrder(rows) !== plainOrder(text, rows))
  expect(turned.map(({ look, rows }) => [look, inOrder(rows)])).toEqual([])
})

function captioned(style: CaptionStyle, text: string) {
  const canvas = document.createElement('div')
  canvas.className = 'cv'
  document.body.replaceChildren(canvas)
  const lines = [{ id: 'line', start: 0, end: 9, text }]
  const caps = { style, k1: '#ffffff', k2: '#000000', fs: 30, y: 100, lines }
  paintDocument(canvas, { layers: [], caps }, 9)
  return canvas
}

const isInk = ({ letter }: Letter) => /[^\s\u2066-\u2069]/.test(letter)

/**
 * Finds each occurrence of the text in a look, split into lines. Returns none if the look leaves
 * out characters.
 */
function found(text: string, piece: HTMLElement | null) {
  const letters = lettersIn(piece).filter(isInk)
  const said = letters.map(({ letter }) => letter.toLowerCase())
  const wanted = charactersOf(text.replaceAll(/\s/g, '').toLowerCase())
  return [...said.keys()]
    .filter((at) => wanted.every((letter, n) => said[at + n] === letter))
    .map((at) => linesOf(letters.slice(at, at + wanted.length)))
}

function linesOf(letters: Letter[]) {
  const lines: Letter[][] = []
  for (const letter of letters) {
    const last = lines.at(-1)?.at(-1)
    const height = Math.min(letter.height, last?.height ?? 0)
    if (last && Math.abs(last.middle - letter.middle) < height / 2) lines.at(-1)?.push(letter)
    else lines.push([letter])
  }
  return lines
}

/** The letters of each line from left to right. */
const inOrder = (lines: Letter[][]) =>
  lines
    .map((line) => line.toSorted((a, b) => a.left - b.left).map(({ letter }) => letter))
    .map((line) => line.join('').toLowerCase())
    .join(' / ')

/** The order of the letters in a plain element with the same line breaks. */
function plainOrder(text: string, lines: Letter[][]) {
  const plain = document.createElement('div')
  plain.dir = 'auto'
  plain.style.cssText = 'position: absolute; width: 0; white-space: normal'
  const left = charactersOf(text)
  for (const { length } of lines) {
    const line = document.createElement('span')
    line.style.whiteSpace = 'nowrap'
    for (let more = length; more > 0;) {
      const letter = left.shift() ?? ''
      line.append(letter)
      if (letter.trim()) more -= 1
    }
    line.normalize()
    plain.append(line, document.createElement('wbr'))
  }
  document.body.replaceChildren(plain)
  return inOrder(linesOf(lettersIn(plain).filter(isInk)))
}

const smallestIn = (piece: Element) =>
  Math.min(
    ...Array.from(piece.querySelectorAll('*'))
      .filter((element) => Array.from(element.childNodes).some(isText))
      .map((element) => Number.parseFloat(getComputedStyle(element).fontSize)),
  )

interface Letter {
  letter: string
  left: number
  middle: number
  height: number
}

/** The position of each letter in a drawing. */
function lettersIn(piece: HTMLElement | null) {
  for (const tilted of piece?.querySelectorAll<HTMLElement>('*') ?? []) tilted.style.rotate = 'none'
  // Letters that are drawn several times on top of each other count once.
  for (const copy of piece?.querySelectorAll('.lt b + b') ?? []) copy.remove()
  const letters: Letter[] = []
  const texts = document.createTreeWalker(piece ?? document.body, NodeFilter.SHOW_TEXT)
  while (texts.nextNode()) {
    const { currentNode: text } = texts
    if (text.parentElement instanceof SVGElement) continue
    const range = document.createRange()
    range.setStart(text, 0)
    for (const letter of charactersOf(text.textContent ?? '')) {
      range.setEnd(text, range.startOffset + letter.length)
      const { left, top, height } = range.getBoundingClientRect()
      letters.push({ letter, left, middle: top + height / 2, height })
      range.collapse()
    }
  }
  return letters
}

const isText = (node: Node) => node.nodeType === Node.TEXT_NODE && Boolean(node.textContent?.trim())
