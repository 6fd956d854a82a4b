import { expect, test } from 'vitest'
import { openShopOf } from '../testing/open-shop.ts'

const OWNER = 'new@mail.example'

/**
 * What owners say without ordering or changing anything. Mistaking it for an order would cost them
 * credits, because this shop pays without being asked.
 */
const TALK = {
  plan: [
    'Great, let’s do it',
    'Hmm, I’m not sure about this yet',
    'My daughter made the mug',
    'The mug is our bestseller',
    'I thought it would be cheaper',
    'How long does it take?',
    'Can I use it for Facebook too?',
    'Never mind',
    'Cancel. Doing mugs next month',
    'Not yet',
    'Make it wide. No wait, leave it as it is',
    'My husband thinks it should be square, but I like it tall',
  ],
  question: [
    'What does it cost?',
    'I don’t understand the question',
    'Do you have other ideas?',
    'Is there a cheaper option?',
    'Hold on',
    'Stop',
  ],
  done: [
    'My customers will love it',
    'It’s not what I expected',
    'How much is a change?',
    'Why is there no music?',
    'Let me show my team first',
    'Sold three already!',
    'Delete it',
    'Much better, thanks',
    'One of each is enough',
    '30 seconds is overkill',
    'Make it brighter. No, leave it',
    'Does it show the price? The mug costs $28',
  ],
}

test.each(Object.entries(TALK))('ordinary talk beside a %s starts nothing', async (state, said) => {
  const { control, post, token, put, act, hurry, read } = await openShopOf(OWNER)
  await control('billing/plan', { email: OWNER, plan: 'creator' })
  await post('/api/products', { name: 'Speckle mug', price: 2800, currency: 'USD' }, token)
  await post('/api/settings/spend-approval', { ask: false }, token, 'PUT')
  for (const text of said) {
    const id = await put(state, { email: OWNER, request: 'A video of the Speckle mug' })
    const before = await read(id)
    const messageId = before.messages.at(-1)?.id
    await (state === 'question'
      ? act(id, 'answer', { messageId, text })
      : act(id, 'messages', { text }))
    await hurry(id)
    const { plans, ticket } = await read(id)
    const left = { text, plans: plans.length, status: ticket.execution.status }
    expect(left).toEqual({
      text,
      plans: before.plans.length,
      status: before.ticket.execution.status,
    })
  }
})
