import { expect, test } from 'vitest'
import { nameOfDomain } from './addresses.ts'

test.each([
  ['fern-and-ember.shop', 'Fern And Ember'],
  ['store.fern.example', 'Fern'],
  ['fern.co.uk', 'Fern'],
  ['net.shop', 'Net'],
])('the company name guessed from %s is %s', (domain, name) => {
  expect(nameOfDomain(domain)).toBe(name)
})
