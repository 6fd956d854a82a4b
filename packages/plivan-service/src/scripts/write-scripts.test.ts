import { ScriptsRequestSchema, type ScriptsRequest } from '@plivan/contract/records/creative.ts'
import { expect, test } from 'vitest'
import { ASIDES } from './takes.ts'
import { type ProductDescription, writeScripts } from './write-scripts.ts'

const CANDLE = {
  name: 'Hearth candle',
  facts: ['Soy wax and a cotton wick in amber glass.', 'Three scents, forty hours each.'],
  price: '$28',
  kind: 'home' as const,
}

const write = (asked: Omit<ScriptsRequest, 'product'>, product: ProductDescription = CANDLE) =>
  writeScripts(ScriptsRequestSchema.parse({ product: 'candle', ...asked }), product)

const secondsOf = ({ hook, body, callToAction }: ReturnType<typeof write>[number]) =>
  [hook, body, callToAction].join(' ').split(' ').length / 2.3

const FORMATS = [
  'hold_talk',
  'macro',
  'making_of',
  'gift_reaction',
  'in_use',
  'pov',
  'other',
  'founder',
]

test.each([15, 30])('scripts for %i seconds fit, and no two have the same opening', (seconds) => {
  const alike = write({ formats: Array(8).fill('gift_reaction'), count: 8, seconds })
  const mixed = write({
    formats: FORMATS,
    count: 8,
    seconds,
    theme: 'Christmas',
    orderBy: 'Dec 13',
  })
  const again = write({
    formats: Array(8).fill('gift_reaction'),
    count: 8,
    seconds,
    previous: alike,
  })
  expect(again.some(({ hook }, at) => hook === alike[at]?.hook)).toBe(false)
  for (const scripts of [alike, again, mixed]) {
    expect(new Set(scripts.map(({ hook }) => hook)).size).toBe(8)
    expect(Math.max(...scripts.map(secondsOf))).toBeLessThanOrEqual(seconds + 0.5)
  }
  expect(mixed.map(({ format }) => format)).toEqual(FORMATS)
  expect(mixed.every(({ callToAction }) => /\$28.*Dec 13/.test(callToAction))).toBe(true)
})

test('no two scripts share an aside, and a short line is still a sentence', () => {
  const facts = ['Made in small batches, and packed by the people who made it.']
  const scripts = write({ formats: FORMATS, count: 8, seconds: 30 }, { ...CANDLE, facts })
  const said = scripts.flatMap(({ body }) => ASIDES.filter((aside) => body.includes(aside)))
  expect(said.length).toBeGreaterThan(4)
  expect(new Set(said).size).toBe(said.length)
  expect(scripts.find(({ format }) => format === 'macro')?.body).toContain('Made in small batches.')
})

test.each([
  ['Our candles are made in Leeds.', 'Our candles are made in Leeds.'],
  [
    'A soy candle with notes of lavender and chamomile for long and quiet evenings.',
    'A soy candle.',
  ],
  ['Made in small batches, and wrapped by hand.', 'Made in small batches.'],
  ['A soap with oats, honey, and almonds.', 'A soap with oats, honey, and almonds.'],
  [
    'The sharp, light blade cuts tomatoes without pressure, and it stays sharp for months.',
    'The sharp, light blade cuts tomatoes without pressure.',
  ],
  ['We only ship for free in Leeds and in the towns and villages around it, sorry.', ''],
  ['A hearth candle for long evenings in winter with friends, family and a good book.', ''],
])('from “%s”, a film without a voice shows “%s”', (fact, told) => {
  const asked = { formats: ['macro'], sounds: ['none' as const] }
  const [script] = write(asked, { ...CANDLE, facts: [fact] })
  expect(script?.body).toMatch(new RegExp(`^\\S+ ?${told}$`))
})

test('even a short film without a voice has the line for its occasion', () => {
  const theme = 'Valentine’s Day'
  const asked = { formats: ['photo'], sounds: ['none' as const], count: 6, theme }
  const line = 'For somebody you like.'
  for (const { body } of write({ ...asked, seconds: 10 })) expect(body).toMatch(`. ${line}`)
  for (const { body } of write({ ...asked, seconds: 6 })) expect(body).toBe(line)
})

test('a script reuses the opening of an earlier video only if no other is left, and never that of its neighbour', () => {
  const asked = ScriptsRequestSchema.parse({ product: 'candle', formats: ['macro'], count: 4 })
  const made: string[] = []
  const rounds = Array.from({ length: 6 }, () => {
    const hooks = writeScripts(asked, CANDLE, made).map(({ hook }) => hook)
    made.push(...hooks)
    return new Set(hooks).size
  })
  expect(rounds).toEqual([4, 4, 4, 4, 4, 4])
  expect(new Set(made.slice(0, 12)).size).toBe(12)
})

test.each(['Black Friday', 'Valentine’s Day', 'Mother’s Day', 'Trending now'])(
  'food is never said to last, and eight videos still open differently: %s',
  (theme) => {
    const buns = { ...CANDLE, name: 'Cinnamon buns', facts: [], kind: 'food' as const }
    for (const format of ['hold_talk', 'comment_reply', 'gift_reaction']) {
      const scripts = write({ formats: [format], count: 8, theme }, buns)
      expect(new Set(scripts.map(({ hook }) => hook)).size).toBe(8)
      expect(JSON.stringify(scripts)).not.toMatch(
        /lasts|breaks|borrowed|months|last year|keep|stay|put .* away|March|June/,
      )
    }
  },
)

test('another take opens differently each time', () => {
  let [script] = write({ formats: ['macro'], count: 1, sounds: ['none'] })
  const hooks = new Set([script?.hook])
  for (let again = 0; again < 4; again += 1) {
    const previous = script ? [script] : []
    ;[script] = write({ formats: ['macro'], count: 1, previous, instruction: 'Another take' })
    hooks.add(script?.hook)
  }
  expect(hooks.size).toBe(5)
})

test('a type of the operator’s own opens the script with its description', () => {
  const ownTypes = [{ id: 'other', description: 'a dog steals it' }]
  const bowls = { name: 'Blue bowls', facts: [], price: '', kind: 'kitchen' as const }
  const asked = ScriptsRequestSchema.parse({ product: 'bowls', formats: ['other'], ownTypes })
  const [script] = writeScripts(asked, bowls, ['A dog steals it.'])
  expect(script).toMatchObject({ hook: 'A dog steals it.' })
  expect(script?.callToAction).toMatch(/^Blue bowls\. /)
})

test('only scripts that would show a person say that nobody is filmed', () => {
  const scripts = write({
    formats: ['hold_talk', 'macro', 'touch'],
    sounds: ['talk', 'none', 'none'],
    count: 3,
  })
  const told = expect.any(String)
  expect(scripts.map(({ instead }) => instead)).toEqual([told, undefined, told])
})
