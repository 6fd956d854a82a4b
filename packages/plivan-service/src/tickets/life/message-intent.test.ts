import { expect, test } from 'vitest'
import { asksQuestion, rejectsResult, ordersBesideQuestion } from './message-intent.ts'

test.each([
  ['When is it done', true],
  ['whats the difference', true],
  ['How much', true],
  ['How expensive is it', true],
  ['Who buys it most?', true],
  ['How it is made', false],
  ['Where it stands', false],
  ['Who loves plants', false],
  ['What a Monday needs', false],
  ['“Why wait?”', false],
  ['I don’t understand', true],
  ['Will I be charged?', true],
  ['Can I download it?', true],
  ['I lost my video, make a new one', false],
  ['Can we see somebody who helps?', false],
  ['Can we advertise it with 20% off?', false],
])('in answer to the planner, “%s” is itself a question: %s', (answer, isAsking) => {
  expect(asksQuestion(answer)).toBe(isAsking)
})

test.each([
  ['Is it always this dark? Brighter please', true],
  ['What does it cost? Make me a picture too', true],
  ['Is it square? It has to be upright', true],
  ['Why is it so blue? My mug is cream. Warmer, please', true],
  ['Did you use my photo? Put “Why wait?” on it', true],
  ['Make it brighter. Does that cost extra?', true],
  ['Both too dark. How much is a change?', true],
  ['Does it show the price? The lamp costs $118', false],
  ['Can you make it brighter? Thanks', false],
  ['It is too dark. Is that my screen?', false],
  ['How do I publish it? I want to post it today', false],
  ['Do you make reels? It is for my mug', true],
])('“%s” orders something beside its question: %s', (text, isOrder) => {
  expect(ordersBesideQuestion(text, [{ slug: 'mug', name: 'Mug' }])).toBe(isOrder)
})

test.each([
  ['Drop it', true],
  ['I don’t like it at all, throw it away', true],
  ['Another background, no', false],
  ['Brighter, and cancel the music', false],
])('“%s” leaves a result out: %s', (note, isOut) => {
  expect(rejectsResult(note, [])).toBe(isOut)
})
