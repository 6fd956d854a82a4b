import { expect, test } from 'vitest'
import { asksWhetherPossible, isQuestion } from './is-question.ts'

test.each([
  ['Why does it begin in the dark?', true],
  ['hey, how much is it', true],
  ['Do I have enough credits', true],
  ['Is this final?', true],
  ['If I take five, is it cheaper?', true],
  ['Is very nice, but slower', false],
  ['Is ok but make it shorter', false],
  ['Is a bit dark', false],
  ['Is it ready', true],
  ['Is music included', true],
  ['Are pictures cheaper than videos', true],
  ['Is 20 seconds enough?', true],
  ['Was $35, now $29', false],
  ['Can you explain this?', true],
  ['Can you make it shorter?', false],
  ['Do not change the music', false],
  ['there is a typo in it', false],
  ['Hi there, a question about my plan', true],
  ['Could you tell me what it costs', true],
  ['Do videos come with music?', true],
  ['Love it! Could it be a bit warmer?', false],
  ['Thank you, could you make it warmer?', false],
  ['The first one is lovely, but could the second one be a bit shorter?', false],
  ['I love it, but can we make the text bigger?', false],
  ['thanks can you make it warmer?', false],
  ['Can you write what it costs on it?', false],
  ['Thanks, can you say what it costs?', true],
  ['Nice, what else can you make?', true],
  ['Nice, will it be ready on Friday?', true],
  ['The video has no sound, could that be my phone?', true],
  ['What about a picture of it', false],
  ['This music is a bit much, something gentler?', false],
])('whether “%s” is a question: %s', (text, is) => {
  expect(isQuestion(text)).toBe(is)
})

test.each([
  ['Can you also make videos in Spanish?', true],
  ['Can you make a video of the lamp?', false],
  ['Could you make two pictures?', false],
  ['Can I use my own photos?', true],
])('whether “%s” only asks what is possible: %s', (text, is) => {
  expect(asksWhetherPossible(text)).toBe(is)
})
