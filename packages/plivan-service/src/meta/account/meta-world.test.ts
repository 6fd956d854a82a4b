import { expect, test } from 'vitest'
import { countryOf } from './meta-world.ts'

test.each([
  ['EUR', 'Europe/Lisbon', 'PT'],
  ['EUR', 'Europe/Berlin', 'DE'],
  ['EUR', 'America/New_York', 'DE'],
  ['NOK', 'Europe/Oslo', 'NO'],
])('ads paid in %s from the time zone %s are shown in %s', (currency, timeZone, country) => {
  expect(countryOf({ currency, timeZone })).toBe(country)
})
