import { expect, test } from 'vitest'
import { openShopOf } from '../../testing/open-shop.ts'

const TWO = 'Two videos of the Dusk lamp'
const MIXED = 'A video of the Stone teapot and two pictures of the Speckle mug'
const [slow, light, dark] = [{ pace: 'slow' }, { tone: 'light' }, { tone: 'dark' }]
const both = { ...slow, ...light }

/** Opens a chat with finished results, and reads what the waiting plan would change about each. */
async function openFinished(request: string) {
  const { put, read, act, hurry, library, upload } = await openShopOf()
  const id = await put('done', { request })
  const { items } = await library(`ticket=remote-${id}`)
  const made = items.toSorted((a, b) => a.variantId.localeCompare(b.variantId))
  return {
    made,
    upload,
    write: async (text: string, more = {}) => {
      await act(id, 'messages', { text, ...more })
      await hurry(id)
    },
    brief: async () => (await read(id)).plans.at(-1)?.brief,
    planned: async () => {
      const { change, planSteps = [] } = (await read(id)).plans.at(-1) ?? {}
      expect(change).toBeTruthy()
      const steps = JSON.parse(JSON.stringify(planSteps.filter(({ cost }) => cost === 'paid')))
      return made.map(({ name }) => {
        const isOf = (take: { name: string }) => take.name === name
        const args = steps.find((step: typeof steps) => step.args.order.takes.some(isOf))?.args
        const { tone, pace, seconds } = args?.order.takes.find(isOf).wishes ?? {}
        return { wishes: args ? { tone, pace, seconds } : null, photo: args?.shown.photo }
      })
    },
  }
}

test.each([
  [TWO, ['The first one slower', 'The second one brighter'], [slow, light]],
  [TWO, ['The second one brighter', 'The second one also slower'], [null, both]],
  [TWO, ['Both brighter', 'The first one slower'], [both, light]],
  [TWO, ['The first one slower', 'Both brighter'], [both, light]],
  [TWO, ['Both brighter', 'No, only the second one slower'], [null, both]],
  [TWO, ['The second one should say Lights on', 'The second one slower'], [null, slow]],
  // A refused note changes nothing, and the next one builds on the plan that was kept.
  [
    TWO,
    ['The first one slower', 'The third one brighter', 'And darker'],
    [{ ...dark, ...slow }, null],
  ],
  [
    TWO,
    ['The first one slower', 'Only the second one', 'Make them darker'],
    [{ ...dark, ...slow }, dark],
  ],
  [TWO, ['The first one slower', 'Make the second one again'], [slow, null]],
  // A plan for something new is changed as a whole.
  [TWO, ['A new video with the text Good night', 'The second one brighter'], [null, light]],
  [MIXED, ['The teapot slower', 'And the mug brighter'], [slow, light, light]],
  [MIXED, ['Change the music of the teapot video'], [{}, null, null]],
  [MIXED, ['The second one brighter', 'The teapot for $20'], [{}, light, null]],
  [MIXED, ['The teapot shorter', 'The second one brighter'], [{ seconds: 7 }, light, null]],
  [MIXED, ['The video slower', 'The last one brighter'], [slow, null, light]],
  [MIXED, ['The teapot slower', 'The teapot and the mug brighter'], [both, light, light]],
  [MIXED, ['The video slower', 'The picture and the video brighter'], [both, light, light]],
  // The first picture is square already.
  [MIXED, ['Make the pictures square', 'The second picture brighter'], [null, null, light]],
  [MIXED, ['The pictures brighter', 'The first one darker'], [null, dark, light]],
  [MIXED, ['The second picture brighter', 'Make the picture darker'], [null, null, dark]],
])('of “%s”, %j changes each result as asked', async (request, texts, changed) => {
  const { write, planned } = await openFinished(request)
  for (const text of texts) await write(text)
  expect((await planned()).map(({ wishes }) => wishes)).toEqual(changed)
})

test('a title means its own result, even while a plan for another one waits', async () => {
  const { made, write, planned } = await openFinished(TWO)
  await write(`Make “${made[0]?.name}” slower`)
  await write(`Make “${made[1]?.name}” brighter`)
  expect((await planned()).map(({ wishes }) => wishes)).toEqual([slow, light])
})

test('“the other photo” means the attached photo, not a result', async () => {
  const { write, planned, upload } = await openFinished(TWO)
  const { id } = await upload('IMG_1.png', 'image/png')
  await write('Use the other photo', { attachmentIds: [id] })
  const photo = expect.stringContaining(id)
  expect(await planned()).toMatchObject([{ photo }, { photo }])
})

test('a photo stays with the result that it came for', async () => {
  const { write, planned, upload } = await openFinished(TWO)
  const { id } = await upload('IMG_1.png', 'image/png')
  await write('Use this photo for the first one', { attachmentIds: [id] })
  const [before] = await planned()
  await write('The second one brighter')
  const [first, second] = await planned()
  expect(first).toEqual(before)
  expect(second?.wishes).toEqual(light)
  expect(second?.photo).not.toBe(before?.photo)
})

test.each([
  [[], 'The second one brighter', [null, light]],
  [['The first one brighter'], 'Make the second one brighter', [null, light]],
  [['The first one brighter'], 'Make the first one darker', [{ ...slow, ...dark }, null]],
  [['The first one darker'], 'Make it as bright as the second one', [both, null]],
])(
  'after %j and “Slower” on the first one, “%s” means the one that it names',
  async (before, text, changed) => {
    const { made, write, planned } = await openFinished(TWO)
    for (const earlier of before) await write(earlier)
    await write('Slower', { quote: { variantId: made[0]?.variantId, version: 1 } })
    await write(text)
    expect((await planned()).map(({ wishes }) => wishes)).toEqual(changed)
  },
)

test('a change of another result names the plan that it replaces', async () => {
  const { made, write, brief } = await openFinished(TWO)
  await write('A picture of the Speckle mug that says “Hello”')
  const replaced = ['Hello', `Changes to ${made[0]?.name}`]
  for (const [at, { variantId }] of made.entries()) {
    await write('Slower', { quote: { variantId, version: 1 } })
    expect(await brief()).toContain(`“${replaced[at]}”, is dropped`)
  }
  await write('And brighter')
  expect(await brief()).not.toContain('dropped')
})
