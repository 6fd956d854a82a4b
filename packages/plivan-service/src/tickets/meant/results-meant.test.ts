import { expect, test } from 'vitest'
import { notesByResult } from './notes-by-result.ts'
import { resultsMeant } from './results-meant.ts'

const PRODUCTS = [
  { slug: 'dusk-lamp', name: 'Dusk lamp' },
  { slug: 'speckle-mug', name: 'Speckle mug' },
]
const SHOWN = [
  { id: 'lamp video', media: 'video', product: 'dusk-lamp', name: 'Lights off' },
  { id: 'mug picture', media: 'image', product: 'speckle-mug', name: 'Look closer' },
  { id: 'mug picture 2', media: 'image', product: 'speckle-mug', name: 'The sun' },
] as const
const [LAMP, MUG, LAST] = SHOWN.map(({ id }) => id)

/** Different ways to name the same results. */
const NAMES = [
  [
    [LAMP],
    ['the first one', 'the lamp', 'the video', 'the lamp video', 'number 1', '“Lights off”'],
  ],
  [[MUG], ['the second one', 'the first picture', 'picture 1', 'Look closer']],
  [[LAST], ['the third one', 'the last one', 'the second picture', 'picture 2', 'The sun']],
  [
    [MUG, LAST],
    ['the mug', 'the pictures', 'the last two', 'all but the first one'],
  ],
  [
    [LAMP, LAST],
    ['the first and the last one', 'everything except the second one'],
  ],
] as const
const SAID = [
  (name: string) => `Make ${name} brighter`,
  (name: string) => `Could you please make ${name} a bit slower? Thanks!`,
  (name: string) => `I love it, but make ${name} square`,
]
test.each(NAMES.flatMap(([ids, names]) => names.map((name) => [name, ids] as const)))(
  '“%s” means %j, whatever is asked of it',
  (name, ids) => {
    const meant = SAID.map((say) => resultsMeant(say(name), SHOWN, PRODUCTS).results)
    expect(meant.map((results) => results.map(({ id }) => id))).toEqual(SAID.map(() => ids))
  },
)

test.each([
  // Results that the operator likes or keeps do not change.
  ['The lamp is fine, the mug brighter', [MUG, LAST]],
  ['I like the lamp, the mug should be brighter', [MUG, LAST]],
  ['The lamp can stay, the mug brighter', [MUG, LAST]],
  ['Keep the first one and make the others brighter', [MUG, LAST]],
  ['Everything slower but the mug', [LAMP]],
  ['Only the lamp brighter, not the mug', [LAMP]],
  ['I like number 1 and 3. Number 2 is too dark', [MUG]],
  ['The first, the second and the third one brighter', [LAMP, MUG, LAST]],
  ['Yes to all, but one needs “Sale” on it', [LAMP]],
  ['Video approved, the pictures are both too dark', [MUG, LAST]],
  ['Both yes, but keep the second one short, 8 seconds', [MUG]],
  ['They are all great except the last one, it is too dark', [LAST]],
  ['Everything approved except the first, that one needs calm music', [LAMP]],
  ['2 and 3 are fine, 1 is too dark', [LAMP]],
  ['1 ok 2 ok 3 too dark', [LAST]],
  ['1 is ok. On 2 please write “Hello”', [MUG]],
  ['I love the first! Second is a bit gloomy, more light?', [MUG]],
  ['Happy with the first, and for the second I’d like another background, maybe stone', [MUG]],
  ['The third one I don’t like, the others can go', [LAST]],
  ['Not sure about the third. A bit further away maybe', [LAST]],
  ['The sun looks small in the second one, go closer', [MUG]],
  ['First ok, second ok but shorter', [MUG]],
  ['The lamp I take. For the second one a darker background', [MUG]],
  ['2 and 3 are great, the first has a weird shadow, redo it', [LAMP]],
  ['Remove the text from the second one', [MUG]],
  ['Take the first one and make it slower. The mug is great', [LAMP]],
  ['Number two again, but with flowers around it', [MUG]],
  ['The middle one is too dark', [MUG]],
  ['The first is fine, the second is perfect but a bit brighter', [MUG]],
  ['The mug should be brighter, the lamp is perfect', [MUG, LAST]],
  ['The last one is great. I don’t like the other two', [LAMP, MUG]],
  ['the first one is great i dont like the second', [MUG]],
  ['I don’t like the first and the third. Could you redo those?', [LAMP, LAST]],
  ['Two are good, one is too dark', [LAST]],
  // It is unclear which result is meant, or which change is for which result.
  ['The first one brighter, the second one slower', []],
  ['The other one brighter', []],
  ['Make the square one brighter', []],
  // A title may be words for a picture, and a place may only be part of a comparison.
  ['Make “Lights off” the last line', [LAMP, MUG, LAST]],
  ['Look closer at it', [LAMP, MUG, LAST]],
  ['Make it as bright as the second one', [LAMP, MUG, LAST]],
])('“%s” means %j', (text, ids) => {
  expect(resultsMeant(text, SHOWN, PRODUCTS).results.map(({ id }) => id)).toEqual(ids)
})

/** Praise for one result and a complaint about another, in any order and joined in any way. */
const PRAISE = ['% is perfect', '% ok', 'I love %', 'keep %', 'thumbs up for %', '% can stay']
const FAULTS = ['% is too dark', '% brighter', 'please make % a bit brighter', 'can % be brighter']
test.each([
  ['the lamp', 'the mug', [MUG, LAST]],
  ['the lamp video', 'the mug pictures', [MUG, LAST]],
  ['video', 'the pictures', [MUG, LAST]],
  ['the first', 'the second', [MUG]],
  ['3', '1', [LAMP]],
])('when %s is praised and %s is not, only the latter changes', (liked, faulty, ids) => {
  const told = PRAISE.flatMap((praise) =>
    FAULTS.flatMap((fault) => {
      const both = [praise.replace('%', liked), fault.replace('%', faulty)]
      return [both, both.toReversed()].flatMap((said) =>
        [', ', '. ', ' and ', ' but '].map((joint) => said.join(joint)),
      )
    }),
  )
  const meant = told.map((text) => [
    text,
    resultsMeant(text, SHOWN, PRODUCTS).results.map(({ id }) => id),
  ])
  expect(meant).toEqual(told.map((text) => [text, ids]))
})

test.each([
  'the first darker, the second slower',
  'hi, the first darker and the second slower please',
  'nearly there! First one darker; second one slower',
  '1 darker, 2 slower',
  '1: darker 2: slower',
  'the lamp darker, Look closer slower',
  'make number 1 darker. Number 2 slower',
  'one darker, one slower',
])('“%s” asks for a different change of each', (text) => {
  const notes = notesByResult(text, SHOWN, PRODUCTS)
  const asked = notes.map(({ note, results }) => [
    /darker|slower/.exec(note)?.[0],
    results.map(({ id }) => id),
  ])
  expect(asked).toEqual([
    ['darker', [LAMP]],
    ['slower', [MUG]],
  ])
})
