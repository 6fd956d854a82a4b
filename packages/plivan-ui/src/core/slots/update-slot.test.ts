import type { Json } from '@plivan/contract/records/shared.ts'
import { expect, test, vi } from 'vitest'
import type { Api } from '../api/api.ts'
import { PlivanApiError } from '../errors/api-error.ts'
import type { Merge } from './merge-into-slot.ts'
import { createStateStore } from './state-store.ts'

type State = Api['state']

/** A server with one slot. `member` creates the store of another member. */
function serverWith({ countsVersions }: { countsVersions: boolean }) {
  let value: Json = []
  let version = 1
  const entryOf = (key: string) => ({ key, value, ...(countsVersions && { version }) })
  const set = vi.fn<State['set']>(async (_scope, key, next, expected = version) => {
    if (countsVersions && expected !== version) {
      throw new PlivanApiError('REVISION_CONFLICT', 409, 'Changed meanwhile', { value, version })
    }
    value = next
    version += 1
    return entryOf(key)
  })
  const list = vi.fn<State['list']>(async (_scope, [key = '']) => ({ entries: [entryOf(key)] }))
  return { set, list, held: () => value, member: () => createStateStore({ state: { set, list } }) }
}

const withRow = (row: string) => (rows: Json) =>
  Array.isArray(rows) && !rows.includes(row) ? [...rows, row] : undefined

test.each([true, false])(
  'two members add a row at the same time and both rows stay (server counts versions: %s)',
  async (countsVersions) => {
    const { member, held } = serverWith({ countsVersions })
    const [ada, ben] = [member(), member()]
    await Promise.all([
      ada.update('org', 'list', withRow('of Ada')),
      ben.update('org', 'list', withRow('of Ben')),
    ])
    expect(held()).toHaveLength(2)
    expect(held()).toEqual(expect.arrayContaining(['of Ada', 'of Ben']))
  },
)

test('a server without versions gets a change once, even if it reorders the fields', async () => {
  const { member, list } = serverWith({ countsVersions: false })
  list.mockResolvedValueOnce({ entries: [] })
  list.mockResolvedValue({ entries: [{ key: 'note', value: { by: 'Ada', text: 'Paused' } }] })
  const merge = vi.fn<Merge>(() => ({ text: 'Paused', by: 'Ada' }))
  await member().update('org', 'note', merge)
  expect(merge).toHaveBeenCalledTimes(1)
})

test('updates run one after another, and a refused one does not stop the next', async () => {
  const { member, set, held } = serverWith({ countsVersions: true })
  const store = member()
  set.mockRejectedValueOnce(new PlivanApiError('VALIDATION', 400, 'Too long'))
  const outcomes = await Promise.allSettled([
    store.update('org', 'list', withRow('refused')),
    store.update('org', 'list', withRow('a')),
    store.update('org', 'list', withRow('b')),
  ])
  expect(outcomes.map(({ status }) => status)).toEqual(['rejected', 'fulfilled', 'fulfilled'])
  expect(held()).toEqual(['a', 'b'])
})

test('an update whose answer gets lost succeeds when the server holds it, and fails otherwise', async () => {
  const { member, set, held } = serverWith({ countsVersions: true })
  const store = member()
  const lost = new PlivanApiError('UPSTREAM_UNAVAILABLE', 0, 'No answer')
  const keep = set.getMockImplementation()
  set.mockImplementationOnce(async (...write) => {
    await keep?.(...write)
    throw lost
  })
  expect(await store.update('org', 'list', withRow('a'))).toEqual(['a'])
  expect(store.slot('org', 'list')).toMatchObject({ value: ['a'], status: 'ready' })
  set.mockRejectedValueOnce(lost)
  await expect(store.update('org', 'list', withRow('b'))).rejects.toThrow('No answer')
  expect(held()).toEqual(['a'])
})

test('an update succeeds while another caller reads the value again', async () => {
  const { member, held } = serverWith({ countsVersions: true })
  const store = member()
  const stop = store.subscribe(() => {
    stop()
    void store.load('org', 'list', true)
  })
  await store.update('org', 'list', withRow('a'))
  expect(held()).toEqual(['a'])
})

test('nothing is written when the value already contains the change', async () => {
  const { member, set } = serverWith({ countsVersions: true })
  const store = member()
  expect(await store.update('org', 'list', () => undefined)).toEqual([])
  expect(await store.update('org', 'list', () => [])).toEqual([])
  expect(set).not.toHaveBeenCalled()
})

test('nothing is written when the slot cannot be read', async () => {
  const { member, list, set } = serverWith({ countsVersions: true })
  list.mockRejectedValueOnce(new PlivanApiError('INTERNAL', 500, 'Out of order'))
  await expect(member().update('org', 'list', withRow('a'))).rejects.toThrow('Out of order')
  expect(set).not.toHaveBeenCalled()
})

test('updates that wait when the user signs out are never sent', async () => {
  const { member, set, list } = serverWith({ countsVersions: true })
  const store = member()
  const updates = [
    store.update('org', 'list', withRow('a')),
    store.update('org', 'list', withRow('b')),
  ]
  store.reset()
  const aborted = { reason: { name: 'AbortError' } }
  expect(await Promise.allSettled(updates)).toMatchObject([aborted, aborted])
  expect(list).not.toHaveBeenCalled()
  expect(set).not.toHaveBeenCalled()
})
