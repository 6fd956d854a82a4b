import { expect, test } from 'vitest'
import { UNREAD } from '../../../core/reads/store-read.ts'
import { linkAfterPage, rowChecks } from './row-checks.ts'

const CANDLE = { slug: 'candle', name: 'Candle', link: 'https://fern.example/candle' }
const MUG = { slug: 'mug', name: 'Mug', link: 'https://fern.example/mug' }
const NO_RULES = { hookMax: 100, headlineMax: 40, descriptionMax: 30, banned: [], vocabulary: [] }

const CONTEXT = {
  config: { ...NO_RULES, offer: '', brands: [] },
  pages: { ...UNREAD, read: null },
  links: [CANDLE.link],
  product: null,
  products: [CANDLE, MUG],
}
const rowTo = (link: string) => ({
  id: 'r',
  adsetId: 's',
  creativeId: 'c',
  name: '',
  headline: '',
  text: '',
  link,
})

test.each([
  ['Mug', CANDLE.link, 'Candle'],
  ['Mug', `${MUG.link}/?utm_source=ad`, null],
  ['Mug', 'https://fern.example/sale', null],
  ['Mug', '', null],
  // The Library refers to a product by its slug.
  ['mug', CANDLE.link, 'Candle'],
  // The ad's product is unknown.
  [null, CANDLE.link, null],
])('an ad for %s that leads to "%s" strays to %s', (product, link, stray) => {
  const checks = rowChecks(rowTo(link), product, CONTEXT)
  expect(checks.better).toBe(product ? MUG.link : CANDLE.link)
  const strays = checks.links.filter(({ kind }) => kind === 'other_product')
  expect(strays.map(({ message }) => message)).toEqual(
    stray ? [`The link goes to the page of ${stray}, but this ad is for Mug.`] : [],
  )
})

test('no link to another product is suggested, even if the ad’s own product has no page', () => {
  const products = [CANDLE, MUG, { slug: 'soap', name: 'Soap', link: null }]
  const sites = { domains: ['fern.example'], allowedLinkDomains: [], pageIds: ['1'] }
  const wording = { noExclamation: false, lowercase: false, banned: [] }
  const brands = [{ key: 'fern', name: 'Fern', ...sites, ...wording }]
  const context = { ...CONTEXT, products, config: { ...CONTEXT.config, brands } }
  const row = rowTo(CANDLE.link)
  const soap = rowChecks(row, 'soap', context)
  expect(soap.links).toMatchObject([{ kind: 'other_product' }])
  expect(soap.better).toBeNull()
  const { likely } = rowChecks(row, 'mug', context)
  expect(linkAfterPage(row, '1', likely, context)).toBe(MUG.link)
  const sale = { ...rowTo('https://fern.example/sale'), pageId: '1' }
  expect(linkAfterPage(sale, '1', likely, context)).toBe(sale.link)
  // A shop with a single page may sell the soap there too.
  const home = { ...context, products: [{ ...CANDLE, link: 'https://fern.example/' }, ...products] }
  expect(rowChecks(rowTo('https://www.fern.example'), 'soap', home).links).toEqual([])
})

test('the product of an ad is not guessed before it has been read', () => {
  const context = { ...CONTEXT, product: 'Candle' }
  const straysOf = (product: string | undefined) =>
    rowChecks(rowTo(MUG.link), product, context).links.map(({ kind }) => kind)
  expect(straysOf('')).toEqual(['other_product'])
  expect(straysOf(undefined)).toEqual([])
})
