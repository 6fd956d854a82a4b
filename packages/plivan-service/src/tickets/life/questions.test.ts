import { expect, test } from 'vitest'
import { openShopOf } from '../../testing/open-shop.ts'

/** Sends a request and answers the questions that follow. Undefined skips a question. */
async function openChats() {
  const { create, hurry, read, act, post, token } = await openShopOf()
  await post('/api/products', { name: 'Speckle mug, tiny' }, token)
  return async (request: string, ...answers: (string | undefined)[]) => {
    const { id } = await create({ request, autoExecute: true })
    const asked: (string | undefined)[] = []
    for (const text of [...answers, undefined]) {
      await hurry(id)
      const { messages, ticket } = await read(id)
      const { id: messageId, question } = messages.at(-1) ?? {}
      if (ticket.execution.startedAt !== null || !question) break
      asked.push(question.text)
      if (asked.length > answers.length) return { asked, made: undefined }
      const [item] = question.questions ?? []
      const told = item ? { answers: [{ questionId: item.id, text }] } : { text }
      await act(id, 'answer', { messageId, ...(text === undefined ? { skip: true } : told) })
    }
    const args = (await read(id)).plans.at(-1)?.planSteps.at(-1)?.args
    return { asked, made: args?.product_slug ?? args?.shown }
  }
}

const WHICH = 'Which product is this for?'
const PHOTO = 'Do you have a photo of the leather saddle?'
const SADDLE = { name: 'Leather saddle', photo: null }

test('a product that the shop does not have is never replaced by one that it has', async () => {
  const play = await openChats()
  expect(await play('A video of my leather saddle')).toEqual({ asked: [PHOTO], made: undefined })
  const { asked } = await play('A video for my bakery called Crumb')
  expect(asked).toEqual(['Do you have a photo of “Crumb”?'])
  expect((await play('A video for our summer sale')).asked).toEqual([])
  expect(await play('Leather saddle video')).toEqual({ asked: [WHICH], made: undefined })
  expect(await play('Leather saddle video', 'my leather saddle', 'I have none')).toMatchObject({
    asked: [WHICH, PHOTO],
    made: SADDLE,
  })
  expect(await play('A video of my leather saddle', undefined)).toMatchObject({ made: SADDLE })
})

test('a wish that ends in a question mark is no question about prices', async () => {
  const play = await openChats()
  expect(await play('A video of the Dusk lamp with the price?')).toEqual({
    asked: [],
    made: 'dusk-lamp',
  })
})

test('the answer to a request for a photo may name a product of the shop instead', async () => {
  const play = await openChats()
  expect(await play('A video of my leather saddle', 'Sorry, the Dusk lamp')).toEqual({
    asked: [PHOTO],
    made: 'dusk-lamp',
  })
})

test('with two mugs in the shop, the planner asks which one is meant', async () => {
  const play = await openChats()
  for (const request of ['A video of the mug', 'A video of the Dusk lamp and the mug']) {
    expect(await play(request, 'the tiny one')).toEqual({
      asked: [WHICH],
      made: 'speckle-mug-tiny',
    })
  }
  expect(await play('A video of the mug', 'Speckle')).toEqual({
    asked: [WHICH],
    made: 'speckle-mug',
  })
  expect((await play('A video of the lamp, mug beside it', undefined)).asked).toEqual([])
  // If the question is skipped, the planner picks one of the products.
  expect(await play('A video of the mug', undefined)).toMatchObject({
    made: expect.stringMatching(/^speckle-mug/),
  })
})

test('without a choice the planner picks a product, and “both” makes both', async () => {
  const email = 'new@mail.example'
  const { create, hurry, read, act, post, token, control } = await openShopOf(email)
  await control('billing/plan', { email, plan: 'creator' })
  const plan = async (request: string, which?: string) => {
    const { id } = await create({ request })
    for (;;) {
      await hurry(id)
      const { messages, plans } = await read(id)
      const { id: messageId, question } = messages.at(-1) ?? {}
      const text = question?.text?.endsWith(WHICH) ? which : undefined
      if (question) await act(id, 'answer', { messageId, ...(text ? { text } : { skip: true }) })
      else
        return {
          told: plans[0]?.brief,
          made: plans[0]?.planSteps.flatMap(({ args }) => args.product_slug ?? []),
        }
    }
  }
  await post('/api/products', { name: 'Oak board' }, token)
  expect(await plan('Make a video')).toMatchObject({ made: ['oak-board'] })
  await post('/api/products', { name: 'Gift voucher' }, token)
  expect(await plan('Make a video')).toMatchObject({
    made: ['oak-board'],
    told: expect.stringMatching(/^I chose the Oak board\./),
  })
  for (const [request, which] of [
    ['A picture of each of my products', undefined],
    ['Make a video', 'The oak board and the voucher'],
    ['A video with calm music', 'Both'],
    ['A picture with the price', 'Both'],
    ['One video of the oak board and the voucher', 'Both'],
    ['Two pictures of the oak board and the voucher together', 'Both'],
  ] as const) {
    expect(await plan(request, which)).toMatchObject({ made: ['oak-board', 'gift-voucher'] })
  }
  expect(await plan('A video with 20% off', 'Both')).toMatchObject({ made: [] })
  await post('/api/products', { name: 'Tea towel' }, token)
  const three = 'One video of the oak board, the voucher and the towel'
  expect(await plan(three, 'The board and the towel')).toMatchObject({
    made: ['oak-board', 'tea-towel'],
  })
  const together = 'A picture with the oak board and the voucher together'
  expect(await plan(together, 'The voucher')).toMatchObject({ made: ['gift-voucher'] })
  expect(await plan(together, undefined)).toMatchObject({ made: ['oak-board'] })
})

test('a request in another language is answered with what to do', async () => {
  const { create, hurry, read } = await openShopOf()
  const { id } = await create({ request: 'סרטון לחנות שלי' })
  await hurry(id)
  expect((await read(id)).messages.at(-1)?.text).toMatch(/^I understand English only\. Tell me/)
})

test.each([
  ['24-hour sale', true],
  ['Save 20% this week', true],
  ['Cosy kitchen', false],
])('“%s” as the idea of a picture is written on it: %s', async (text, isWritten) => {
  const { create, hurry, read, act } = await openShopOf()
  const { id } = await create({ request: 'A picture of the Speckle mug' })
  await hurry(id)
  await act(id, 'answer', { messageId: (await read(id)).messages.at(-1)?.id, text })
  await hurry(id)
  const [plan] = (await read(id)).plans
  expect(plan?.inYourWords).toEqual([text])
  expect(plan?.brief?.includes(`It says “${text}”`)).toBe(isWritten)
})
