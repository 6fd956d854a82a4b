import { expect, test } from 'vitest'
import { intentOf, wantsOtherIdea } from './intent.ts'

test.each([
  ['stop', 'Never mind, thanks'],
  ['stop', 'Please stop'],
  ['stop', 'No, thanks'],
  ['stop', 'Actually no'],
  ['stop', 'Stop, never mind'],
  ['stop', 'Cancel the order please'],
  ['stop', 'Don’t make it'],
  ['tells', 'Don’t make it dark'],
  ['tells', 'Never mind the dark'],
  ['tells', 'No, one more'],
  ['undecided', 'I don’t mind'],
  ['undecided', 'None, surprise me'],
  ['otherIdea', 'No, none of these'],
  ['otherIdea', 'Do you have any other ideas?'],
  // This picks an idea.
  ['tells', 'The second idea'],
  ['lost', 'I don’t understand the question'],
  ['lost', 'Hold on, please'],
  ['thanks', 'Thank you so much!'],
  ['thanks', '👍'],
  ['yes', 'Why not?'],
  ['yes', 'Perfect, that’s it'],
  ['yes', 'Ok, do it'],
  ['tells', 'Perfect, but brighter'],
  ['question', 'How long does it take?'],
  ['tells', 'How it is made'],
  ['tells', 'It should say “Why wait?”'],
])('the purpose “%s” is recognised in “%s”', (intent, text) => {
  expect(intentOf(text)).toBe(intent)
})

test.each([
  ['I don’t like this idea, another one please', true],
  ['Can I have a different idea? This one is too sad', true],
  ['I’m not sure about this idea. Do you have another one?', true],
  ['Another idea, and make it 10 seconds', true],
  ['Are there other ideas? These two are a bit dull', true],
  ['Nice idea. Another one for the teapot please', false],
  ['I love this idea, another one like it please', false],
  ['I have another idea: put it in a kitchen', false],
  ['I love the idea, but not the music', false],
])('“%s” wants another idea: %s', (text, isOther) => {
  expect(wantsOtherIdea(text)).toBe(isOther)
})
