import { expect, test } from 'vitest'
import { renderHook } from 'vitest-browser-react'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { libraryItemOf } from '../../testing/library-items.ts'
import { cardOf } from '../../testing/records.ts'
import { runOf, variantOf } from '../../testing/ticket-parts.ts'
import { useWorkInMaking } from '../../work/jobs/work-in-making.ts'
import { reviewQueue } from '../../work/results/review-queue.ts'
import { useGridTiles } from '../grid/use-grid-tiles.ts'
import { useMakingTiles, useStatusCounts } from './use-making-tiles.ts'

const FILTER = { type: 'all' } as const

test('a video in progress is not shown as waiting because another of its chat is', async () => {
  const atFrames = runOf('waiting_review', { gate: 'keyframes' })
  const frames = variantOf('lamp', { step: 'keyframes', url: 'https://files.example/lamp.png' })
  const job = { kind: 'video', parentId: 'chat', parentRemoteId: 'r-chat' }
  const tickets = {
    chat: cardOf('chat', { remoteId: 'r-chat', kind: 'video', execution: atFrames }),
    mug: cardOf('mug', { ...job, remoteId: 'r-mug', execution: runOf('running') }),
    lamp: cardOf('lamp', { ...job, remoteId: 'r-lamp', execution: atFrames, variants: [frames] }),
  }
  usePlivan.setState({ tickets })
  const items = [libraryItemOf('film', { ticketId: 'r-mug', verdict: 'rendering' })]
  const { frameCards } = reviewQueue(tickets)
  const { result } = await renderHook(() => {
    const work = useWorkInMaking([])
    return useMakingTiles({ items, work, frameCards, tickets, filter: FILTER })
  })
  expect(result.current.map(({ kind, id }) => `${kind} ${id}`)).toEqual([
    'set set:lamp:lamp',
    'item film',
  ])
})

test.each([
  { type: 'all', counted: 1 },
  { type: 'video', counted: 0 },
] as const)('key frames to approve are shown and counted once under $type', async (shown) => {
  const frames = variantOf('lamp', { step: 'keyframes', url: 'https://files.example/lamp.png' })
  const execution = runOf('waiting_review', { gate: 'keyframes' })
  const chat = cardOf('chat', { remoteId: 'r', kind: 'video', execution, variants: [frames] })
  const tickets = { chat }
  usePlivan.setState({ tickets })
  const drawn = { kind: 'key_frames', media: 'image', verdict: 'pending' } as const
  const items = [libraryItemOf('row', { ...drawn, variantId: 'lamp', ticketId: 'r' })]
  const { frameCards } = reviewQueue(tickets)
  const { result } = await renderHook(() => {
    const work = useWorkInMaking([])
    const filter = { type: shown.type, adsOnly: false }
    const source = { items, work, frameCards, tickets, filter }
    const counts = useStatusCounts(source, { review: shown.counted })
    return { counts, ...useGridTiles(useMakingTiles(source), items, null) }
  })
  expect(result.current.tiles.map(({ id }) => id)).toEqual(['set:chat:lamp'])
  expect(result.current.counts?.review).toBe(1)
})
