import { expect, test } from 'vitest'
import { type ComboboxOption, neighbour, NOTHING_TYPED, typeahead } from './combobox-keys.ts'

const named = (...titles: string[]): ComboboxOption[] =>
  titles.map((title) => ({ id: title, title }))

const CAMPAIGNS = named('Autumn sale', 'Brand story', 'Back to school', 'New York', 'Newsletter')

/** Types the keys at the given times and returns the option that is active after each key. */
function type(keys: [key: string, at: number][], from = 'Autumn sale', options = CAMPAIGNS) {
  let typed = NOTHING_TYPED
  let activeId: string | undefined = from
  return keys.map(([key, at]) => {
    const answer = typeahead(options, activeId, typed, key, at)
    if (!answer) return 'not taken'
    ;({ typed, activeId } = answer)
    return activeId
  })
}

test.each<[string, [string, number][], string[]]>([
  [
    'one letter walks through all that begin with it',
    [
      ['b', 1000],
      ['b', 1400],
      ['B', 1800],
    ],
    ['Brand story', 'Back to school', 'Brand story'],
  ],
  [
    'a longer text keeps the option that still matches',
    [
      ['b', 1000],
      ['a', 1100],
      ['c', 1200],
      ['k', 1300],
    ],
    ['Brand story', 'Back to school', 'Back to school', 'Back to school'],
  ],
  [
    'after the pause a new text begins',
    [
      ['b', 1000],
      ['a', 1500],
    ],
    ['Brand story', 'Autumn sale'],
  ],
  [
    'a space belongs to a text that is being typed, and only to that',
    [
      [' ', 1000],
      ['n', 1100],
      ['e', 1200],
      ['w', 1300],
      [' ', 1400],
      ['y', 1500],
    ],
    ['not taken', 'New York', 'New York', 'New York', 'New York', 'New York'],
  ],
  ['what matches nothing changes nothing', [['x', 1000]], ['Autumn sale']],
])('%s', (_, keys, expected) => {
  expect(type(keys)).toEqual(expected)
})

test('an option is found by its label, and not at all when its title is an element', () => {
  const options: ComboboxOption[] = [
    { id: 'element', title: ['Zebra'] },
    { id: 'labelled', title: ['Zebra'], label: 'Zebra' },
  ]
  expect(type([['z', 1000]], 'none', options)).toEqual(['labelled'])
})

test('an arrow key goes from the last option to the first and does nothing in an empty list', () => {
  expect(neighbour(CAMPAIGNS, 'Newsletter', 1)).toBe('Autumn sale')
  expect(neighbour(CAMPAIGNS, 'Autumn sale', -1)).toBe('Newsletter')
  expect(neighbour(CAMPAIGNS, undefined, -1)).toBe('Newsletter')
  expect(neighbour([], 'gone', 1)).toBeUndefined()
  expect(typeahead([], undefined, NOTHING_TYPED, 'a', 1000)?.activeId).toBeUndefined()
})
