import { expect, test } from 'vitest'
import type { CurrentResult } from './current-result.ts'
import { leftOutOfNote, whyFree, whyNoPaidChange, whyImpossible } from './why-impossible.ts'

const PRODUCTS = [
  { slug: 'dusk-lamp', name: 'Dusk lamp' },
  { slug: 'yunomi', name: '湯のみ' },
]

test.each([
  'Make it square',
  'The lamp is too dark',
  'I’m afraid the price is wrong, it should be £48',
  'My daughter says it looks a bit dark on her phone, if I’m honest',
  'It costs 24 euros now',
  'Put the price on it',
  'The 湯のみ darker, it costs 3000円 now',
  'I don’t like it, try something else',
  'Make version 3 from my notes\n1. Brighter here\n2. Closer',
  'Another take',
  'A New Year version',
  'Another background',
  'Another background please',
  'Another background for the lamp',
  'Replace the music',
  'Can you change the background?',
  'Change the music',
  'Change the background and make it brighter',
  'Not this background',
  'The music is awful',
  'It’s kinda blurry',
  'Less dark',
  'Make it brighter for our sale this weekend',
  'I like it but make it brighter',
  'The mood is too cold',
  'Captions at the top',
  'Keep the rest as it is, and make it brighter',
  'Brighter, but the headline must stay',
  'No logo, and a bit slower',
  'Write “20% off” at the end',
  'Calmer pace\nAlso: the price and the words must stay',
  'Begin with the words “Ten minutes”',
  '“Lights off” sounds odd, write “Good night”',
  'The lamp is called “North Sea”. It costs 24 euros',
  'It is hard to see, make it brighter',
  'Cut 3 seconds off',
  'Put our number 020 7946 0018 on it',
  'It should say Lights on',
  'Add order by 10 February',
  'Make sure it says Free returns',
  'We are 20 years old, make it slower',
  '👍',
])('“%s” can be done', (text) => {
  expect(whyImpossible(text, PRODUCTS)).toBeUndefined()
})

test.each([
  ['Add my dog', 'dog'],
  ['Another one, in a hand', 'hand'],
  ['Let a horse jump over it', 'horse'],
  ['Make the lamp green', 'green'],
  ['Darker at the beginning', 'beginning'],
  ['the music is too loud', 'loud'],
  ['The words are too small', 'small'],
  ['The lamp should be in the middle', 'middle'],
  ['It’s 3 for £15', 'quotation marks'],
  ['Bigger words', 'Bigger'],
  ['Remove the price', 'The price stays'],
  ['No need to write the price', 'The price stays'],
  ['Again, but not with the price', 'The price stays'],
  ['Make it slower, without music or the price', 'The price stays'],
  ['Add a few bees', 'a few bees'],
  ['Wide and upright', 'Wide and upright'],
  ['Make the lid brighter', 'lid'],
  ['Brighter, but not the lid', 'not the lid'],
  ['They are fire. Brighter, except the lid', 'except'],
  ['Brighter, if the wax still shines', 'if'],
  ['Make it brighter. Actually, forget it', 'forget'],
  ['The strap is too short', 'strap'],
  ['These are fire', 'fire'],
  ['Don’t make it brighter', 'Don’t'],
  ['Darker in the first 3 seconds', 'first'],
  ['The text says Closer twice', 'quotation marks'],
  ['Another one like this for my bird feeder', 'a new one'],
  ['Change the text Lights off to Lights on', 'quotation marks'],
  ['The client says: Make it brighter', 'quotation marks'],
  ['New text:\nHappy New Year!', 'quotation marks'],
  ['Perfect, thank you!', 'Nothing changes'],
  ['סרטון אחד של 20 שניות', 'English only, so nothing changes'],
])('“%s” cannot be done, and the answer mentions “%s”', (text, told) => {
  expect(whyImpossible(text, PRODUCTS)).toContain(told)
})

test.each([
  ['These are fire just make the light warmer', 'fire'],
  ['A brighter version. My customers like it cheerful', 'cheerful'],
  ['The same again but £18, we got a sale on', 'sale'],
  ['The tin is too small', 'tin'],
  ['Closer, and the price bigger', 'price bigger'],
  ['Brighter\n1. A cream label', 'cream label'],
])('“%s” is possible without “%s”, but only after a plan has said so', (text, left) => {
  expect(whyImpossible(text, PRODUCTS)).toBeUndefined()
  expect(leftOutOfNote(text, PRODUCTS)).toContain(`“${left}”`)
  expect(whyNoPaidChange(text, PRODUCTS)).toContain(`“${left}”`)
})

test.each(['The name is blurry', 'The title is cheesy', 'I would call this a masterpiece'])(
  '“%s” does not rename a film',
  (text) => {
    const present: CurrentResult = { media: 'video', wishes: { name: 'Dusk lamp' } }
    expect(whyImpossible(text, PRODUCTS, present)).toMatch(/nothing changes|what to change/i)
  },
)

const FILM: CurrentResult['wishes'] = {
  shape: '9:16',
  seconds: 15,
  music: null,
  tone: 'dark',
  lines: ['Look closer.', 'Steel blade.'],
}

test.each<[CurrentResult['media'], string, boolean]>([
  ['video', 'Make it upright', true],
  ['video', '15 seconds, without music', true],
  ['video', 'Very nice, but 15 seconds would be better', true],
  ['video', 'Make it darker', true],
  ['video', 'Write “Steel blade” on it', true],
  ['video', 'Make it upright and brighter', false],
  ['video', 'Another one, upright', false],
  ['video', 'A bit longer', false],
  ['image', 'Make it slower, with calm music', true],
  ['image', 'Change the music to calm music', true],
  ['image', 'Make it slower and warmer', false],
])('for a dark, upright %s, “%s” would change nothing: %s', (media, text, isNothing) => {
  const why = whyImpossible(text, PRODUCTS, { media, wishes: FILM })
  expect(why?.startsWith('That changes nothing here') ?? false).toBe(isNothing)
})

test('nothing can come closer in a film that shows only words', () => {
  const present: CurrentResult = { media: 'video', wishes: FILM }
  const why = whyImpossible('Closer', PRODUCTS, { ...present, isWithoutPhoto: true })
  expect(why).toMatch(/^That changes nothing here/)
  expect(whyImpossible('Closer', PRODUCTS, present)).toBeUndefined()
})

test.each<[string, string[], boolean]>([
  ['Other words', [], true],
  ['Other words\nSay “Good night”', [], false],
  ['Other words', ['Lights off'], false],
])('“%s” on a picture that says %j is refused: %s', (text, lines, isRefused) => {
  const why = whyNoPaidChange(text, PRODUCTS, { media: 'image', wishes: { lines } })
  expect(why?.startsWith('There are no words') ?? false).toBe(isRefused)
})

test.each<[string, Partial<CurrentResult>, boolean]>([
  ['No music', {}, true],
  ['No music, and slower', {}, false],
  ['No music', { planned: { pace: 'slow' } }, false],
])(
  '“%s” on a finished video is not sold, because a button does it for free: %s',
  (text, more, isFree) => {
    expect(Boolean(whyFree(text, PRODUCTS, { media: 'video', wishes: {}, ...more }))).toBe(isFree)
  },
)

test.each<[string, boolean]>([
  ['Use the new price', true],
  ['Put the new price on it', true],
  ['Change the price of the lamp', true],
  ['The new price is $39', false],
  ['A new one with the price', false],
])(
  '“%s” for a result that shows a price is answered by asking for the new one: %s',
  (text, isAsked) => {
    const shown: CurrentResult[] = [
      { media: 'video', wishes: {} },
      { media: 'image', wishes: { lines: ['Mornings', '$48.50'] } },
    ]
    for (const present of shown) {
      expect(whyImpossible(text, PRODUCTS, present)?.startsWith('Tell me') ?? false).toBe(isAsked)
    }
  },
)

test.each([
  ['Use version 1 again', true],
  ['Make v1 brighter', true],
  ['Use version 2 again', true],
  ['Make version 2 again', false],
  ['The first version was better', true],
  ['Make version 2 brighter', false],
  ['Brighter than version 1', false],
])('on version 2, “%s” is answered with how to use another version: %s', (text, isBack) => {
  const present: CurrentResult = { media: 'video', wishes: {}, others: [1] }
  expect(whyImpossible(text, PRODUCTS, present)?.includes('press “Use”') ?? false).toBe(isBack)
  // The Library has no key frames.
  expect(whyImpossible(text, PRODUCTS, { ...present, isDraft: true }) ?? '').not.toContain(
    'Library',
  )
})
