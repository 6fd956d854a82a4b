import { expect, test } from 'vitest'
import { usePlivan } from '../../../core/store/plivan-store.ts'
import { cardOf, snapshotOf } from '../../../testing/records.ts'
import { answer, installServer, refusal } from '../../../testing/stand-in-bridge.ts'
import { deleteChat } from './head-actions.ts'
import { saveEdit } from './save-edit.ts'

test('deleting a chat also removes its jobs, and a refused deletion removes nothing', async () => {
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

test('a chat counts as deleted if it is gone, even if the answer got lost', async () => {
  installServer((request) =>
    request.startsWith('DELETE')
      ? refusal(0, 'UPSTREAM_UNAVAILABLE', 'No answer')
      : refusal(404, 'NOT_FOUND'),
  )
  expect(await deleteChat(cardOf('chat'))).toBe(true)
})

test('an edit counts as saved if the chat has changed, even if the answer got lost', async () => {
  const base = cardOf('a', { title: 'Mugs' })
  const edit = { title: 'Cups ', priority: base.priority, labels: '' }
  const { ticket, ...chat } = snapshotOf('a', 2)
  const serve = (title: string) =>
    installServer((request) =>
      request.startsWith('PATCH')
        ? refusal(0, 'UPSTREAM_UNAVAILABLE', 'No answer')
        : answer({ ...chat, ticket: { ...ticket, title } }),
    )
  serve('Cups')
  expect(await saveEdit(base, edit)).toBeNull()
  serve('Mugs')
  expect(await saveEdit(base, edit)).toBe('No answer')
})
