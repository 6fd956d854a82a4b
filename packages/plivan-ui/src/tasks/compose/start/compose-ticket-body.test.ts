import { CreateTicketSchema } from '@plivan/contract/records/ticket-create.ts'
import { expect, test } from 'vitest'
import { chatTitle } from './chat-title.ts'
import { type ComposeInput, composeTicketBody } from './compose-ticket-body.ts'

const LONG =
  'Three videos of the mug for everybody who gets up before the others do and likes it that way'

test.each([
  ['  Make it   warm!  And short.', 'Make it warm!'],
  ['Format 9:16 for the mug', 'Format 9:16 for the mug'],
  [LONG, `${LONG.slice(0, -' way'.length)}…`],
  [`${LONG}. Thanks.`, `${LONG.slice(0, -' way'.length)}…`],
  ['x'.repeat(100), `${'x'.repeat(89)}…`],
  [' \n ', 'New chat'],
])('a chat that begins with %j is called %j', (words, title) => {
  expect(chatTitle(words)).toBe(title)
  expect(title.length).toBeLessThanOrEqual(90)
})

const NOTHING: ComposeInput = {
  words: '',
  template: null,
  templateFiles: { clip: null },
  edit: null,
  projectId: null,
  products: [],
  attachmentIds: [],
  attachmentRoles: {},
  attachmentRoleTexts: {},
}
const TEMPLATE = { id: 'evening', name: 'Evening, sorted', prompt: 'Like this' }
const EXAMPLE = { ...TEMPLATE, example: true }
const NORA = { brand: 'Nora', format: 'unboxing', hook: 'Wait for it' }
const CLIP = { clip: 'Evening.mp4' }

test.each<[string, Partial<ComposeInput>, string[], object]>([
  ['files alone', { attachmentIds: ['a'] }, ['Make an ad from the attached files.'], {}],
  [
    'a product of the account',
    { words: 'Two videos', products: [{ name: 'Speckle mug', slug: 'speckle-mug' }] },
    ['Two videos', 'Product: Speckle mug (slug speckle-mug)'],
    { chatProduct: { product: 'speckle-mug', productName: 'Speckle mug' } },
  ],
  [
    'a photo of a product',
    { attachmentIds: ['a'], products: [{ name: 'mug.png', slug: null }] },
    ['Product: mug.png (in the attached photo)'],
    { attachmentIds: ['a'] },
  ],
  [
    'an example',
    { template: EXAMPLE },
    ['Make: 1 video', 'Make it like the example ad “Evening, sorted”.'],
    { labels: ['template:evening'], title: 'Like “Evening, sorted”' },
  ],
  [
    'an example and words that say what to make',
    { template: EXAMPLE, words: 'Four pictures' },
    ['Four pictures', 'Make it like the example ad “Evening, sorted”.'],
    {},
  ],
  [
    'a template with its film',
    { template: TEMPLATE, templateFiles: CLIP, attachmentIds: ['a'] },
    ['Make: 1 video', 'Follow the attached video “Evening.mp4”.'],
    { labels: ['template:evening'] },
  ],
  [
    'a template that stands for another brand’s ad',
    { template: { ...TEMPLATE, ad: NORA }, templateFiles: CLIP },
    ['Make: 1 video', 'Make it like Nora\'s unboxing ad: "Wait for it"'],
    {},
  ],
  [
    'an edit of a Library item',
    { words: 'Brighter', edit: { assetId: 'i1', name: 'Mug' } },
    ['Brighter'],
    { referenceAssetId: 'i1', labels: ['library-edit'], title: 'Mug: Brighter' },
  ],
])('%s leads to a valid request', (_, input, lines, fields) => {
  const body = composeTicketBody({ ...NOTHING, ...input })
  expect(body.request).toBe(lines.join('\n\n'))
  expect(body).toMatchObject(fields)
  // The server has only the films of its own examples.
  expect(body.exampleAdId).toBe(input.template?.example && 'evening')
  expect(CreateTicketSchema.safeParse(body).success).toBe(true)
})

test('only attached files are sent with a role, and only "other" with a description', () => {
  const roles = { a: 'logo', b: 'other', gone: 'person' } as const
  const body = composeTicketBody({
    ...NOTHING,
    attachmentIds: ['a', 'b'],
    attachmentRoles: roles,
    attachmentRoleTexts: { a: 'Our seal', b: 'The shelf' },
  })
  expect(body).toMatchObject({
    attachmentRoles: { a: 'logo', b: 'other' },
    attachmentRoleTexts: { b: 'The shelf' },
  })
  expect(composeTicketBody(NOTHING)).not.toHaveProperty('attachmentRoles')
})
