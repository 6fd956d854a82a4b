import { expect, test } from 'vitest'
import type { Order } from './order.ts'
import { forbiddenIn, rulesKept, unsupportedRules, wishesOfRules } from './read-rules.ts'

test.each([
  ['Always square', { shape: '1:1' }],
  ['Warm light', { tone: 'warm' }],
  ['Pictures are always square', {}],
  ['Never longer than 10 seconds', {}],
  ['No dark backgrounds', {}],
  ['No “buy now”', {}],
  ['Do not use the word cheap', {}],
  ['Do not use the words cheap or free', {}],
  ['The presenter speaks on camera, no captions', { lines: [] }],
])('the rule “%s” sets %j for a new video', (rule, wishes) => {
  expect(wishesOfRules([rule], { media: 'video' }, undefined)).toEqual(wishes)
})

test.each([
  ['Never say handmade', ['handmade']],
  ['Do not use the words “cheap” or “free”.', ['cheap', 'free']],
  ['No ad without “vegan”', []],
  ['Never write “vegan” in capitals', []],
  ['Never use glass', []],
])('the rule “%s” forbids the words %j', (rule, words) => {
  expect(forbiddenIn(rule)).toEqual(words)
})

test('choices in an order override a rule, which then is not listed as followed', () => {
  const rules = [
    'Always square',
    'Warm light',
    'No captions',
    'Say that we ship free',
    'Never show prices',
    'Never say “closer”',
  ]
  const take = { name: 'Look', line: 'Look.', script: 'Look. Closer.' }
  const order: Order = { shape: '9:16', side: 1080, words: '', takes: [take] }
  const wishes = wishesOfRules(rules, { media: 'video', order }, undefined)
  expect(wishes).toEqual({ tone: 'warm' })
  const made = { ...order, takes: [{ ...take, wishes }] }
  expect(rulesKept(rules, { media: 'video', order: made }).kept).toEqual(['Warm light'])
})

test.each([
  ['video', 15, ['Never longer than 10 seconds', 'Say that we ship free', 'Never show prices']],
  ['video', 8, ['Say that we ship free', 'Never show prices']],
  ['image', 15, ['Say that we ship free']],
] as const)(
  'for a new %s of %i seconds, a plan lists %j as rules that it cannot follow',
  (media, seconds, named) => {
    const rules = [
      'Always square',
      'Never longer than 10 seconds',
      'No AI people',
      'Say that we ship free',
      'Never show prices',
    ]
    expect(unsupportedRules(rules, { media, seconds })).toEqual(named)
  },
)
