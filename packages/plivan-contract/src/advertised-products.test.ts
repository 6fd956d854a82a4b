import { expect, test } from 'vitest'
import { advertisedProducts } from './advertised-products.ts'

const PRODUCTS = [
  { slug: 'candle', link: 'https://www.fern.example/candle/' },
  { slug: 'table', link: 'https://fern.example/table' },
  { slug: 'small-table', link: 'https://fern.example/table?size=s' },
  { slug: 'chair', link: null },
]
const GROUPS = [
  { productId: 'candle', campaignIds: ['chairs'], archived: true },
  { productId: 'chair', campaignIds: ['chairs'] },
]
const HOME = 'https://fern.example/'

test.each([
  ['its video', { product: 'chair', link: 'https://fern.example/candle' }, ['chair']],
  ['its page', { product: 'gone', link: 'https://fern.example/candle?utm_id=1' }, ['candle']],
  ['a page of several', { link: 'https://fern.example/table' }, ['table', 'small-table']],
  ['its campaign', { link: HOME }, ['chair'], 'chairs'],
  ['nothing', { link: HOME }, []],
  ['nothing, without a creative', null, []],
])('the products of an ad are told by %s', (_, creative, slugs, campaignId = 'others') => {
  const sold = advertisedProducts({ campaignId, creative }, PRODUCTS, GROUPS)
  expect(sold.map(({ slug }) => slug)).toEqual(slugs)
})
