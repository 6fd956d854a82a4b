import { expect, test } from 'vitest'
import { animatedIds, animationsOf, motionOf, NO_MOTION } from './motion.ts'

const place = { x: 0, y: 0, nw: 186, nh: 207, minFont: 15, s: 1 }
const colours = { k1: '#fff', k2: '#000' }
const layer = { id: 'a', item: 'diecut', words: { offer: '25% off' }, ...colours, ...place }

test('a list of animations is split only between animations', () => {
  const [first, second] = ['ov-a 1s cubic-bezier(.5,0,.3,1) 0s both', 'ov-b 2s steps(1, end) 1s']
  expect(animationsOf(`${first}, ${second},`)).toEqual([first, second])
})

test('an entrance takes the same time wherever its layer starts', () => {
  const early = motionOf({ ...layer, start: 0, end: 5 }, 10)
  expect(early.entrance).toBeGreaterThan(0.3)
  expect(motionOf({ ...layer, start: 4, end: 9 }, 10).entrance).toBeCloseTo(early.entrance, 2)
  expect(motionOf({ ...layer, item: 'nothing', start: 0, end: 5 }, 10)).toEqual(NO_MOTION)
})

test('bands never stop moving, and the catalogue knows which looks move', () => {
  const words = { band: 'Sale' }
  expect(motionOf({ ...layer, item: 'band.red', words, start: 0, end: 5 }, 10).endless).toBe(true)
  const moving = ['band.top', 'stomp.blk', 'sparkle.ar', 'frost']
  expect([...animatedIds()]).toEqual(expect.arrayContaining(moving))
})
