import type { LibraryItem } from '@plivan/contract/records/library.ts'
import { ORDER_KEY_HEADER } from '@plivan/contract/records/ticket-create.ts'
import { beforeEach, expect, test } from 'vitest'
import { z } from 'zod'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { libraryItemOf } from '../../testing/library-items.ts'
import { sessionOf } from '../../testing/records.ts'
import { answer, installServer, refusal } from '../../testing/stand-in-bridge.ts'
import { findSaved, forgetSave, saveOnce } from './save-once.ts'

const mug = { id: 'mug', assetId: 'mug', version: 1 }
const bodyOf = (name: string, id = 'a') => ({ name, layers: [{ id }], duration: 9 })
const BodySchema = z.object({ name: z.string(), layers: z.array(z.record(z.string(), z.json())) })

/** The items on the server. */
let items: LibraryItem[]
let knowsKeys: boolean
/** The server handles the request, but its response is lost. */
let isCutOff: boolean

beforeEach(() => {
  items = []
  isCutOff = false
  usePlivan.setState({ session: sessionOf('ada') })
  installServer((request, sent, headers) => {
    const [method] = request.split(' ')
    if (method === 'POST') {
      const { name, layers } = BodySchema.parse(sent)
      const key = knowsKeys ? headers[ORDER_KEY_HEADER] : undefined
      const textVersion = {
        from: 'mug',
        layers,
        status: 'rendering' as const,
        error: null,
        renderedAt: null,
        key,
      }
      items.push(libraryItemOf(`item-${items.length}`, { name, textVersion }))
    } else if (method === 'PATCH') {
      const { name } = z.object({ name: z.string() }).parse(sent)
      items = items.map((item) => (request.endsWith(item.id) ? { ...item, name } : item))
    }
    if (isCutOff) return refusal(0, 'UPSTREAM_UNAVAILABLE', 'No answer')
    return answer(method === 'GET' ? { items, hasNextPage: false, endCursor: null } : items.at(-1))
  })
})

test.each([true, false])(
  'a save whose answer was lost is found, and can still get another name (keys: %s)',
  async (keys) => {
    knowsKeys = keys
    isCutOff = true
    await expect(saveOnce(mug, bodyOf('Mug'))).rejects.toThrow('No answer')
    isCutOff = false
    expect(await findSaved(mug, bodyOf('Mug 2', 'other words'))).toBeUndefined()
    expect(await findSaved(mug, bodyOf('Mug 2'))).toMatchObject({ name: 'Mug' })
    expect(await saveOnce(mug, bodyOf('Mug 2'))).toMatchObject({ id: 'item-0', name: 'Mug 2' })
    expect(items).toHaveLength(1)

    // After `forgetSave`, saving again creates another item.
    forgetSave(mug.id)
    await saveOnce(mug, bodyOf('Mug 3'))
    expect(items.map(({ name }) => name)).toEqual(['Mug 2', 'Mug 3'])
  },
)

test('a save that never arrived is sent again with its new name, and needs no renaming', async () => {
  installServer(() => refusal(0, 'UPSTREAM_UNAVAILABLE', 'No answer'))
  await expect(saveOnce(mug, bodyOf('Mug'))).rejects.toThrow('No answer')
  installServer((request, sent) => {
    if (request.startsWith('GET')) return answer({ items: [], hasNextPage: false, endCursor: null })
    if (!request.startsWith('POST')) return refusal(409, 'CONFLICT', 'It is being drawn')
    return answer(libraryItemOf('item', { name: BodySchema.parse(sent).name }))
  })
  expect(await saveOnce(mug, bodyOf('Mug 2'))).toMatchObject({ name: 'Mug 2' })
})

test('a save is complete even if the server has chosen another name', async () => {
  installServer((request) =>
    request.startsWith('POST')
      ? answer(libraryItemOf('item', { name: 'Mug (2)' }))
      : refusal(409, 'CONFLICT', 'It is being drawn'),
  )
  expect(await saveOnce(mug, bodyOf('Mug'))).toMatchObject({ name: 'Mug (2)' })
})
