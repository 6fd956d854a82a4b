import { CreditsSchema } from '@plivan/contract/records/credits.ts'
import { expect, test, vi } from 'vitest'
import { z } from 'zod'
import { FilmProblem } from '../films/film-problem.ts'
import type { OpenHidden } from '../films/hidden-browser.ts'
import { callsOf, waiting } from '../testing/open-shop.ts'
import { startTestService, temporaryFolder } from '../testing/test-service.ts'

const JobSchema = z.object({
  part: z.enum(['film', 'poster']),
  photo: z.string().nullable(),
  look: z.number(),
  words: z.object({ name: z.string() }),
})

const untilDropped = (signal: AbortSignal) =>
  new Promise<void>((resolve) => {
    if (signal.aborted) resolve()
    signal.addEventListener('abort', () => resolve())
  })

/** Replaces the page that draws: it sends the job back as text instead of a film. */
const drawsAtOnce: OpenHidden = async (address, signal) => {
  const job = await (await fetch(`${address}job`)).text()
  const headers = { 'content-type': job.includes('"poster"') ? 'image/webp' : 'video/mp4' }
  const send = (name: string, body: string) =>
    fetch(address + name, { method: 'POST', body, headers })
  await send('film', job)
  await send('done', JSON.stringify({ media: 'video', width: 720, height: 1280, seconds: 15 }))
  await untilDropped(signal)
}

async function openWith(openHidden: OpenHidden, folder = temporaryFolder()) {
  const service = await startTestService(folder, openHidden)
  const token = await service.signIn()
  await service.control('tickets/pace', { times: 1000 })
  const calls = callsOf(service, token)

  async function addProduct() {
    const photo = await calls.upload('mug.png', 'image/png')
    const { id: imageAssetId } = await service.post(
      `/api/uploads/${photo.id}/library`,
      { name: 'Mug' },
      token,
    )
    await service.post(
      '/api/products',
      { name: 'Blue mug', price: 3800, currency: 'EUR', imageAssetId },
      token,
    )
    return new URL(photo.url ?? '').pathname
  }

  /** Waits until the chat's run reaches a state, and returns the chat. */
  const comesTo = (id: string, status: string) =>
    vi.waitFor(
      async () => {
        const snapshot = await calls.read(id)
        expect(snapshot.ticket.execution.status).toBe(status)
        return snapshot
      },
      { timeout: 20_000 },
    )

  /** The drawing job of each result that awaits a verdict. */
  async function drawnFor({ ticket }: Awaited<ReturnType<typeof calls.read>>) {
    const results = ticket.variants.filter(({ status }) => status === 'pending')
    return Promise.all(
      results.map(async ({ url }) =>
        JobSchema.parse(await (await service.get(new URL(url ?? '').pathname)).json()),
      ),
    )
  }
  return { ...service, ...calls, token, addProduct, comesTo, drawnFor }
}

const REQUEST = 'Two videos of the blue mug'

test('the videos of an added product are drawn from its photo, each in its own way', async () => {
  const { addProduct, create, act, comesTo, drawnFor } = await openWith(drawsAtOnce)
  const photo = await addProduct()
  const words = { name: 'Blue mug' }
  const { id } = await create({ request: REQUEST, autoExecute: true })

  const framed = await comesTo(id, 'waiting_review')
  expect(await drawnFor(framed)).toEqual([
    { part: 'poster', photo, look: 0, words },
    { part: 'poster', photo, look: 1, words },
  ])
  await act(id, 'variants/approve', { variantIds: waiting(framed), step: 'keyframes' })
  expect(await drawnFor(await comesTo(id, 'waiting_review'))).toEqual([
    { part: 'film', photo, look: 0, words },
    { part: 'film', photo, look: 1, words },
  ])
})

test('a chat about a product that the shop does not list makes films of the attached photo', async () => {
  const { upload, create, act, comesTo, drawnFor } = await openWith(drawsAtOnce)
  const photo = await upload('mug.png', 'image/png')
  // The shop has a mug, but not this one.
  const request = 'Two videos of my blue mug'
  const { id } = await create({ request, attachmentIds: [photo.id], autoExecute: true })

  const sample = waiting(await comesTo(id, 'waiting_review'))
  await act(id, 'variants/approve', { variantIds: sample, category: 'home' })
  const framed = await comesTo(id, 'waiting_review')
  const path = new URL(photo.url ?? '').pathname
  expect(await drawnFor(framed)).toEqual([
    { part: 'poster', photo: path, look: 0, words: { name: 'Blue mug' } },
    { part: 'poster', photo: path, look: 1, words: { name: 'Blue mug' } },
  ])
})

test('a run that was interrupted while its films were drawn continues after a restart', async () => {
  const folder = temporaryFolder()
  const begun = vi.fn<() => void>()
  const first = await openWith((_, signal) => {
    begun()
    return untilDropped(signal)
  }, folder)
  await first.addProduct()
  const { id } = await first.create({ request: REQUEST, autoExecute: true })
  await expect.poll(() => begun).toHaveBeenCalled()
  await first.stop()

  const { comesTo } = await openWith(drawsAtOnce, folder)
  expect(waiting(await comesTo(id, 'waiting_review'))).toHaveLength(2)
})

test('a film that cannot be drawn ends the run, whose next start costs nothing', async () => {
  let canDraw = false
  const { addProduct, create, act, comesTo, get, token } = await openWith((address, signal) =>
    canDraw
      ? drawsAtOnce(address, signal)
      : Promise.reject(new FilmProblem('There is no browser.')),
  )
  const credits = async () => (await get('/api/credits', token)).text()
  await addProduct()
  const { id } = await create({ request: REQUEST, autoExecute: true })
  const { execution } = (await comesTo(id, 'failed')).ticket
  expect(execution).toMatchObject({ error: 'There is no browser.', creditsHeld: 450 })

  canDraw = true
  const before = await credits()
  await act(id, 'execute')
  await comesTo(id, 'waiting_review')
  expect(await credits()).toBe(before)
})

test('a chat whose films cannot be drawn returns what they cost when it is deleted', async () => {
  const { addProduct, create, comesTo, get, post, token } = await openWith(() =>
    Promise.reject(new FilmProblem('There is no browser.')),
  )
  const balance = async () =>
    CreditsSchema.parse(await (await get('/api/credits', token)).json()).balance ?? 0
  await addProduct()
  const before = await balance()
  const { id } = await create({ request: REQUEST, autoExecute: true })
  await comesTo(id, 'failed')
  expect(await balance()).toBe(before - 450)
  await post(`/api/tickets/${id}`, undefined, token, 'DELETE')
  expect(await balance()).toBe(before)
})

test.each([
  ['key frames', 'changed', 225],
  ['videos', 'changed', 675],
  ['key frames', 'made again', 225],
])(
  'after %s were skipped, a video that cannot be %s returns only its own credits',
  async (skipped, asked, paid) => {
    let canDraw = true
    const { addProduct, create, act, comesTo, get, token } = await openWith((address, signal) =>
      canDraw
        ? drawsAtOnce(address, signal)
        : Promise.reject(new FilmProblem('There is no browser.')),
    )
    const balance = async () =>
      CreditsSchema.parse(await (await get('/api/credits', token)).json()).balance ?? 0
    await addProduct()
    const before = await balance()
    const { id } = await create({ request: 'Three videos of the blue mug', autoExecute: true })
    for (const step of ['key frames', 'videos']) {
      const [liked, ...others] = waiting(await comesTo(id, 'waiting_review'))
      const isSkipped = step === skipped
      if (isSkipped) await act(id, 'variants/skip', { variantIds: others })
      await act(id, 'variants/approve', { variantIds: isSkipped ? [liked] : [liked, ...others] })
    }
    expect(before - (await balance())).toBe(paid)

    const { variants } = (await comesTo(id, 'done')).ticket
    const film = variants.find(({ step, status }) => step === 'video' && status === 'approved')
    canDraw = false
    await (asked === 'changed'
      ? act(id, 'delivered/change', { variantId: film?.id, message: 'Slower', credits: 225 })
      : act(id, 'make-again', { videos: [2] }))
    await comesTo(id, 'failed')
    await act(id, 'dismiss')
    expect(before - (await balance())).toBe(paid)
  },
)
