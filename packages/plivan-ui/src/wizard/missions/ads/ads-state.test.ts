import { expect, test } from 'vitest'
import { libraryItemOf } from '../../../testing/library-items.ts'
import { adsCard, campaignInput, estimateInput, OPENING_ADS, togglePlace } from './ads-state.ts'
import { audienceSize, reachLine } from './reach-words.ts'

test.each([
  ['another place ends the automatic choice', ['auto'], 'reels', ['reels']],
  ['the automatic choice ends the others', ['reels', 'feed'], 'auto', ['auto']],
  ['the last place can be switched off', ['feed'], 'feed', []],
  ['a second one joins at the end', ['feed'], 'reels', ['feed', 'reels']],
  ['an unknown one takes its like along', ['feed', 'moon'], 'mars', ['feed']],
])('%s', (_, places, place, after) => {
  expect(togglePlace({ places }, place).places).toEqual(after)
})

test('choosing an unknown place changes nothing when no such place is chosen', () => {
  const state = { places: ['feed'] }
  expect(togglePlace(state, 'moon')).toBe(state)
})

test.each([
  [1200, 1200, '1,200 people'],
  [undefined, 900, '900 people'],
  [4200, 5100, '4,200–5,100 people'],
  [null, null, undefined],
])('an audience of %s to %s', (sizeLower, sizeUpper, words) => {
  expect(audienceSize({ sizeLower, sizeUpper })).toBe(words)
})

test('an estimate says how many people the money reaches, and what a purchase has cost', () => {
  const estimate = { currency: 'EUR', dailyBudget: 12.5, estimateReady: true }
  const cost = { cpo: 9.45, orders: 38 }
  const reached = { ...estimate, usersLowerBound: 700, usersUpperBound: 2000 }
  expect(Object.values(reachLine(reached, cost)).join(' ')).toBe(
    '700–2,000 people a day for €12.50. It has brought 38 purchases at €9.45 each.',
  )
  expect(reachLine({ ...reached, estimateReady: false }, null)).toEqual({
    text: 'Meta cannot say yet how many people this reaches.',
  })
})

const item = libraryItemOf('film', { name: 'October in a jar', product: 'candle' })
const creative = { id: 'film', kind: item.media, url: '', posterUrl: null, title: item.name, item }

test('the choices become a campaign once none of them is missing', () => {
  const state = { ...OPENING_ADS, budget: '12.50', places: ['stories'], audienceId: 'buyers' }
  expect(campaignInput(state, creative)).toMatchObject({
    name: 'October in a jar',
    dailyBudget: 12.5,
    audienceId: 'buyers',
    productId: 'candle',
    creative: { id: 'film' },
    placements: { positions: ['story'] },
  })
  expect(estimateInput({ ...state, places: ['auto'] })?.placements).toBeUndefined()
  expect(campaignInput({ ...state, budget: '0' }, creative)).toBeUndefined()
  expect(campaignInput({ ...state, places: [] }, creative)).toBeUndefined()
})

test('the card never says that the ad is running', () => {
  const card = adsCard(OPENING_ADS, creative, { campaignId: 'c1', route: '/campaigns/all/c1' })
  expect(card).toMatchObject({ col: 'waiting', campaign: { id: 'c1', budget: 20 } })
  expect([card.title, card.sub, card.tag].join(' ')).not.toMatch(/run|learn|live/i)
})
