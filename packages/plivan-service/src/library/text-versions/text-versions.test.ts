import { LIBRARY_ASSET_CHANGED_EVENT } from '@plivan/contract/events.ts'
import { LibraryItemSchema } from '@plivan/contract/records/library.ts'
import { ORDER_KEY_HEADER } from '@plivan/contract/records/ticket-create.ts'
import { expect, test } from 'vitest'
import { z } from 'zod'
import { FilmProblem } from '../../films/film-problem.ts'
import type { OpenHidden } from '../../films/hidden-browser.ts'
import { callsOf, openShopOf, readAs, waiting } from '../../testing/open-shop.ts'
import { startTestService, temporaryFolder } from '../../testing/test-service.ts'
import { filmJobOf } from './film-job-of.ts'

const path = (id: string | undefined, action: string) => `/api/library/assets/${id}/${action}`
const body = { name: 'Tea is ready', layers: [{ item: 'strong' }], duration: 9.5 }
const read = (answer: unknown) => readAs(LibraryItemSchema, answer)

test('a text version has its own row, and never hands out the film without its text', async () => {
  const { library, get, post, control, token, service } = await openShopOf()
  const { items } = await library('adsOnly=false&q=camera')
  const [source] = items

  const made = read(await post(path(source?.id, 'text-versions'), body, token))
  expect(made.textVersion).toMatchObject({ from: source?.id, status: 'rendering' })
  expect(made.url).not.toBe(source?.url)
  expect((await get(path(made.id, 'file'), token)).status).toBe(409)
  const again = await post(path(made.id, 'text-versions/retry'), {}, token)
  expect(again.error.code).toBe('CONFLICT')

  await control('library/text', { id: made.id, status: 'failed' })
  expect(
    read(await post(path(made.id, 'text-versions/retry'), {}, token)).textVersion,
  ).toMatchObject({ status: 'rendering', error: null })

  const seen = service.store.newestEventId()
  await control('library/text', { id: made.id, status: 'ready' })
  const later = read(await (await get(`/api/library/assets/${made.id}`, token)).json())
  expect(later.url).not.toBe(source?.url)
  expect((await get(path(made.id, 'file'), token)).headers.get('content-type')).toBe('video/mp4')
  expect(service.store.events().filter(({ id }) => id > seen)).toMatchObject([
    { name: LIBRARY_ASSET_CHANGED_EVENT, data: { id: made.id, textStatus: 'ready' } },
  ])
})

test('text put on a film of an archived chat stays in sight, until that chat is archived again', async () => {
  const { put, read: chat, library, post, token } = await openShopOf()
  const id = await put('done', { request: 'A video of the Stone teapot and the Speckle mug' })
  const move = async (where: string) => {
    const { revision } = (await chat(id)).ticket
    await post(`/api/tickets/${id}/${where}`, { revision }, token)
  }
  const shown = async (query = '') =>
    (await library(`ticket=remote-${id}&type=video${query}`)).items.map(({ name }) => name)
  const [film] = (await library(`ticket=remote-${id}&type=video`)).items
  await move('archive')
  expect(await shown('&hideArchived=true')).toEqual([])
  await post(path(film?.id, 'text-versions'), body, token)
  expect(await shown('&hideArchived=true')).toEqual([body.name])
  expect(await shown()).toHaveLength(3)
  await move('restore')
  await move('archive')
  expect(await shown('&hideArchived=true')).toEqual([])
})

test('a change of a film with text says that the text will be missing, and keeps the music off', async () => {
  const { put, create, hurry, read: chat, act, post, library, token } = await openShopOf()
  const made = await put('done', { request: 'A video of the Stone teapot' })
  const [film] = (await library(`ticket=remote-${made}`)).items
  await post(path(film?.id, 'music'), { on: false }, token)
  const { id: referenceAssetId } = read(await post(path(film?.id, 'text-versions'), body, token))

  const { id } = await create({ request: 'Brighter', referenceAssetId, autoExecute: true })
  await hurry(id)
  const asked = await chat(id)
  expect(asked.plans.at(-1)?.change?.keeps).toContain('without the text')
  await act(id, 'variants/approve', { variantIds: waiting(asked) })
  await hurry(id)
  expect((await library(`ticket=remote-${id}`)).items[0]).toMatchObject({ music: 'removed' })
})

test('a video for another product has music like the film with text that it follows', async () => {
  const { put, create, hurry, read: chat, act, post, library, token } = await openShopOf()
  const made = await put('done', { request: 'A video of the Stone teapot' })
  const [film] = (await library(`ticket=remote-${made}`)).items
  const text = read(await post(path(film?.id, 'text-versions'), body, token))
  const silence = { request: 'Without music', referenceAssetId: text.id, autoExecute: true }
  expect((await post('/api/tickets', silence, token)).error.message).toMatch(/on the original/)

  const { id } = await create({
    request: `Make 1 video of Speckle mug that follows “${text.name}”.`,
    referenceAssetId: text.id,
    recreate: { product: 'speckle-mug', productName: 'Speckle mug', count: 1 },
    autoExecute: true,
  })
  for (const _ of ['key frames', 'video']) {
    await hurry(id)
    await act(id, 'variants/approve', { variantIds: waiting(await chat(id)) })
  }
  expect((await library(`ticket=remote-${id}&type=video`)).items).toMatchObject([{ music: 'on' }])
})

test('a change of a cut film with text starts from the whole film, whatever its chat has made since', async () => {
  const { put, create, hurry, read: chat, act, library, post, token } = await openShopOf()
  const made = await put('done', { request: 'A video of the Stone teapot' })
  const [film] = (await library(`ticket=remote-${made}`)).items
  await act(made, 'messages', { text: 'Now a picture of the Speckle mug' })
  await hurry(made)
  const question = (await chat(made)).messages.at(-1)
  await act(made, 'answer', { messageId: question?.id, skip: true })
  await hurry(made)
  await act(made, 'plan/approve')
  await act(made, 'execute')
  await hurry(made)
  const cut = { ...body, duration: 4 }
  const { id: referenceAssetId } = read(await post(path(film?.id, 'text-versions'), cut, token))

  const { id } = await create({ request: 'Warmer light', referenceAssetId, autoExecute: true })
  await hurry(id)
  const plan = (await chat(id)).plans.at(-1)
  expect(plan?.willDo).toBe('Makes 1 video of the Stone teapot (in warmer light).')
  expect(plan?.planSteps.at(-1)?.args).toMatchObject({ duration_sec: 10 })
})

test('text on an older version is changed with the words of that version', async () => {
  const { put, create, hurry, read: chat, act, library, post, token } = await openShopOf()
  const made = await put('done', { request: 'A video of the Dusk lamp' })
  const variantId = (await chat(made)).ticket.variants.at(-1)?.id
  const message = 'With the words “Back soon”'
  await act(made, 'delivered/change', { variantId, message, credits: 165 })
  await hurry(made)
  const [film] = (await library(`ticket=remote-${made}`)).items
  expect(film?.concept).toContain('Back soon')
  const onFirst = { ...body, fromVersion: 1 }
  const { id: referenceAssetId } = read(await post(path(film?.id, 'text-versions'), onFirst, token))

  const { id } = await create({ request: 'Brighter', referenceAssetId })
  await hurry(id)
  const args = (await chat(id)).plans.at(-1)?.planSteps.at(-1)?.args
  expect(args).toMatchObject({ order: { takes: [{ wishes: { tone: 'light' } }] } })
  expect(JSON.stringify(args)).not.toContain('Back soon')
})

test('repeating a save creates nothing new, unless the first result was deleted', async () => {
  const { library, url, token, service } = await openShopOf()
  const [source] = (await library('adsOnly=false&q=camera')).items
  async function save(key: string) {
    const answer = await fetch(url + path(source?.id, 'text-versions'), {
      method: 'POST',
      headers: {
        authorization: `Bearer ${token}`,
        'content-type': 'application/json',
        [ORDER_KEY_HEADER]: key,
      },
      body: JSON.stringify(body),
    })
    return read(await answer.json()).id
  }
  const made = await save('a')
  expect(await save('a')).toBe(made)
  expect(await save('b')).not.toBe(made)
  service.store.commit((change) => change.remove('libraryItems', made))
  expect(await save('a')).not.toBe(made)
})

test.each(['http://shop.example/a.png', 'https://me:secret@shop.example/a.png', 'file:///a', 7])(
  'a picture at %s is refused when it is sent',
  async (src) => {
    const { library, post, token } = await openShopOf()
    const [source] = (await library('adsOnly=false&q=camera')).items
    const layers = [{ item: 'pic', pic: { src } }]
    const answer = await post(path(source?.id, 'text-versions'), { ...body, layers }, token)
    expect(answer.error.code).toBe('VALIDATION')
  },
)

/** Simulates the page that draws films: reads the job and immediately sends back a film. */
const drawsAtOnce: OpenHidden = async (address, signal) => {
  const job = z.object({ source: z.string() }).parse(await (await fetch(`${address}job`)).json())
  const send = (name: string, sent: string, headers = {}) =>
    fetch(address + name, { method: 'POST', body: sent, headers })
  await send('film', `film of ${job.source}`, { 'content-type': 'video/mp4' })
  await send('done', JSON.stringify({ media: 'video', width: 1080, height: 1350, seconds: 7.5 }))
  await ended(signal)
}

const ended = (signal: AbortSignal) =>
  new Promise<void>((resolve) => {
    if (signal.aborted) resolve()
    signal.addEventListener('abort', () => resolve())
  })

async function openWith(openHidden: OpenHidden, folder = temporaryFolder()) {
  const service = await startTestService(folder, openHidden)
  const token = await service.signIn()
  const { library } = callsOf(service, token)
  const texts = async () => {
    const { items } = await library('adsOnly=false&first=100')
    return items.filter(({ textVersion }) => textVersion)
  }
  const retry = (id: string | undefined) => service.post(path(id, 'text-versions/retry'), {}, token)
  return { ...service, token, texts, retry }
}

const failedOne = (rows: Awaited<ReturnType<Awaited<ReturnType<typeof openWith>>['texts']>>) =>
  rows.find(({ textVersion }) => textVersion?.status === 'failed')

test('text versions are drawn one at a time, and a failed one again on request', async () => {
  let open = 0
  const most: number[] = []
  const { texts, retry, get, token } = await openWith(async (address, signal) => {
    most.push((open += 1))
    await drawsAtOnce(address, signal)
    open -= 1
  })
  const failed = failedOne(await texts())
  await retry(failed?.id)

  await expect
    .poll(async () => (await texts()).map(({ textVersion }) => textVersion?.status))
    .not.toContain('rendering')
  const drawn = (await texts()).find(({ id }) => id === failed?.id)
  expect(drawn).toMatchObject({ width: 1080, height: 1350, durationMs: 7500 })
  expect(await (await get(path(drawn?.id, 'file'), token)).text()).toMatch(/^film of .*clean\.mp4$/)
  expect(Math.max(...most)).toBe(1)
})

test('text is drawn on the version it was put on, even if the video has changed since', async () => {
  const { put, act, read, hurry, library, post, token, service } = await openShopOf()
  const id = await put('done', { request: 'A video of the Dusk lamp' })
  const variantId = (await read(id)).ticket.variants.at(-1)?.id
  const row = async () =>
    (await library(`ticket=remote-${id}`)).items.find((item) => item.variantId === variantId)
  const edited = await row()
  const putOn = (fromVersion?: number) =>
    post(path(edited?.id, 'text-versions'), { ...body, fromVersion }, token)
  const drawnOn = (answer: { id: string }) => {
    const stored = service.store.get('libraryItems', answer.id)
    return stored && filmJobOf(service.store, stored).source
  }

  // A colleague requests a change of the video while the editor is open.
  await act(id, 'delivered/change', { variantId, message: 'Slower', credits: 165 })
  const changing = async () =>
    (await read(id)).ticket.variants.find((each) => each.id === variantId)
  await expect.poll(async () => (await changing())?.status, { timeout: 9000 }).toBe('rendering')
  const meanwhile = await putOn()
  await hurry(id)
  const changed = await row()
  expect(changed?.url).not.toBe(edited?.url)

  const later = await putOn(edited?.version)
  const [before, after] = [edited, changed].map((item) => new URL(item?.url ?? '').pathname)
  expect([meanwhile, later, await putOn(changed?.version)].map(drawnOn)).toEqual([
    before,
    before,
    after,
  ])
  expect((await putOn(99)).error.code).toBe('CONFLICT')
})

test('a film that was being drawn when the service stopped is drawn again from the start', async () => {
  const folder = temporaryFolder()
  const begun: string[] = []
  const first = await openWith((address, signal) => {
    begun.push(address)
    return ended(signal)
  }, folder)
  await expect.poll(() => begun).toHaveLength(1)
  await first.stop()

  const { texts } = await openWith(drawsAtOnce, folder)
  await expect
    .poll(async () => (await texts()).map(({ textVersion }) => textVersion?.status))
    .not.toContain('rendering')
})

test('a text version that needs a missing browser fails with that reason', async () => {
  const { texts } = await openWith(() => Promise.reject(new FilmProblem('There is no browser.')))
  await expect
    .poll(async () => (await texts()).map(({ textVersion }) => textVersion?.error))
    .toContain('There is no browser.')
})
