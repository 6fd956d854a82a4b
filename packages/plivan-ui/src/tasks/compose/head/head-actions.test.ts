import { expect, test } from 'vitest'
import { usePlivan } from '../../../core/store/plivan-store.ts'
import { cardOf, snapshotOf } from '../../../testing/records.ts'
import { answer, installServer, refusal } from '../../../testing/stand-in-bridge.ts'
import { deleteChat } from './head-actions.ts'

test('a deleted chat takes its jobs along, and a refused deletion leaves all', async () => {
  const chat = cardOf('chat', { remoteId: 'remote' })
  const tickets = {
    chat,
    job: cardOf('job', { parentRemoteId: 'remote' }),
    other: cardOf('other', { parentRemoteId: 'elsewhere' }),
  }
  usePlivan.setState({ tickets, snapshots: { chat: snapshotOf('chat'), job: snapshotOf('job') } })
  installServer(() => refusal(500, 'INTERNAL'))
  expect(await deleteChat(chat)).toBe(false)
  expect(usePlivan.getState().tickets).toEqual(tickets)

  installServer(() => answer({ ok: true }))
  expect(await deleteChat(chat)).toBe(true)
  const { tickets: left, snapshots } = usePlivan.getState()
  expect([Object.keys(left), Object.keys(snapshots)]).toEqual([['other'], []])
})
