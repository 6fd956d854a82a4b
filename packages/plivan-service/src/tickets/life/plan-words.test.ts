import { expect, test } from 'vitest'
import { openShopOf } from '../../testing/open-shop.ts'
import { productInWords } from './plan-words.ts'

test.each([
  ['Hearth candle', 'the Hearth candle'],
  ['Luna', 'Luna'],
  ['My product', 'My product'],
])('the product “%s” is spoken of as “%s”', (name, words) => {
  expect(productInWords({ name })).toBe(words)
})

test('a plan names only the price that was asked for, as it was written', async () => {
  const { create, hurry, read } = await openShopOf()
  const briefOf = async (request: string) => {
    const { id } = await create({ request: `${request} that says “Slow evenings”` })
    await hurry(id)
    return (await read(id)).plans.at(-1)?.brief ?? ''
  }
  expect(await briefOf('A video of the Hearth candle')).toContain('the price, $28.')
  for (const price of ['149,50 kr', '99 DKK', '49 zł', 'CHF 49']) {
    const brief = await briefOf(`The price is ${price}. A video of the Hearth candle`)
    expect(brief).toContain(`the price, ${price}.`)
    expect(brief).not.toContain('$28')
  }
})

test.each([
  ['A picture for Valentine’s Day', 'Be mine', '“Be mine”.'],
  ['A video for Valentine’s Day', 'Happy Valentine’s', '“Happy Valentine’s”.'],
  ['A picture for Easter with 20% off', 'Happy Easter', '“Happy Easter” “20% off”.'],
  ['A picture with 20% off', '20% off today', '“20% off today”.'],
  ['A picture for Easter with 20% off', 'Eggs and light', '“Eggs and light” “Easter: 20% off”.'],
])('%s that says “%s” adds only the details that these words lack', async (what, words, says) => {
  const { create, hurry, read } = await openShopOf()
  const { id } = await create({ request: `${what} that says “${words}”, of the Dusk lamp` })
  await hurry(id)
  expect((await read(id)).plans.at(-1)?.brief).toContain(`It says ${says}`)
})

test.each([
  ['for Easter', 'Add “Free shipping”', '“Free shipping” “Easter”.'],
  ['for Easter', 'Change the text to “Free shipping”', '“Free shipping”.'],
  ['that says “Hello there.”', '“Hello there” without a dot', '“Hello there”.'],
])('a picture %s, and then “%s”, says %s', async (what, text, says) => {
  const { create, hurry, read, act } = await openShopOf()
  const { id } = await create({ request: `A picture of the Dusk lamp ${what}, by the sea` })
  await hurry(id)
  await act(id, 'messages', { text })
  await hurry(id)
  expect((await read(id)).plans.at(-1)?.brief).toContain(`It says ${says}`)
})

test.each([
  ['Two videos', 'Make the second one shorter', false],
  ['A video', 'Another one, 10 seconds', false],
  ['Two videos', 'The second one 10 seconds, same music', false],
  ['A video', 'A shorter one too', true],
])(
  '%s of the Dusk lamp, and then “%s”: both videos say the same: %s',
  async (what, text, isSame) => {
    const { create, hurry, read, act } = await openShopOf()
    const { id } = await create({ request: `${what} of the Dusk lamp` })
    await hurry(id)
    await act(id, 'answer', { messageId: (await read(id)).messages.at(-1)?.id, skip: true })
    await hurry(id)
    await act(id, 'messages', { text })
    await hurry(id)
    const brief = (await read(id)).plans.at(-1)?.brief ?? ''
    const [long, short] = [...brief.matchAll(/\((15|10) seconds\): (“.+?”)/g)].map(
      (told) => told[2],
    )
    expect(short).toBeDefined()
    expect(short === long).toBe(isSame)
  },
)

test('a plan says what all its videos open with, also after the one named after it was dropped', async () => {
  const { create, hurry, read, act } = await openShopOf()
  const { id } = await create({ request: 'Three videos of the Speckle mug with 20% off' })
  await hurry(id)
  await act(id, 'answer', { messageId: (await read(id)).messages.at(-1)?.id, skip: true })
  await hurry(id)
  await act(id, 'messages', { text: 'Drop the first' })
  await hurry(id)
  expect((await read(id)).plans.at(-1)?.brief).toContain('All of them open with “20% off”.')
})

test.each([
  ['with 20% off', true],
  ['with 20% off, without text', false],
  ['one of them with 20% off', false],
])('the plan for two videos, %s, says that all of them open with it: %s', async (how, isShared) => {
  const { create, hurry, read, act } = await openShopOf()
  const { id } = await create({ request: `Two videos of the Speckle mug, ${how}` })
  await hurry(id)
  await act(id, 'answer', { messageId: (await read(id)).messages.at(-1)?.id, skip: true })
  await hurry(id)
  const brief = (await read(id)).plans.at(-1)?.brief
  expect(brief?.includes('All of them open with “20% off”.')).toBe(isShared)
})

test('a video for Easter with a discount names the day only once', async () => {
  const { create, hurry, read, act } = await openShopOf()
  const { id } = await create({ request: 'A video of the Speckle mug for Easter with 20% off' })
  await hurry(id)
  await act(id, 'answer', { messageId: (await read(id)).messages.at(-1)?.id, skip: true })
  await hurry(id)
  expect((await read(id)).plans.at(-1)?.brief?.match(/Easter/g)).toHaveLength(1)
})
