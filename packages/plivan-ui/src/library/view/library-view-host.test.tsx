import { MemoryRouter } from 'react-router'
import { beforeEach, expect, test } from 'vitest'
import { render } from 'vitest-browser-react'
import { page } from 'vitest/browser'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { MARKS } from '../../kit/look/marks-pictures.ts'
import { deferred } from '../../testing/deferred.ts'
import { libraryItemOf } from '../../testing/library-items.ts'
import { snapshotOf, cardOf, sessionOf } from '../../testing/records.ts'
import { answer, installServer, refusal } from '../../testing/stand-in-bridge.ts'
import { messageOf, requestOf, variantOf } from '../../testing/ticket-parts.ts'
import { useCampaignUpload } from '../entry/campaign-upload.ts'
import { LibraryVideoView } from '../entry/library-video-view.tsx'
import { useLibraryView } from '../entry/library-view.ts'
import { useOpenChatMedia } from '../entry/open-chat-media.ts'
import { LibraryViewHost } from './library-view-host.tsx'

const clip = (file: string) =>
  new URL(`../../../../plivan-service/media/videos/${file}.mp4`, import.meta.url).href

const FILM = clip('soap-trio-morning')
const video = () => document.querySelector('video')

beforeEach(() => usePlivan.setState({ session: sessionOf('mara'), sessionStatus: 'signed-in' }))

test('a chat’s video keeps playing when its row in the Library is found', async () => {
  const chat = snapshotOf('chat')
  chat.ticket.variants = [variantOf('v', { url: FILM, version: 2 })]
  usePlivan.setState({
    snapshots: { chat },
    tickets: { chat: cardOf('chat', { remoteId: 'remote' }) },
  })
  const row = deferred<ReturnType<typeof answer>>()
  const asked: string[] = []
  installServer((request) => {
    if (!request.includes('/library/variants/')) return refusal(404, 'NOT_FOUND')
    asked.push(request)
    return row.promise
  })
  const previewed: string[] = []
  function Chat() {
    const open = useOpenChatMedia(({ name }) => previewed.push(name))
    const media = (name: string, url: string) => (
      <button type="button" onClick={() => open({ kind: 'video', name, url })}>
        {name}
      </button>
    )
    return (
      <>
        {media('Result', FILM)}
        {media('Attachment', clip('soap-trio-stack'))}
      </>
    )
  }
  await render(
    <MemoryRouter>
      <Chat />
      <LibraryViewHost />
    </MemoryRouter>,
  )
  await page.getByText('Attachment').click()
  expect(previewed).toEqual(['Attachment'])

  await page.getByText('Result').click()
  const view = page.getByRole('dialog')
  await expect.element(view.getByText('Size')).toBeVisible()
  await expect.element(view.getByRole('button', { name: 'Download' })).not.toBeInTheDocument()
  const shown = video()
  const signedAnew = `${FILM}?signed=2`
  row.resolve(answer(libraryItemOf('a', { name: 'Morning', variantId: 'v', url: signedAnew })))
  await expect.element(view.getByRole('button', { name: 'Download' })).toBeVisible()
  await expect.element(page.getByRole('dialog', { name: 'Morning' })).toBeVisible()
  expect(video()).toBe(shown)
  expect(asked).toEqual([expect.stringMatching(/variants\/v\?ticket=remote&.*version=2$/)])
})

test('a video and its text version play in sync, and seeking in one moves both', async () => {
  const versions = [clip('soap-trio-stack'), clip('garden-balm-hands')].map((url, at) => ({
    version: at + 1,
    url,
    thumbnailUrl: null,
    createdAt: '2026-11-05T10:00:00Z',
    createdBy: null,
    current: at === 1,
  }))
  const original = libraryItemOf('o', { name: 'Plain', url: clip('garden-balm-hands'), versions })
  installServer((request) =>
    request.endsWith('/assets/o') ? answer(original) : refusal(404, 'NOT_FOUND'),
  )
  const textVersion = {
    from: 'o',
    fromVersion: 1,
    layers: [],
    status: 'ready' as const,
    error: null,
    renderedAt: null,
  }
  await render(<LibraryViewHost />, { wrapper: MemoryRouter })
  useLibraryView.getState().open(libraryItemOf('t', { name: 'Worded', url: FILM, textVersion }))
  await expect.element(page.getByText('Made from “Plain”')).toBeVisible()
  const [leader, follower] = document.querySelectorAll('video')
  if (!leader || !follower) throw new Error('Both videos are shown')
  expect(follower.src).toBe(clip('soap-trio-stack'))
  await expect.poll(() => follower.readyState).toBe(4)
  expect([leader.muted, follower.muted]).toEqual([false, true])

  leader.currentTime = 3
  await expect.poll(() => follower.currentTime).toBeCloseTo(3, 1)
  follower.currentTime = 5
  await expect.poll(() => leader.currentTime).toBeCloseTo(5, 1)
  await page.getByRole('button', { name: 'Play' }).click()
  await expect.poll(() => follower.currentTime).toBeGreaterThan(5.3)
  await expect.poll(() => Math.abs(follower.currentTime - leader.currentTime)).toBeLessThan(0.3)
  await page.getByRole('button', { name: 'Pause' }).click()
  await expect.poll(() => follower.paused).toBe(true)
})

test('an upload knows the text versions of the video, in a chat and in the Library', async () => {
  const film = libraryItemOf('o', { url: FILM })
  const text = { layers: [], status: 'ready' as const, error: null, renderedAt: null }
  const worded = libraryItemOf('t', { textVersion: { from: 'o', ...text } })
  const later = libraryItemOf('later', { textVersion: { from: 'o', ...text } })
  installServer((request) =>
    request.startsWith('GET /api/library/assets?')
      ? answer({ items: [worded, film], hasNextPage: false, endCursor: null })
      : refusal(404, 'NOT_FOUND'),
  )
  await render(<LibraryViewHost />, { wrapper: MemoryRouter })
  useLibraryView.getState().open(film)
  const upload = page.getByRole('button', { name: 'Upload to a campaign' })
  const listed = () => useCampaignUpload.getState().request?.listed?.map(({ id }) => id)
  await upload.click()
  expect(listed()).toEqual(['t', 'o'])
  await expect.element(upload).not.toBeInTheDocument()

  const on = { onOpen() {}, onChanged() {}, onClose() {} }
  const items = [later, worded, film]
  await render(<LibraryVideoView item={film} items={items} {...on} />, { wrapper: MemoryRouter })
  await upload.click()
  expect(listed()).toEqual(['later', 't', 'o'])
})

test('a video made from a picture is shown next to that picture', async () => {
  const picture = libraryItemOf('p', { name: 'Still', media: 'image', url: MARKS.tiktok })
  installServer((request) =>
    request.endsWith('/assets/p') ? answer(picture) : refusal(404, 'NOT_FOUND'),
  )
  const text = { layers: [], status: 'ready' as const, error: null, renderedAt: null }
  await render(<LibraryViewHost />, { wrapper: MemoryRouter })
  const moving = libraryItemOf('m', { url: FILM, textVersion: { from: 'p', ...text } })
  useLibraryView.getState().open(moving)
  await expect.element(page.getByRole('img', { name: 'Still' })).toBeVisible()
})

test('a text version tells how its original was asked for, not what was asked later', async () => {
  const chat = snapshotOf('chat')
  chat.requests = ['A candle', 'Now the mug'].map((text, at) =>
    requestOf({ text, revision: at + 1, kind: at === 0 ? 'initial' : 'followup' }),
  )
  chat.messages = [messageOf('m', { revision: 1, createdAt: '2026-11-05T12:00:00Z' })]
  usePlivan.setState({ snapshots: { chat } })
  const original = libraryItemOf('o', { createdAt: '2026-11-04T12:00:00Z' })
  installServer((request) =>
    request.endsWith('/assets/o') ? answer(original) : refusal(404, 'NOT_FOUND'),
  )
  const text = { layers: [], status: 'ready' as const, error: null, renderedAt: null }
  const textVersion = { from: 'o', ...text }
  const worded = libraryItemOf('t', { url: FILM, createdAt: '2026-11-06T12:00:00Z', textVersion })
  await render(<LibraryViewHost />, { wrapper: MemoryRouter })
  useLibraryView.getState().open(worded)
  await expect.element(page.getByText('Made from “o”')).toBeVisible()
  await page.getByText('How you asked for it').click()
  await expect.element(page.getByText('A candle')).toBeVisible()
  expect(page.getByText('Now the mug').query()).toBeNull()
})

test.each([
  ['a video of a deleted chat', 'Treat yourself', 1],
  ['text on a video of the operator’s own', '', 0],
])('only results of a chat show the request for them: %s', async (name, ticketTitle, count) => {
  installServer(() => refusal(404, 'NOT_FOUND'))
  await render(<LibraryViewHost />, { wrapper: MemoryRouter })
  const made = { name, url: FILM, source: 'run' as const, ticketId: null, ticketTitle }
  useLibraryView.getState().open(libraryItemOf('a', made))
  await expect.element(page.getByText('Length')).toBeVisible()
  expect(page.getByText('How you asked for it').elements()).toHaveLength(count)
})
