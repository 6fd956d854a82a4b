import { expect, test } from 'vitest'
import { render } from 'vitest-browser-react'
import { eventOf } from '../../testing/records.ts'
import { answer, installServer, refusal } from '../../testing/stand-in-bridge.ts'
import { usePlivan } from '../store/plivan-store.ts'
import { MAX_RECENT_EVENTS } from './apply-events.ts'
import { useTicketActivity } from './use-ticket-activity.ts'

function History({ ticketId }: { ticketId: string }) {
  const { feedEvents, loading, error, reload } = useTicketActivity(ticketId)
  return (
    <button type="button" onClick={() => void reload()}>
      {error ?? (loading ? 'loading' : feedEvents.map(({ id }) => id).join(' '))}
    </button>
  )
}

test('a history shows stored and live events, and another ticket shows its own', async () => {
  let down = false
  installServer((request) => {
    if (down) return refusal(500, 'INTERNAL', 'Oh no')
    return answer({ events: request.includes('/a/') ? [eventOf(1, 'ticket.created', 'a')] : [] })
  })
  usePlivan.setState({ stream: 'open' })
  const screen = await render(<History ticketId="a" />)
  const history = screen.getByRole('button')
  await expect.element(history).toHaveTextContent(/^1$/)

  usePlivan
    .getState()
    .applyEvents([eventOf(1, 'ticket.created', 'a'), eventOf(2, 'agent.asked', 'a')])
  await expect.element(history).toHaveTextContent(/^1 2$/)

  down = true
  await screen.rerender(<History ticketId="b" />)
  await expect.element(history).toHaveTextContent('Oh no')
  down = false
  // A real click would fail if the history had loaded by then and left the button empty.
  history.element().dispatchEvent(new MouseEvent('click', { bubbles: true }))
  await expect.element(history).toHaveTextContent(/^$/)
  // The first ticket's history is kept, so the broken server does not matter.
  down = true
  await screen.rerender(<History ticketId="a" />)
  await expect.element(history).toHaveTextContent(/^1 2$/)
})

test('a history that could not be read loads by itself later', async () => {
  let down = true
  installServer(() =>
    down
      ? refusal(500, 'INTERNAL', 'Oh no')
      : answer({ events: [eventOf(1, 'ticket.created', 'c')] }),
  )
  const screen = await render(<History ticketId="c" />)
  const history = screen.getByRole('button')
  await expect.element(history).toHaveTextContent('Oh no')
  down = false
  await expect.element(history).toHaveTextContent(/^1$/)
})

test('an open history keeps its events and reads the missed ones after a resync', async () => {
  const stored = [eventOf(1, 'ticket.created', 'a')]
  let down = false
  installServer((request) => {
    if (!request.startsWith('GET /api/tickets/a/activity')) {
      return answer({ tickets: [], cursor: 900 })
    }
    return down ? refusal(500, 'INTERNAL', 'Oh no') : answer({ events: stored })
  })
  usePlivan.setState({ stream: 'open' })
  const screen = await render(<History ticketId="a" />)
  const history = screen.getByRole('button')
  const { applyEvents, resync } = usePlivan.getState()
  applyEvents([eventOf(2, 'agent.asked', 'a')])
  await expect.element(history).toHaveTextContent(/^1 2$/)

  applyEvents(
    Array.from({ length: MAX_RECENT_EVENTS }, (_, at) => eventOf(3 + at, 'agent.asked', 'b')),
  )
  applyEvents([eventOf(800, 'agent.asked', 'a')])
  await expect.element(history).toHaveTextContent(/^1 2 800$/)

  stored.push(eventOf(850, 'agent.replied', 'a'))
  await resync()
  await expect.element(history).toHaveTextContent(/^1 2 800 850$/)

  down = true
  await resync()
  applyEvents([eventOf(901, 'agent.asked', 'a')])
  await expect.element(history).toHaveTextContent(/^1 2 800 850 901$/)
})
