import { expect, test } from 'vitest'
import { pickIn } from './loose-answers.ts'

const IDEAS = ['Lights off, wick lit', 'October in a jar', 'Smells like outside'].map((label) => ({
  id: label.slice(0, 1),
  label,
}))

test.each([
  ['You choose', { id: undefined }],
  ['dunno, you pick one for me', { id: undefined }],
  ['Which one do you like best?', { id: undefined }],
  ['Thanks!', { id: undefined }],
  ['I don’t know yet', { id: undefined }],
  ['Keine Ahnung', { id: undefined }],
  ['teh secnd one pls', { id: 'O' }],
  ['The last one', { id: 'S' }],
  ['no. 3', { id: 'S' }],
  ['The idea with October', { id: 'O' }],
  ['The second one, but make it square', { id: 'O', more: 'make it square' }],
  ['Square, and I prefer the second one', { id: 'O', more: 'Square' }],
  ['My wife likes number 2', { id: 'O' }],
  ['I liked the second one', { id: 'O' }],
  ['The second one is amazing', { id: 'O' }],
  ['Let’s take 2', { id: 'O' }],
  // These are new ideas and pick no option.
  ['Evenings smell like this', undefined],
  ['Just like that', undefined],
  ['Quiet for a second', undefined],
  ['Buy one, get the second one free', undefined],
  ['Our number one gift', undefined],
  ['Be the first one to smell it', undefined],
  ['Take 3, pay 2', undefined],
  // These refuse an idea.
  ['Not the October idea', undefined],
  ['I don’t like the second one', undefined],
])('“%s” picks %j', (text, picked) => {
  expect(pickIn(text, IDEAS)).toEqual(picked && { more: '', ...picked })
})

test.each([
  ['Merry Christmas', 'Merry Christmas card'],
  ['Good morning', undefined],
])('“%s” picks the card %s', (text, card) => {
  const cards = ['One slow morning', 'Merry Christmas card'].map((label) => ({ id: label, label }))
  expect(pickIn(text, cards)?.id).toBe(card)
})

test.each([
  ['I’m not sure', { id: undefined, more: '' }],
  ['You choose', { id: undefined, more: '' }],
  ['Not sure, people who love tea', undefined],
  ['Surprise box', undefined],
])('without options to pick from, “%s” is read as %j', (text, told) => {
  expect(pickIn(text, [])).toEqual(told)
})
