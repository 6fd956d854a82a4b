import { expect, test } from 'vitest'
import { openShopOf } from '../../testing/open-shop.ts'

test.each([
  ['A video for my winter yoga course', false, 'Autumn yoga course', /“winter yoga course”/],
  ['A video for my lovely yoga course', false, 'Autumn yoga course', undefined],
  [
    'A video for my course “Strong backs”, starts 14 September',
    true,
    'Strong backs',
    /14 September/,
  ],
])('“%s”, with a photo: %s, is of the %s', async (request, hasPhoto, name, told) => {
  const { create, hurry, read, upload, post, token } = await openShopOf()
  await post('/api/products', { name: 'Autumn yoga course' }, token)
  const attachmentIds = hasPhoto ? [(await upload('IMG_2041.png', 'image/png')).id] : []
  const { id } = await create({ request, attachmentIds, autoExecute: true })
  await hurry(id)
  const { plans, ticket } = await read(id)
  expect(plans[0]?.planSteps.at(-1)?.args).toMatchObject({ shown: { name } })
  expect(ticket.execution.status === 'idle').toBe(told !== undefined)
  expect(plans[0]?.brief).toMatch(told ?? '')
})
