import type { ExecutionVideo } from '@plivan/contract/records/execution.ts'
import { expect, test } from 'vitest'
import { render } from 'vitest-browser-react'
import { page } from 'vitest/browser'
import { useUiStore } from '../../../frame/ui-store.ts'
import { cardOf, snapshotOf } from '../../../testing/records.ts'
import { answer, installServer } from '../../../testing/stand-in-bridge.ts'
import { runOf } from '../../../testing/ticket-parts.ts'
import { NotMadeVideos } from './not-made-videos.tsx'

const missing = (index: number, creditsAgain: number): ExecutionVideo => ({
  index,
  state: 'not_made',
  name: `Video ${index}`,
  media: 'video',
  ticketRemoteId: 'job',
  creditsAgain,
})

test('a missing video is made again once, and only if the credits cover it', async () => {
  const sent: unknown[] = []
  installServer((request, body) => {
    if (request.startsWith('GET /api/credits')) {
      return answer({ source: 'zorvel', balance: 20, prices: { image: 90, video: 300 }, rows: [] })
    }
    if (!request.endsWith('/make-again')) return answer(snapshotOf('a', 2))
    sent.push(body)
    // Never resolves, so the first request is still in progress at the second press.
    return new Promise<never>(() => {})
  })
  const execution = runOf('done', { videos: [missing(1, 50), missing(2, 0)] })
  await render(<NotMadeVideos parent={cardOf('a', { execution })} />)
  const buttons = page.getByRole('button', { name: 'Make it again' })

  await buttons.first().click()
  await expect.poll(() => useUiStore.getState().creditsBuyNeed).toBe(50)
  expect(sent).toEqual([])

  await buttons.nth(1).dblClick()
  await expect.poll(() => sent).toEqual([{ videos: [2] }])
})
