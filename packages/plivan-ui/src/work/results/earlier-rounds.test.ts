import { expect, test } from 'vitest'
import { snapshotOf } from '../../testing/records.ts'
import { variantOf } from '../../testing/ticket-parts.ts'
import { earlierRounds, ticketsOfRound } from './earlier-rounds.ts'
import { reviewCards } from './review-step.ts'

const round = (revision: number, result: object) => ({
  id: `r${revision}`,
  ticketId: 'a',
  revision,
  result: JSON.parse(JSON.stringify(result)),
  finishedAt: '2026-03-02T10:00:00Z',
})
const run = (...ids: string[]) => ({ kind: 'ad_run', variants: ids.map((id) => variantOf(id)) })

test('the results of earlier rounds are kept, including those of jobs', () => {
  const { ticket } = snapshotOf('a')
  const chat = {
    ticket: { ...ticket, variants: [variantOf('now')] },
    results: [
      round(2, run('now')),
      round(1, { kind: 'agent', results: [run('x'), { kind: 'markdown', text: 'Hi' }, run('y')] }),
      round(0, run('first')),
    ],
  }
  const idsOf = (jobItems?: { id: string }[]) =>
    earlierRounds(chat, jobItems).map(({ variants }) => variants.map(({ id }) => id))
  expect(idsOf()).toEqual([['first'], ['x', 'y']])
  // Results of jobs that the chat still lists do not count as an earlier round.
  expect(idsOf([{ id: 'x' }, { id: 'y' }])).toEqual([['first']])
})

test('the pictures of one job are results beside the videos of another', () => {
  const { ticket } = snapshotOf('a')
  const picture = variantOf('picture', { ticketId: 'job-1', step: 'images', media: 'image' })
  const variants = [picture, variantOf('video', { ticketId: 'job-2', step: 'video' })]
  const over = { revision: 0, runId: null, variants, finishedAt: '2026-03-02T10:00:00Z' }
  const cards = ticketsOfRound(ticket, over).flatMap((shown) => reviewCards(shown).cards)
  expect(cards.map(({ id }) => id)).toEqual(['picture', 'video'])
})
