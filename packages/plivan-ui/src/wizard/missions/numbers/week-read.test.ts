import { expect, test } from 'vitest'
import { parseBullets, weekReadOf, withoutBullets } from './week-read.ts'

const metrics = (purchaseValue: number, purchases = 0, spend = 0) => ({
  spend,
  impressions: 0,
  reach: 0,
  clicks: 0,
  linkClicks: 0,
  purchases,
  purchaseValue,
  addToCarts: 0,
})
const days = (...sales: number[]) =>
  sales.map((value, at) => ({ at: `2026-10-0${at + 1}`, metrics: metrics(value) }))

test('a week has seven days, and the first of several best days is named', () => {
  const series = days(90, 10, 40, 0, 40, 5, 5, 5)
  const totals = metrics(105, 3, 30)
  const read = weekReadOf({ byDay: [], series, totals, previous: metrics(80) })
  expect(read.days).toHaveLength(7)
  expect(read).toMatchObject({ up: 25, max: 40, cpo: 10, aov: 35 })
  expect(read.best).toMatchObject({ d: 'Sat', v: 40, iso: '2026-10-03' })
})

test('a week without sales has no best day and no cost', () => {
  const none = metrics(0)
  const read = weekReadOf({ byDay: days(0, 0), series: [], totals: none, previous: none })
  expect([read.best, read.cpo, read.aov]).toEqual([undefined, undefined, undefined])
})

test.each([
  ['its own points, without the blank ones', ['  ', ' a ', '', 'b', 'c', 'd', 'e'], '', 'a b c d'],
  ['the marked lines of its text', [' '], 'Well:\r\n• one\r\n- two\nthree\n* ', 'one two'],
])('an answer gives %s', (_, bullets, text, points) => {
  expect(parseBullets({ text, bullets }).join(' ')).toBe(points)
  expect(withoutBullets(text)).toBe(text && 'Well:\nthree')
})
