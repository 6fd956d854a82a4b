import { expect, test } from 'vitest'
import type { z } from 'zod'
import { AdWordsAnswerSchema } from './ad-words.ts'
import { ApprovalHoldSchema } from './approval.ts'
import { BillingPlanChangeSchema } from './billing.ts'
import { BrandLink, brandProfileGaps, UpdateBrandSchema } from './brand.ts'
import { ScriptsRequestSchema } from './creative.ts'
import { DownloadLibrarySchema, RenameLibraryItemSchema } from './library-actions.ts'
import { LibraryListQuery } from './library-query.ts'
import { LibraryTextEditsSchema } from './library-text.ts'
import { StillLiveSchema } from './meta-refusal.ts'
import { MetaAdsDeletedSchema } from './meta-write.ts'
import { PlanRouteSchema } from './plan-route.ts'
import { BooleanQuery, ISO } from './shared.ts'
import { AttachLinkSchema, UploadRoleSchema, UploadRoleTextSchema } from './upload.ts'
import { otherCategoryLabel, variantKeyframes, VariantPinSchema } from './variant.ts'

const step = { do: 'run', from: 'default' }
const line = (text: string) => ({
  clips: [],
  crop: null,
  caps: {
    style: 'box',
    k1: '',
    k2: '',
    fs: 1,
    y: -4,
    lines: [{ id: '1', start: 0, end: 1, text }],
  },
})
const words = {
  names: ['mug (jul 4)', 'blue mug (jul 4)', 'gift (jul 4)'],
  headlines: ['a', 'b', 'c'],
  texts: ['a', 'b', 'c'],
  date: 'jul 4',
  videoType: null,
  product: null,
  offer: null,
  fromScript: true,
}
const variant = { angle: 'reaction', text: 'a', headline: 'a', description: '' }

test.each<[string, z.ZodType, unknown, boolean]>([
  ['a role with a capital', UploadRoleSchema, 'Product', false],
  ['a role text of 81 characters', UploadRoleTextSchema, 'x'.repeat(81), false],
  ['79 characters, a line feed and a letter', UploadRoleTextSchema, `${'x'.repeat(79)}\ny`, false],
  ['a plan route of its kind alone', PlanRouteSchema, { kind: 'this_ad' }, true],
  ['a plan route with a strange field', PlanRouteSchema, { kind: 'this_ad', more: 1 }, false],
  [
    'a step with a strange field',
    PlanRouteSchema,
    { kind: 'this_ad', concept: { ...step, x: 1 } },
    false,
  ],
  [
    'a step with an empty fill',
    PlanRouteSchema,
    { kind: 'this_ad', concept: { ...step, fill: '' } },
    false,
  ],
  ['an empty time', ISO, '', false],
  ['a flag in capitals', BooleanQuery, 'TRUE', false],
  ['a pin beside the picture', VariantPinSchema, { x: 100.5, y: 1 }, false],
  ['a caption of 200 emoji', LibraryTextEditsSchema, line('😀'.repeat(200)), true],
  ['a caption of 201 letters', LibraryTextEditsSchema, line('x'.repeat(201)), false],
  ['a name of 120 emoji', RenameLibraryItemSchema, { name: ` ${'😀'.repeat(120)} ` }, true],
  ['a name of 121 letters', RenameLibraryItemSchema, { name: 'x'.repeat(121) }, false],
  ['a download of nothing', DownloadLibrarySchema, { ids: [] }, false],
  ['a link that is a script', AttachLinkSchema, { url: 'javascript:alert(1)' }, false],
  ['a link without an address', AttachLinkSchema, { url: 'https://' }, false],
  ['a link to a page', AttachLinkSchema, { url: ' https://shop.example/mug ' }, true],
  ['a hold that names no change', ApprovalHoldSchema, { rule: 'publish', changeHash: '' }, false],
  ['a page of 101 items', LibraryListQuery, { first: '101' }, false],
  ['a chat with a space in its id', LibraryListQuery, { ticket: 'a b' }, false],
  ['a brand on plain http', BrandLink, 'http://shop.example', false],
  ['a brand link that is no address', BrandLink, 'https://', false],
  [
    'an order-by day without a theme',
    ScriptsRequestSchema,
    { product: 'mug', orderBy: 'dec 1' },
    false,
  ],
  [
    'an instruction without scripts',
    ScriptsRequestSchema,
    { product: 'mug', instruction: 'x' },
    false,
  ],
  ['an instruction of blanks', ScriptsRequestSchema, { product: 'mug', instruction: '  ' }, true],
  ['plain ad words', AdWordsAnswerSchema, words, true],
  [
    'four plain headlines',
    AdWordsAnswerSchema,
    { ...words, headlines: ['a', 'b', 'c', 'd'] },
    false,
  ],
  [
    'four headlines of a brand',
    AdWordsAnswerSchema,
    { ...words, headlines: ['a', 'b', 'c', 'd'], variants: [variant] },
    true,
  ],
  [
    'a plain text that Meta cuts',
    AdWordsAnswerSchema,
    { ...words, texts: ['a', 'b', 'x'.repeat(126)] },
    false,
  ],
  [
    'an ad name of July 32',
    AdWordsAnswerSchema,
    { ...words, names: ['a (jul 32)', 'b (jul 3)', 'c (jul 3)'] },
    false,
  ],
])('%s', (_, schema, value, valid) => {
  expect(schema.safeParse(value).success).toBe(valid)
})

test.each<[z.ZodType, unknown, unknown]>([
  [MetaAdsDeletedSchema, { ok: true }, { ok: true, dryRun: false }],
  [MetaAdsDeletedSchema, { ok: true, deletedIds: [] }, { ok: true, dryRun: false, deletedIds: [] }],
  [StillLiveSchema, { active_ids: ['7'] }, { activeIds: ['7'] }],
  [UploadRoleSchema, 'product_photo', 'product'],
  [UploadRoleTextSchema, ' \t a\u2028 \n b ', 'a b'],
  [UploadRoleTextSchema, '\t  ', ''],
  [BooleanQuery, undefined, false],
  [BrandLink, ' https://shop.example ', 'https://shop.example'],
  [
    BillingPlanChangeSchema,
    { plan: 'creator' },
    { plan: 'creator', interval: 'month', from: 'app' },
  ],
  [
    LibraryListQuery,
    { first: '100', adsOnly: 'false' },
    {
      first: 100,
      adsOnly: false,
      rejected: false,
      mine: false,
      hideArchived: false,
      sort: 'newest',
    },
  ],
])('the schema in case %# reads $1', (schema, value, read) => {
  expect(schema.parse(value)).toEqual(read)
})

test('an empty update is refused with “Nothing to change”', () => {
  expect(UpdateBrandSchema.safeParse({}).error?.issues).toMatchObject([
    { path: [], message: 'Nothing to change' },
  ])
})

test('an empty field counts as missing', () => {
  const frame = { index: 2, role: 'end' as const }
  expect(variantKeyframes({ keyframes: [{ ...frame, url: '' }], keyframeUrl: 'a.png' })).toEqual([
    { index: 1, role: 'hook', url: 'a.png' },
  ])
  expect(variantKeyframes({ keyframes: [], keyframeUrl: null })).toEqual([])
  expect(otherCategoryLabel('other: candles ')).toBe('candles')
  expect(otherCategoryLabel('other:')).toBeNull()
  expect(brandProfileGaps({ category: ' ', about: 'Mugs' })).toEqual([
    'tagline',
    'category',
    'logo',
  ])
})
