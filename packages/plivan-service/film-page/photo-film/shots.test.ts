import { expect, test } from 'vitest'
import { partsFor } from './open-music.ts'
import { phrasesOf, shotsOf } from './shots.ts'

const SCRIPT = [
  'Hello.',
  'This sentence is so long that nobody could read it at once, which is why it comes in two parts.',
  'Again.',
]

test.each([5, 15, 30, 60])(
  'a film of %i seconds shows every sentence in order, and changes on the beat',
  (seconds) => {
    const words = { lines: SCRIPT }
    const shots = shotsOf({ seconds, look: 1, words, shows: 'alone', manner: {} })
    expect(shots.map(({ start }) => start)).toEqual([
      0,
      ...shots.slice(0, -1).map(({ end }) => end),
    ])
    expect(shots.at(-1)).toMatchObject({ kind: 'end', end: seconds })
    expect(shots.every(({ start }) => (2 * start) % 1 === 0)).toBe(true)
    const told = shots.map(({ text }) => text).filter((text, at, all) => text !== all[at - 1])
    expect(told.join(' ').trim()).toBe(SCRIPT.join(' '))
  },
)

test.each([15, 30])(
  'a slow film of %i seconds shows fewer pictures, and a fast one more',
  (seconds) => {
    const picturesAt = (pace?: 'slow' | 'fast') => {
      const lines = [
        'It came with the post.',
        'Now everybody asks for it.',
        'Made by hand, in small numbers.',
      ]
      const manner = pace ? { pace } : {}
      const shots = shotsOf({ seconds, look: 0, words: { lines }, shows: 'alone', manner })
      return new Set(shots.map(({ place }) => place)).size
    }
    expect(picturesAt('slow')).toBeLessThan(picturesAt())
    expect(picturesAt('fast')).toBeGreaterThan(picturesAt())
  },
)

test('a sentence breaks where a speaker would breathe', () => {
  expect(phrasesOf(SCRIPT[1] ?? '')).toEqual([
    'This sentence is so long that nobody could read it at once,',
    'which is why it comes in two parts.',
  ])
})

test.each([3, 15, 30, 90])('music of %i seconds has its own ending', (seconds) => {
  const parts = partsFor(seconds, 64)
  expect(parts.reduce((sum, part) => sum + part.out - part.in, 0)).toBe(seconds)
  expect(parts.at(-1)?.in).toBe(60)
})
