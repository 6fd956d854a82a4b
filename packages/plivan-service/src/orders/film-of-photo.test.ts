import { expect, test } from 'vitest'
import { wordsOf } from './film-of-photo.ts'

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
    `Hm? ${long} Then this. Blue mug, $38.50. Order by Dec 13.`,
    ['Hm?', 'Then this.'],
    'Order by Dec 13',
  ],
  ['Mine.', 'Mine.', ['Mine.'], 'Find it in the shop'],
])(
  'the script that opens with “%s” gives the words on the picture',
  (line, script, lines, call) => {
    expect(wordsOf({ line, script }, mug)).toEqual({ ...mug, lines, call })
  },
)
