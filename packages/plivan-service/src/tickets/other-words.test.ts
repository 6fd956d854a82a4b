import { expect, test } from 'vitest'
import { openShopOf } from '../testing/open-shop.ts'
import { priceOfPlan } from './price.ts'
import { workOfPlan } from './work.ts'

const OWNER = 'new@mail.example'
const [MUG, LAMP] = ['A video of the Speckle mug', 'A video of the Dusk lamp']

/**
 * Messages that mean the same. They begin a chat, answer the question that the request `asked`
 * leads to, or follow the finished request `done`.
 */
const WISHES: { credits: number; said: string[]; asked?: string; done?: string }[] = [
  {
    credits: 225,
    said: [
      LAMP,
      'The mug did really well. Now a video of the lamp.',
      'We sell mugs, lamps and vases. I need a video of the lamp.',
      'We are open from 9 to 5. A video of the lamp',
      'We have 2 shops in Leeds. A video of the lamp, because the mug is sold out',
      'My last video was too short. I need a video of the lamp.',
      'I can’t make videos myself. Do you think you could make one of the lamp?',
      `${LAMP}, easier to read`,
      'Make a video of this: https://mug-shop.example/products/dusk-lamp-wide?variant=8',
    ],
  },
  { credits: 300, said: [`${LAMP}, 20 seconds`, `${LAMP}. It should last 20 seconds.`] },
  { credits: 225, said: [`${LAMP} with calm music`, `I love calm music. ${LAMP}`] },
  {
    credits: 675,
    said: [
      'A video of each of my products',
      'We sell the mug, the lamp and the vase. A video of each.',
    ],
  },
  { credits: 225, said: [`${LAMP} for Christmas`, `${LAMP} for Chritsmas`] },
  {
    asked: MUG,
    credits: 225,
    said: [
      'The second one',
      'Let’s take the second one',
      'The second one sounds good',
      'My wife likes number two',
      'The\u00a0second  o\u00adne, please 😊',
    ],
  },
  {
    asked: MUG,
    credits: 225,
    said: [
      'Monday mornings',
      'Thank you! Monday mornings, please',
      'Maybe something about Monday mornings',
      'How about Monday mornings?',
    ],
  },
  {
    asked: MUG,
    credits: 225,
    said: ['You choose', 'Maybe funny', 'The idea is to film it outside'],
  },
  { asked: MUG, credits: 225, said: ['20% off', 'With 20% off', 'The mug is 20% off'] },
  {
    asked: 'I need a video',
    credits: 0,
    said: ['My scarf', 'My new scarf', 'It’s for my new scarf', 'We have a new scarf'],
  },
  {
    done: `${MUG} and ${LAMP}`,
    credits: 225,
    said: ['The mug for Christmas', 'A Christmas version of the mug'],
  },
  { done: MUG, credits: 0, said: ['How are my ads doing?', 'Which ad sold best?'] },
  { done: MUG, credits: 0, said: ['What did it cost?', 'How much does a change cost?'] },
]

/**
 * Uses a new shop each time, because a second order for the same product makes a different film.
 */
async function endOf(text: string, { asked, done }: (typeof WISHES)[number]) {
  const { control, post, token, create, put, act, hurry, read } = await openShopOf(OWNER)
  await control('billing/plan', { email: OWNER, plan: 'creator' })
  for (const name of ['Speckle mug', 'Dusk lamp', 'Terracotta vase'])
    await post('/api/products', { name, price: 2800, currency: 'USD' }, token)

  const id = done
    ? await put('done', { email: OWNER, request: done })
    : (await create({ request: asked ?? text, autoExecute: !asked })).id
  await hurry(id)
  const { messages, plans: before } = await read(id)
  if (done) await act(id, 'messages', { text })
  if (asked) await act(id, 'answer', { messageId: messages.at(-1)?.id, text })
  await hurry(id)
  const { plans, messages: after } = await read(id)
  const plan = plans[done ? before.length : 0]
  const answer = after.at(-1)
  return plan
    ? { credits: priceOfPlan(plan), made: workOfPlan(plan) }
    : { credits: 0, made: answer?.question?.text ?? answer?.text }
}

test.each(WISHES)('“$said.0” has the same effect in other words', async (wish) => {
  const [first = '', ...others] = wish.said
  const end = await endOf(first, wish)
  expect(end.credits).toBe(wish.credits)
  for (const text of others)
    expect({ text, ...(await endOf(text, wish)) }).toEqual({ text, ...end })
})
