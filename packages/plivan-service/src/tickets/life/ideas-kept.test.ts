import { expect, test } from 'vitest'
import { z } from 'zod'
import { openShopOf } from '../../testing/open-shop.ts'

const ArgsSchema = z.object({ ideas: z.array(z.string()).default([]) })

/** The ideas of a chat's plan after some messages. Null in `texts` skips a question. */
async function ideasAfter(request: string, texts: readonly (string | null)[]) {
  const { create, hurry, read, act } = await openShopOf()
  const { id } = await create({ request })
  const planned = async () =>
    ((await read(id)).plans.at(-1)?.planSteps ?? []).flatMap(
      ({ args }) => ArgsSchema.parse(args).ideas,
    )
  await hurry(id)
  async function skip() {
    const last = (await read(id)).messages.at(-1)
    if (last?.question) await act(id, 'answer', { messageId: last.id, skip: true })
  }
  await skip()
  await hurry(id)
  const first = await planned()
  for (const text of texts) {
    await (text === null ? skip() : act(id, 'messages', { text }))
    await hurry(id)
  }
  // The number that each idea had in the first plan, or 0 for a new idea.
  return (await planned()).map((idea) => first.indexOf(idea) + 1)
}

test.each([
  [['Drop the first'], [2, 3]],
  [['Without the second'], [1, 3]],
  [['I don’t like the first idea'], [2, 3]],
  [['dont like the 2nd idea… 1 n 3 r cute'], [1, 3]],
  [['Only the second one'], [2]],
  [['The first one 10 seconds'], [1, 2, 3]],
  [
    ['Drop the first', 'One of them with 20% off', 'Brighter'],
    [0, 3],
  ],
  [
    ['The first one for the lamp', 'Without the lamp'],
    [2, 3],
  ],
  [
    ['Drop the last one', 'One more'],
    [1, 2, 0],
  ],
  [
    ['Swap the first and the last', 'Drop the first'],
    [2, 1],
  ],
  [
    ['I don’t like these ideas', null],
    [0, 0, 0],
  ],
])('each video of a plan keeps its idea after %j', async (texts, ideas) => {
  expect(await ideasAfter('Three videos of the Speckle mug', texts)).toEqual(ideas)
})

test('of ten videos eight are planned, of which each can be dropped', async () => {
  const request = 'Ten videos of the Speckle mug'
  expect(await ideasAfter(request, ['Drop the first'])).toEqual([2, 3, 4, 5, 6, 7, 8])
})

test('pictures that say the same keep what each of them shows', async () => {
  const request = 'Three pictures of the Speckle mug saying “Sale”'
  expect(await ideasAfter(request, ['Drop the first', 'Brighter'])).toEqual([2, 3])
})
