import { expect, test } from 'vitest'
import { CreateTicketSchema } from './ticket-create.ts'

const change = { action: 'pause', adId: '1' }
const recreate = { product: 'mug', productName: 'Mug', count: 1 }

/** The paths at which a body is refused, in order. */
const refusals = (body: object) =>
  CreateTicketSchema.safeParse({ request: 'An ad', ...body }).error?.issues.map((issue) =>
    issue.path.join('.'),
  ) ?? []

test.each([
  [{ adChange: change, autoExecute: true }, ['autoExecute']],
  [
    { adChange: change, referenceAssetId: 'a1', exampleAdId: 'e1' },
    ['referenceAssetId', 'exampleAdId', 'exampleAdId'],
  ],
  [{ recreate }, ['recreate']],
  [{ recreate, referenceAssetId: 'a1' }, []],
  [{ recreate: { ...recreate, count: 11 }, referenceAssetId: 'a1' }, ['recreate.count']],
  [
    { recreate: { ...recreate, productName: '  ' }, referenceAssetId: 'a1' },
    ['recreate.productName'],
  ],
  [{ attachmentIds: Array.from({ length: 21 }, String) }, ['attachmentIds']],
  [{ labels: ['x'.repeat(41)] }, ['labels.0']],
  [{ request: 'x'.repeat(20_000) }, []],
  [{ request: 'x'.repeat(20_001) }, ['request']],
  [{ attachmentRoles: { elsewhere: 'logo' } }, []],
])('%j is refused at %j', (body, paths) => {
  expect(refusals(body)).toEqual(paths)
})

test.each([
  ['Two\u00a0 videos\tof the o\u00adne', 'Two videos of the one'],
  ['Make:\n  - 1 video  of it\n\t- 2 pictures', 'Make:\n  - 1 video of it\n\t- 2 pictures'],
  ['It  says “S  A  L  E”', 'It says “S  A  L  E”'],
  // macOS puts a narrow no-break space into the names of screenshots.
  ...['Product: Shot 9.41\u202fAM.png (in the attached photo)'].map((line) => [line, line]),
  ['👩‍🚀 می‌خواهم', '👩‍🚀 می‌خواهم'],
])('%j is kept as %j', (request, kept) => {
  expect(CreateTicketSchema.parse({ request }).request).toBe(kept)
})

test('fields that a new chat leaves out get their defaults', () => {
  expect(CreateTicketSchema.parse({ request: 'An ad' })).toEqual({
    request: 'An ad',
    priority: 'medium',
    labels: [],
    attachmentIds: [],
    autoExecute: false,
  })
})
