import { expect, test } from 'vitest'
import { libraryItemOf } from '../../testing/library-items.ts'
import { answer, installServer, refusal } from '../../testing/stand-in-bridge.ts'
import { api } from './api.ts'

const lost = refusal(0, 'UPSTREAM_UNAVAILABLE', 'No answer')

test.each([
  ['made', 'New', 'New'],
  ['not made', 'Old', 'No answer'],
])(
  'after a lost answer to a new name, the page looks the item up: the change was %s',
  async (_, held, outcome) => {
    installServer((request) =>
      request.startsWith('PATCH') ? lost : answer(libraryItemOf('a', { name: held })),
    )
    const renamed = api.library.rename('a', 'New').then(({ name }) => name)
    await expect(renamed.catch((error: Error) => error.message)).resolves.toBe(outcome)
  },
)

test('a new text version is found among the others if its answer is lost', async () => {
  const asked = { name: 'Mug, with text', layers: [{ id: 'a', x: 1 }], duration: 9 }
  const textVersion = {
    from: 'mug',
    // The server keeps the fields in its own order.
    layers: [{ x: 1, id: 'a' }],
    status: 'rendering' as const,
    error: null,
    renderedAt: null,
  }
  const made = libraryItemOf('made', { name: asked.name, textVersion })
  const others = [
    libraryItemOf('other name', { name: 'Mug', textVersion }),
    libraryItemOf('other film', { ...made, id: 'b', textVersion: { ...textVersion, from: 'cup' } }),
    libraryItemOf('other text', { ...made, id: 'c', textVersion: { ...textVersion, layers: [] } }),
  ]
  let items = others
  installServer((request) =>
    request.startsWith('POST') ? lost : answer({ items, hasNextPage: false, endCursor: null }),
  )
  const save = () => api.library.createTextVersion('mug', asked, 'key')
  await expect(save()).rejects.toThrow('No answer')
  items = [...others, made]
  await expect(save()).resolves.toMatchObject({ id: 'made' })
})
