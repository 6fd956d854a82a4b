import { expect, test } from 'vitest'
import type { UploadAdSet, UploadCampaign } from '../../campaigns/entry/upload-list.ts'
import { libraryItemOf } from '../../testing/library-items.ts'
import {
  filterCampaigns,
  orderCampaigns,
  commonProduct,
  guessedAdSet,
  markMatches,
} from './upload-choices.ts'

const MUG = { slug: 'mug', link: 'https://fern.example/mug' }
const adSetOf = (id: string, ads: number, more: Partial<UploadAdSet> = {}): UploadAdSet => ({
  id,
  name: id,
  campaignId: '',
  audience: '',
  ads,
  on: true,
  productId: '',
  links: [],
  ...more,
})
const campaignOf = (
  name: string,
  status: UploadCampaign['status'],
  ...adSets: UploadAdSet[]
): UploadCampaign => ({ id: name, name, group: 'Ceramics', status, adSets })

const CAMPAIGNS = [
  campaignOf('Old mugs', 'paused', adSetOf('paused', 9, { productId: 'mug' })),
  campaignOf('Empty', 'active'),
  campaignOf('New vases', 'learning', adSetOf('vase', 5)),
  campaignOf('Lamps', 'active', adSetOf('lamp', 7, { productId: 'lamp', links: [MUG.link] })),
  campaignOf(
    'Mugs',
    'active',
    adSetOf('few', 1, { productId: 'mug' }),
    adSetOf('many', 3, { links: ['https://www.fern.example/mug/?utm_source=facebook'] }),
    adSetOf('off', 8, { productId: 'mug', on: false }),
  ),
]

test('running campaigns of the same product come first, and its fullest ad set is chosen', () => {
  const names = orderCampaigns(CAMPAIGNS, MUG).map(({ name }) => name)
  expect(names).toEqual(['Mugs', 'Lamps', 'New vases', 'Old mugs'])
  expect(guessedAdSet(CAMPAIGNS, MUG)?.id).toBe('many')
  expect(guessedAdSet(CAMPAIGNS, null)).toBeUndefined()
})

test('every word of a search must occur in the names of campaign and group', () => {
  expect(filterCampaigns(CAMPAIGNS, ' ceram  MUGS').map(({ name }) => name)).toEqual([
    'Old mugs',
    'Mugs',
  ])
  expect(markMatches('Old mugs', 'mug o')).toEqual([
    { text: 'O', hit: true },
    { text: 'ld ', hit: false },
    { text: 'mug', hit: true },
    { text: 's', hit: false },
  ])
  expect(markMatches('Bananas', 'ana')).toEqual([
    { text: 'B', hit: false },
    { text: 'anana', hit: true },
    { text: 's', hit: false },
  ])
})

test('creatives of two products have no product in common', () => {
  const [mug, lamp] = ['mug', 'lamp'].map((product) => libraryItemOf(product, { product }))
  expect(commonProduct([mug, mug].flatMap((item) => item ?? []))).toBe('mug')
  expect(commonProduct([mug, lamp].flatMap((item) => item ?? []))).toBeNull()
})
