import { expect, test } from 'vitest'
import { dailyReach } from './audiences.ts'

const everyone = { audience: undefined, countries: ['US'], dailyBudget: 20 }
const buyers = { sizeLower: 1900, sizeUpper: 2300 }

test.each([
  ['20 a day', everyone, '1100–3200'],
  ['twice as much', { ...everyone, dailyBudget: 40 }, '2200–6400'],
  ['fewer places', { ...everyone, positions: ['feed', 'stream'] }, '600–1800'],
  ['a small audience', { ...everyone, audience: buyers }, '600–700'],
  ['one that Meta has not counted', { ...everyone, audience: {} }, undefined],
])('%s', (_, asked, people) => {
  const reach = dailyReach(asked)
  expect(reach && `${reach.lower}–${reach.upper}`).toBe(people)
})
