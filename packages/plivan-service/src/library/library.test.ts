import { LibraryFacetsSchema } from '@plivan/contract/records/library-query.ts'
import { LibraryItemSchema, RenamedAdsSchema } from '@plivan/contract/records/library.ts'
import { VariantSchema } from '@plivan/contract/records/variant.ts'
import { expect, test } from 'vitest'
import { z } from 'zod'
import { metaCalls } from '../meta/testing/meta-calls.ts'
import { openShopOf, readAs, waiting } from '../testing/open-shop.ts'
import { withoutSound } from '../tickets/music.ts'

const EVERYTHING = 'adsOnly=false&rejected=true&first=100'

test('a new shop has creatives in every state that the Library can show', async () => {
  const { library } = await openShopOf()
  const { items, total } = await library('first=100')
  expect(total).toBeGreaterThan(40)
  expect(new Set(items.map(({ aspect }) => aspect)).size).toBeGreaterThan(4)
  const countOf = async (query: string) => (await library(query)).total
  const states = ['review', 'generating', 'ready', 'draft', 'rejected']
  const counts = await Promise.all(states.map((status) => countOf(`status=${status}`)))
  expect(counts).not.toContain(0)

  const all = (await library(EVERYTHING)).items
  expect(new Set(all.map(({ kind }) => kind))).toEqual(new Set(['ad', 'upload', 'key_frames']))
  const texts = all.flatMap(({ textVersion }) => textVersion?.status ?? [])
  expect(new Set(texts)).toEqual(new Set(['rendering', 'ready', 'failed']))
  expect(all.some(({ versions }) => versions.length === 2)).toBe(true)
  expect(all.some(({ frames }) => frames?.length === 3)).toBe(true)
  expect(await countOf('hideArchived=true')).toBeLessThan(total ?? 0)
})

test('a result is in the Library as soon as it is being made, and stays when its chat is deleted', async () => {
  const { put, read, act, library, hurry, token, url } = await openShopOf()
  const id = await put('frames', { request: 'A video of the Dusk lamp' })
  const rows = async (query = '') => (await library(`ticket=remote-${id}&${query}`)).items
  expect(await rows()).toEqual([])
  await act(id, 'variants/approve', { variantIds: waiting(await read(id)) })
  await expect.poll(() => rows('status=generating'), { timeout: 5000 }).toHaveLength(1)
  await hurry(id)
  const [video] = await rows('status=review')
  expect(video?.url).toContain('.mp4')

  const headers = { authorization: `Bearer ${token}` }
  await fetch(`${url}/api/tickets/${id}`, { method: 'DELETE', headers })
  const kept = (await library(EVERYTHING)).items.find((item) => item.id === video?.id)
  expect(kept).toMatchObject({ ticketId: null, url: video?.url })
})

test('a finished version stays when its chat is deleted while the next one is being made', async () => {
  const { put, read, act, library, post, token } = await openShopOf()
  const id = await put('results', { request: 'A video of the Stone teapot' })
  const [video] = (await library(`ticket=remote-${id}`)).items
  await act(id, 'variants/decline', { variantIds: waiting(await read(id)), message: 'Calmer' })
  const item = async () => (await library(EVERYTHING)).items.find((each) => each.id === video?.id)
  expect(await item()).toMatchObject({ verdict: 'rendering' })
  await post(`/api/tickets/${id}`, {}, token, 'DELETE')
  expect(await item()).toMatchObject({ verdict: 'declined', url: video?.url })
})

test('the counts in the menus match the lists behind them', async () => {
  const { library, get, token } = await openShopOf()
  const chosen = { adsOnly: 'false', hideArchived: 'true', q: 'e', product: 'stone-teapot' }
  const today = '2020-01-01T00:00:00.000Z'
  const path = `/api/library/facets?${new URLSearchParams({ ...chosen, today }).toString()}`
  const facets = readAs(LibraryFacetsSchema, await (await get(path, token)).json())
  const countOf = async (choice: Record<string, string>) =>
    (await library(new URLSearchParams({ ...chosen, ...choice }).toString())).total

  expect(facets.total).toBe(await countOf({}))
  for (const [status, count] of Object.entries(facets.status)) {
    expect([status, count]).toEqual([status, await countOf({ status })])
  }
  for (const { id: product, count } of facets.products) {
    expect([product, count]).toEqual([product, await countOf({ product })])
  }
  expect(facets.products.length).toBeGreaterThan(3)
  expect(facets.created?.quarter).toBe(facets.total)
})

test('10,000 creatives are read page by page, without gaps or duplicates when one is added', async () => {
  const { control, library, upload, post, token } = await openShopOf()
  await control('library/fill', { count: 10_000 })
  const { total } = await library('first=1')
  const read: string[] = []
  let cursor: string | null = null
  do {
    const page = await library(`first=100${cursor ? `&after=${cursor}` : ''}`)
    read.push(...page.items.map(({ id }) => id))
    cursor = page.hasNextPage ? page.endCursor : null
    if (read.length === 500) {
      const { id } = await upload('new.png', 'image/png')
      await post(`/api/uploads/${id}/library`, { name: 'New', creative: true }, token)
    }
  } while (cursor)
  expect(total).toBeGreaterThan(10_000)
  expect([read.length, new Set(read).size]).toEqual([total, total])
})

test('a new name reaches the ads that show the video, even after its music was switched off', async () => {
  const { library, post, token, ...service } = await openShopOf()
  const { tree } = metaCalls({ post, ...service })
  const [video] = (await library('q=october&type=video')).items
  const path = `/api/library/assets/${video?.id}`
  const namesOf = async () => (await tree()).ads.map(({ name }) => name)
  expect(await namesOf()).toContain(video?.name)

  const silent = await post(`${path}/music`, { on: false }, token)
  expect(readAs(LibraryItemSchema, silent).music).toBe('removed')
  const renamed = await post(path, { name: 'Jar of October' }, token, 'PATCH')
  expect(readAs(LibraryItemSchema, renamed).name).toBe('Jar of October')
  const told = await post(`${path}/rename-ads`, {}, token)
  expect(readAs(RenamedAdsSchema, told)).toEqual({ failed: 0 })
  expect(await namesOf()).toContain('Jar of October')
  expect(await namesOf()).not.toContain(video?.name)
})

test('an older version is used with its own shape', async () => {
  const { put, library, post, token } = await openShopOf()
  const id = await put('second-version', { request: 'A video of the Stone teapot' })
  const [video] = (await library(`ticket=remote-${id}`)).items
  expect(video).toMatchObject({ version: 2, aspect: '4:5' })
  const used = await post(`/api/library/assets/${video?.id}/versions/1/use`, {}, token)
  expect(readAs(LibraryItemSchema, used)).toMatchObject({ version: 1, aspect: '9:16' })
})

test('a video is approved under the name that it was given in the Library', async () => {
  const { put, read, act, library, post, token } = await openShopOf()
  const id = await put('results', { request: 'A video of the Stone teapot' })
  const [video] = (await library(`ticket=remote-${id}`)).items
  await post(`/api/library/assets/${video?.id}`, { name: 'Tea at four' }, token, 'PATCH')
  await act(id, 'variants/approve', { variantIds: waiting(await read(id)) })
  const { variants } = (await read(id)).ticket
  expect(variants.at(-1)?.saved).toMatchObject({ name: 'Tea at four' })
})

const RunSchema = z.object({ variants: z.array(VariantSchema) })
const RoundSchema = z.object({ results: z.array(RunSchema) })

test.each(['A video of the Stone teapot', 'A video of the Stone teapot and one of the Dusk lamp'])(
  'after “%s”, the chat shows the names and versions of the Library, even after another order',
  async (request) => {
    const { put, read, act, hurry, library, post, token } = await openShopOf()
    const id = await put('second-version', { request })
    const { items } = await library(`ticket=remote-${id}`)
    const video = items.find(({ versions }) => versions.length === 2)
    const path = `/api/library/assets/${video?.id}`
    const saved = async () => {
      const round = (await read(id)).results[0]?.result
      const runs = RoundSchema.safeParse(round).data?.results ?? [RunSchema.parse(round)]
      const variants = runs.flatMap((run) => run.variants)
      return variants.find((variant) => variant.id === video?.variantId)?.saved
    }
    await post(path, { name: 'Tea at four' }, token, 'PATCH')
    await post(`${path}/versions/1/use`, {}, token)
    expect(await saved()).toMatchObject({ name: 'Tea at four', version: 1 })

    await act(id, 'messages', { text: 'One more' })
    await hurry(id)
    await act(id, 'plan/approve')
    await act(id, 'execute')
    await post(path, { name: 'Tea at five' }, token, 'PATCH')
    await post(`${path}/versions/2/use`, {}, token)
    expect(await saved()).toMatchObject({ name: 'Tea at five', version: 2 })
  },
)

test('the overview of a chat lists its videos as they are in the Library', async () => {
  const { put, read, library, post, token } = await openShopOf()
  const request = 'A video of the Stone teapot and one of the Dusk lamp'
  const id = await put('second-version', { request })
  const { items } = await library(`ticket=remote-${id}`)
  const path = `/api/library/assets/${items.find(({ version }) => version === 2)?.id}`
  await post(path, { name: 'Tea at four' }, token, 'PATCH')
  const used = await post(`${path}/versions/1/use`, {}, token)
  const { videos } = (await read(id)).ticket.execution
  const { url } = readAs(LibraryItemSchema, used)
  expect(videos).toContainEqual(expect.objectContaining({ name: 'Tea at four', url }))
})

test('an item can be assigned to another product, and is then listed under it', async () => {
  const { library, token, url } = await openShopOf()
  const [item] = (await library('first=1')).items
  await fetch(`${url}/api/library/assets/${item?.id}`, {
    method: 'PATCH',
    headers: { authorization: `Bearer ${token}`, 'content-type': 'application/json' },
    body: JSON.stringify({ product: 'new-thing' }),
  })
  const { items } = await library('product=new-thing')
  expect(items.map(({ id, name }) => [id, name])).toEqual([[item?.id, item?.name]])
})

test('a product chosen for a result stays when the result is renamed', async () => {
  const { upload, create, hurry, read, act, library, post, token } = await openShopOf()
  const { id: photo } = await upload('IMG_1.png', 'image/png')
  const request = 'A picture of this'
  const { id } = await create({ request, attachmentIds: [photo], autoExecute: true })
  await hurry(id)
  const sample = await read(id)
  const category = sample.ticket.variants[0]?.choices?.options[0]?.id
  await act(id, 'variants/approve', { variantIds: waiting(sample), category })
  await hurry(id)
  const [picture] = (await library(`ticket=remote-${id}`)).items
  expect(picture?.product).toBe('')
  const path = `/api/library/assets/${picture?.id}`
  await post(path, { product: 'soap-trio' }, token, 'PATCH')
  const renamed = await post(path, { name: 'Three soaps' }, token, 'PATCH')
  expect(readAs(LibraryItemSchema, renamed)).toMatchObject({
    name: 'Three soaps',
    product: 'soap-trio',
  })
})

test('a finished video keeps its still when the logo changes, and its product when that is renamed', async () => {
  const { upload, create, hurry, read, act, library, post, token } = await openShopOf()
  const { id: photo } = await upload('mug.png', 'image/png')
  const request = 'A video of my blue mug'
  const { id } = await create({ request, attachmentIds: [photo], autoExecute: true })
  await hurry(id)
  await act(id, 'variants/approve', { variantIds: waiting(await read(id)), category: 'home' })
  await hurry(id)
  await act(id, 'variants/approve', { variantIds: waiting(await read(id)) })
  await hurry(id)
  const video = async () => (await library(`ticket=remote-${id}&type=video`)).items[0]
  const before = await video()
  expect(before).toMatchObject({ verdict: 'pending', product: 'blue-mug' })

  const { id: logo } = await upload('logo.png', 'image/png')
  await post('/api/account/logo', { uploadId: logo }, token, 'PUT')
  await post('/api/products/blue-mug', { name: 'Big mug' }, token, 'PATCH')
  await act(id, 'variants/approve', { variantIds: waiting(await read(id)) })
  const { posterUrl, product } = before ?? {}
  expect(await video()).toMatchObject({ verdict: 'approved', posterUrl, product })
  // The Library also finds the row by the product's new name.
  const { items } = await library('q=big+mug')
  expect(items.map((item) => item.id)).toContain(before?.id)
})

test('switching the music off affects only the version in use', async () => {
  const { put, library, post, get, token } = await openShopOf()
  const id = await put('second-version', { request: 'A video of the Stone teapot' })
  const path = `/api/library/assets/${(await library(`ticket=remote-${id}`)).items[0]?.id}`
  const change = async (action: string, body = {}) =>
    readAs(LibraryItemSchema, await post(`${path}/${action}`, body, token))
  const loud = await change('versions/1/use')
  const silent = await change('music', { on: false })
  expect(silent).toMatchObject({ version: 1, music: 'removed' })
  const bytesAt = async (url: string) =>
    Buffer.from(await (await get(new URL(url).pathname)).arrayBuffer())
  expect((await bytesAt(silent.url)).equals(withoutSound(await bytesAt(loud.url)))).toBe(true)
  expect(await change('versions/2/use')).toMatchObject({ version: 2, music: 'on' })
  expect(await change('versions/1/use')).toMatchObject({ url: silent.url, music: 'removed' })
})

test('the music of an older version can be switched off although the newest has none', async () => {
  const { put, hurry, read, act, library, post, token } = await openShopOf()
  const id = await put('results', { request: 'A video of the Stone teapot' })
  await act(id, 'variants/decline', { variantIds: waiting(await read(id)), message: 'No music' })
  await hurry(id)
  const [silent] = (await library(`ticket=remote-${id}`)).items
  expect(silent).toMatchObject({ version: 2, music: 'none' })
  const path = `/api/library/assets/${silent?.id}`
  expect(await post(`${path}/versions/1/use`, {}, token)).toMatchObject({ music: 'on' })
  expect(await post(`${path}/music`, { on: false }, token)).toMatchObject({ music: 'removed' })
  expect(await post(`${path}/versions/2/use`, {}, token)).toMatchObject({ music: 'none' })
})

test.each([
  ['Brighter', 'removed'],
  ['Another opening', 'removed'],
  ['Brighter, with other music', 'on'],
])(
  'a changed film stays without music unless the change asks for some: %s',
  async (words, music) => {
    const { put, create, hurry, read, act, post, library, token } = await openShopOf()
    const id = await put('results', { request: 'A video of the Stone teapot' })
    const variantIds = waiting(await read(id))
    const newestOf = async (chat: string) => (await library(`ticket=remote-${chat}`)).items[0]
    const assetId = (await newestOf(id))?.id ?? ''
    await post(`/api/library/assets/${assetId}/music`, { on: false }, token)

    const { id: other } = await create({
      request: words,
      referenceAssetId: assetId,
      autoExecute: true,
    })
    await hurry(other)
    await act(other, 'variants/approve', { variantIds: waiting(await read(other)) })
    await hurry(other)
    expect(await newestOf(other)).toMatchObject({ type: 'video', music })

    await act(id, 'variants/decline', { variantIds, message: words })
    await hurry(id)
    const changed = await newestOf(id)
    expect(changed).toMatchObject({ version: 2, music })
    expect(changed?.url.includes('/silent/')).toBe(music === 'removed')
  },
)

const SECOND = { version: 2, verdict: 'pending', music: 'on' }

test.each([
  ['approve', { verdict: 'approved' }],
  ['use 1, approve', { version: 1, verdict: 'approved' }],
  ['file, use 1, approve', { version: 1, verdict: 'approved', product: 'soap-trio' }],
  ['use 1, music off, approve', { version: 1, verdict: 'approved', music: 'removed' }],
  ['music off, use 1', { version: 1 }],
  ['music off, use 1, use 2, approve', { verdict: 'approved', music: 'removed' }],
  ['approve, use 1, music off, delete chat', { version: 1, verdict: 'approved', music: 'removed' }],
  // A paid change starts from the version in use.
  ['approve, use 1, slower', { version: 3, concept: expect.stringMatching(/^[^·]+ · slower$/) }],
])('a second version waits for its verdict: %s', async (steps, change) => {
  const { put, hurry, read, act, post, token, library } = await openShopOf()
  const id = await put('results', { request: 'A video of the Stone teapot' })
  const variantIds = waiting(await read(id))
  await act(id, 'variants/decline', { variantIds, message: 'A warmer light' })
  await hurry(id)
  const search = `ticket=remote-${id}`
  const path = `/api/library/assets/${(await library(search)).items[0]?.id}`
  const item = async () => (await library()).items.find((one) => path.endsWith(one.id))
  expect(await item()).toMatchObject(SECOND)

  const play: Record<string, () => Promise<unknown>> = {
    file: () => post(path, { product: 'soap-trio' }, token, 'PATCH'),
    'use 1': () => post(`${path}/versions/1/use`, {}, token),
    'use 2': () => post(`${path}/versions/2/use`, {}, token),
    'music off': () => post(`${path}/music`, { on: false }, token),
    // Approves the version in use, like the Library's tile does.
    approve: async () =>
      act(id, 'variants/approve', { variantIds, version: (await item())?.version }),
    'delete chat': () => post(`/api/tickets/${id}`, {}, token, 'DELETE'),
    slower: async () => {
      await hurry(id)
      const words = { text: 'Slower', delivered: true }
      const { delivered } = await post(`/api/tickets/${id}/round/read`, words, token)
      await act(id, 'delivered/change', { ...delivered, message: words.text })
      await hurry(id)
    },
  }
  // oxlint-disable-next-line no-await-in-loop -- one step follows the other
  for (const step of steps.split(', ')) await play[step]?.()
  const after = await item()
  expect(after).toMatchObject({ ...SECOND, ...change })
  expect(after?.url).toBe(after?.versions.find(({ current }) => current)?.url)
})
