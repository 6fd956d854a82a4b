import { expect, test } from 'vitest'
import {
  drawnSize,
  filmWords,
  pictureWords,
  repriced,
  scriptOf,
  wordsOf,
} from './drawn-creative.ts'
import { priceWords, withNewPrice } from './offer.ts'

const mug = { name: 'Blue mug', price: '$38' }
const long = 'I know how that sounds, and I said exactly the same to my sister in March.'

test.each([
  [
    'Look closer.',
    'Look closer. Closer. Blue mug, $38.',
    ['Look closer.', 'Closer.'],
    'Find it in the shop',
  ],
  [
    'Hm?',
    `Hm? ${long} Then this. Blue mug, $38. Order by Dec 13.`,
    ['Hm?', long, 'Then this.'],
    'Order by Dec 13',
  ],
  ['Mine.', 'Mine.', ['Mine.'], 'Find it in the shop'],
  ['Смотри.', 'Смотри. Blue mug, $38.', ['Смотри.'], ''],
  ...['Free shipping over $50.', 'Save $10 today.', 'Saves you $100 a year.', 'Buy 3 for $99.'].map(
    (line): [string, string, string[], string] => [
      line,
      `${line} Blue mug, $38.`,
      [line],
      'Find it in the shop',
    ],
  ),
  // An opening of two sentences is not shown again in parts.
  [
    'No cuts. Watch the clock.',
    'No cuts. Watch the clock. Done. Blue mug, $38.',
    ['No cuts. Watch the clock.', 'Done.'],
    'Find it in the shop',
  ],
])(
  'the script that opens with “%s” is split into the words on the film',
  (line, script, lines, call) => {
    expect(wordsOf({ line, script }, mug)).toEqual({ ...mug, lines, call })
  },
)

test('a full stop in the name of a product does not end its sentence', () => {
  const print = { name: 'Mt. Fuji print', price: '$25' }
  const script = 'Look closer. Closer. Mt. Fuji print, $25.'
  const words = { lines: ['Look closer.', 'Closer.'], call: 'Find it in the shop' }
  expect(wordsOf({ line: 'Look closer.', script }, print)).toEqual({ ...print, ...words })
})

test('a price in the last line keeps its format beside new words, and follows a new price', () => {
  const take = { name: 'Hm', line: 'Hm?', script: 'Hm? Then this. Blue mug, 38,00 $' }
  const wishes = { ending: 'Free shipping' }
  expect(filmWords(take, mug, wishes)).toMatchObject({ price: '38,00 $', call: 'Free shipping' })
  expect(filmWords(repriced(take, '$38', '$30'), mug, wishes).price).toBe('$30')
  expect(filmWords(take, mug, { price: '' }).price).toBe('')
})

test.each([
  ['99 kr', '89 kr', 'Was 199 kr, now 99 kr', 'Was 199 kr, now 89 kr'],
  [
    '99 kr',
    '89 kr',
    'Free shipping over 99 kr. Blue mug, 99 kr.',
    'Free shipping over 99 kr. Blue mug, 89 kr.',
  ],
  ['9,90 €', '8,90 €', '49,90 € or 9,90 €', '49,90 € or 8,90 €'],
  ['$99', '$9', 'Blue mug, $99.', 'Blue mug, $9.'],
  ['$28', '$30', 'Blue mug, $28.50.', 'Blue mug, $28.50.'],
  ['from $25', 'from $20', 'Blue mug, from $25.', 'Blue mug, from $20.'],
  ['$22', '$18', '$22 → $18', '$22 → $18'],
  ['$22', '$20', 'Was $22, now $18', 'Was $22, now $18'],
  ['$28', '', 'Only $28 today. Blue mug, $28.', 'Only $28 today. Blue mug.'],
])('the new price after %s is %s: “%s” becomes “%s”', (before, price, text, told) => {
  expect(withNewPrice(text, before, price)).toBe(told)
})

test('an old price is put beside an unchanged one only once', () => {
  const price = priceWords({ oldPrice: '$45' }, '$38')
  const take = { name: 'Hm', line: 'Hm?', script: 'Hm? Blue mug, $38.', wishes: { lines: [price] } }
  expect(repriced(take, '$38', price)).toMatchObject({
    script: `Hm? Blue mug, ${price}.`,
    wishes: { lines: [price] },
  })
})

test.each([
  ['Hm? Then this. Order by Dec 13.', { ending: 'Made for you' }, 'Hm? Then this. Made for you.'],
  ['Hm? Then this. Order by Dec 13.', { ending: '' }, 'Hm? Then this.'],
  ['Hm? Blue mug, $38.', { ending: 'Made for you' }, 'Hm? Blue mug, $38. Made for you.'],
  ['Hm? Blue mug, $38.', { lines: ['Hot'], ending: 'Still hot' }, 'Hot\nStill hot'],
])('the script “%s” with the wishes %j matches the words on the film', (script, wishes, told) => {
  expect(scriptOf({ name: 'Hm', line: 'Hm?', script, wishes }, mug)).toBe(told)
})

test.each([
  [null, [], ['Blue mug']],
  [null, ['$38'], ['Blue mug', '$38']],
  [null, ['Only $5 today'], ['Only $5 today']],
  ['mug.jpg', ['$38'], ['$38']],
])('a picture with the photo %j and the wished lines %j says %j', (photo, lines, said) => {
  expect(pictureWords({ words: '' }, { ...mug, photo }, { lines }).lines).toEqual(said)
})

test.each([
  ['9:16', 1080, 1080, 1920],
  ['4:5', 720, 720, 900],
  ['16:9', 1080, 1920, 1080],
] as const)('a film in %s and %ip is drawn at %i × %i pixels', (shape, side, width, height) => {
  expect(drawnSize({ shape, side })).toEqual({ width, height })
})
