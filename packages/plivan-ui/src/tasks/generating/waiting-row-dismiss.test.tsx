import { expect, test } from 'vitest'
import { render } from 'vitest-browser-react'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { cardOf, snapshotOf } from '../../testing/records.ts'
import { answer, installServer, refusal } from '../../testing/stand-in-bridge.ts'
import { runOf } from '../../testing/ticket-parts.ts'
import { workOfChats } from '../../work/jobs/chat-work.ts'
import { jobsOf } from '../../work/jobs/job.ts'
import { WaitingRowDismiss } from './waiting-row-dismiss.tsx'

test('dismissing the question of one job does not stop the others', async () => {
  const asks = { execution: runOf('waiting_input'), needsInput: true }
  const chat = cardOf('a', { remoteId: 'remote-a', ...asks })
  const part = { parentRemoteId: 'remote-a' }
  const tickets = { a: chat, b: cardOf('b', { ...part, ...asks }), c: cardOf('c', part) }
  usePlivan.setState({ tickets })
  const [job] = jobsOf(workOfChats(tickets), { products: [], questions: {} }, Date.now())
  const paused: string[] = []
  installServer((request) => {
    if (!request.startsWith('POST')) return refusal(404, 'NOT_FOUND')
    paused.push(request)
    return answer(snapshotOf('b', 2))
  })
  const screen = await render(job && <WaitingRowDismiss job={job} />)
  await screen.getByRole('button').click()
  await expect.poll(() => paused).toEqual(['POST /api/tickets/b/pause'])
})
