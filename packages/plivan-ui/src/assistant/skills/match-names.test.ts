import { expect, test } from 'vitest'
import { matchIn, namesOf } from './match-names.ts'
import { namesNoCampaign, renderMatch } from './match-renders.ts'

const named = (...names: string[]) => names.map((name) => ({ name }))

test.each([
  [['Summer Sale', 'Summer Sale 2'], 'raise summer sale 2 to $30', 'one Summer Sale 2'],
  [['Summer Sale', 'Summer Sale 2'], 'raise summer sale to $30', 'one Summer Sale'],
  [['Mara’s Mugs', 'Bowls'], 'more for maras mug', 'one Mara’s Mugs'],
  [['Mugs', 'Bowls'], 'put it into mugs and bowls', 'tie Bowls,Mugs'],
  [['Autumn candles', 'Gift boxes'], 'raise the candles', 'partial Autumn candles'],
  [['The', 'Café'], 'raise the cafe budget', 'one Café'],
  [['מבצע קיץ 50', 'Bowls'], 'להעלות את מבצע קיץ 50', 'one מבצע קיץ 50'],
  [['🎁', 'Bowls'], '🎁 more', 'none'],
  [['Mugs'], '', 'none'],
])('of %j "%s" names %s', (names, message, found) => {
  const match = matchIn(named(...names), message)
  const told = {
    none: () => 'none',
    one: () => `one ${match.kind === 'one' && match.entry.name}`,
    unsure: () =>
      match.kind === 'unsure' && `${match.why} ${match.candidates.map(({ name }) => name).join()}`,
  }
  expect(told[match.kind]()).toBe(found)
})

test.each([
  [['A'], '“A”'],
  [['A', 'B', 'A '], '“A” or “B”'],
  [['A', 'B', 'C', 'D', 'E'], '“A”, “B”, “C” and 2 more'],
  [[], ''],
])('a question names the candidates %j as %s', (names, text) => {
  expect(namesOf(named(...names))).toBe(text)
})

const RENDERS = [
  { id: 'set', name: 'Steam', product: 'mug-set', media: 'video' },
  { id: 'still', name: 'Morning table', product: 'mug', media: 'image' },
  { id: 'mug', name: 'First sip', product: 'mug', media: 'video' },
  { id: 'old', name: 'Rain', product: '', media: 'video' },
] as const

test.each<[string, string, string?]>([
  ['upload first sip to Gifts', 'mug name'],
  ['upload my newest video to Gifts', 'set newest'],
  ['upload the latest picture to Gifts', 'still newest'],
  ['put the mug set video into Gifts', 'set product'],
  ['put the mug video into Gifts', 'mug product'],
  ['put the mug into Gifts', 'unsure still,mug'],
  ['put the newest mug into Gifts', 'still newest'],
  ['put the mug and the mug set into Gifts', 'unsure '],
  ['upload the teapot video to Gifts', 'unsure '],
  ['put the mug video into the mug campaign', 'mug product', 'Mug'],
  ['put the mug video into a campaign', 'mug product', 'Mug'],
  ['put my newest video into Mug', 'set newest', 'Mug'],
  ['add Steam to the Steam campaign', 'set name', 'Steam'],
  ['for Steam, add my newest picture to Steam', 'still newest', 'Steam'],
])('"%s" means %s', (message, found, campaign = 'Gifts') => {
  const match = renderMatch(RENDERS, message, campaign)
  const told =
    match.kind === 'one'
      ? `${match.render.id} ${match.by}`
      : `${match.kind} ${match.kind === 'unsure' ? match.candidates.map(({ id }) => id).join() : ''}`
  expect(told).toBe(found)
})

test.each([
  ['raise the budget by 20%', true],
  ['put the mug video in here', true],
  ['raise the budget of Teapots', false],
])('"%s" names no campaign: %s', (message, isSo) => {
  expect(namesNoCampaign(message, RENDERS)).toBe(isSo)
})
