import { expect, test } from 'vitest'
import { readWishes } from './read-wishes.ts'

test.each([
  ['Put the words ‘Room for the whole day’ on it', { lines: ['Room for the whole day'] }],
  ['It should say "Don’t hurry"', { lines: ['Don’t hurry'] }],
  ["Add the text 'Don't hurry' at the bottom", { lines: ["Don't hurry"], place: 'bottom' }],
  ['Take the words off, please', { lines: [] }],
  // Here the quotes name a video to go by.
  ['Make it like the example ad “Lights off”', {}],
  ['20 seconds, square, without music', { seconds: 20, shape: '1:1', music: null }],
  ['A one-minute video', { seconds: 60 }],
  ['A bit shorter, with dreamy music', { seconds: 10, music: 'calm' }],
  ['Brighter and faster', { tone: 'light', pace: 'fast' }],
])('“%s” is read as it was meant', (text, wishes) => {
  expect(readWishes(text, { seconds: 15 })).toEqual(wishes)
})
