import { expect, test } from 'vitest'
import { z } from 'zod'
import { openShopOf } from '../../testing/open-shop.ts'

const REQUEST = 'A video of the Stone teapot and two pictures of the Speckle mug'

const TakeSchema = z.object({ name: z.string(), wishes: z.object({ tone: z.string().optional() }) })
const ArgsSchema = z.object({
  count: z.number().default(0),
  order: z.object({ takes: z.array(TakeSchema) }).default({ takes: [] }),
})

/** The planned results that a message makes brighter. */
async function changedInPlan(text: string) {
  const { put, read, act, hurry } = await openShopOf()
  const id = await put('plan', { request: REQUEST })
  await act(id, 'messages', { text })
  await hurry(id)
  const { planSteps = [] } = (await read(id)).plans.at(-1) ?? {}
  return planSteps.flatMap(({ args }) => {
    const { count, order } = ArgsSchema.parse(args)
    return Array.from({ length: count }, (_, at) => order.takes[at]?.wishes.tone === 'light')
  })
}

/** The results that are made again after a message at their review. */
async function changedAtReview(text: string) {
  const { put, read, board, act, hurry } = await openShopOf()
  const id = await put('results', { request: REQUEST })
  const { jobs } = (await read(id)).ticket
  const runs = (await board()).filter((run) => jobs.some((job) => job.remoteId === run.remoteId))
  for (const run of runs) {
    const waiting = (await read(run.id)).ticket.variants.filter(
      ({ status }) => status === 'pending',
    )
    const variantIds = waiting.map((each) => each.id)
    await act(run.id, 'variants/decline', { variantIds, message: text })
  }
  await hurry(id)
  const files = await Promise.all(runs.map((run) => read(run.id)))
  const made = files.flatMap(({ ticket }) => ticket.variants)
  return made.filter(({ step }) => step !== 'keyframes').map(({ version }) => version > 1)
}

/**
 * The finished results that a plan makes brighter, even if another change is already waiting for
 * approval.
 */
async function changedByPlan(texts: string[]) {
  const { put, read, act, hurry, library } = await openShopOf()
  const id = await put('done', { request: REQUEST })
  const { items } = await library(`ticket=remote-${id}`)
  for (const text of texts) {
    await act(id, 'messages', { text })
    await hurry(id)
  }
  const { planSteps = [] } = (await read(id)).plans.at(-1) ?? {}
  const takes = planSteps.flatMap(({ args }) => ArgsSchema.parse(args).order.takes)
  return items
    .toSorted((a, b) => a.variantId.localeCompare(b.variantId))
    .map(({ name }) => takes.some((take) => take.name === name && take.wishes.tone === 'light'))
}

test.each([
  ['The first one brighter', [true, false, false]],
  ['Make picture 2 brighter', [false, false, true]],
  ['I like the video, but the pictures should be brighter', [false, true, true]],
  ['Make the teapot video brighter', [true, false, false]],
  ['All but the first one brighter', [false, true, true]],
  ['The last two brighter', [false, true, true]],
  ['Make #2 brighter', [false, true, false]],
  ['One of the pictures is too dark', [false, true, false]],
  ['Two of them are too dark', [true, true, false]],
  ['One of the three is too dark', [true, false, false]],
  ['Keep the first one and make the others brighter', [false, true, true]],
  ['Not the first one, but the others brighter', [false, true, true]],
  ['The last one is great the other two are too dark', [true, true, false]],
])('“%s” means the same results wherever it is written', async (text, changed) => {
  expect(await changedInPlan(text)).toEqual(changed)
  expect(await changedAtReview(text)).toEqual(changed)
  expect(await changedByPlan([text])).toEqual(changed)
  expect(await changedByPlan(['Make the first one slower', text])).toEqual(changed)
})

test('finished results can be named by their titles', async () => {
  const text = 'Make “Speckle mug, just as it is” brighter'
  expect(await changedAtReview(text)).toEqual([false, true, false])
  expect(await changedByPlan([text])).toEqual([false, true, false])
  expect(await changedByPlan(['Make the first one slower', text])).toEqual([false, true, false])
})
