import type { Variant, VariantVersion } from '@plivan/contract/records/variant.ts'
import { MemoryRouter, useLocation } from 'react-router'
import { expect, test } from 'vitest'
import { render } from 'vitest-browser-react'
import { page, userEvent } from 'vitest/browser'
import { usePlivan } from '../../../core/store/plivan-store.ts'
import { libraryItemOf } from '../../../testing/library-items.ts'
import { cardOf, snapshotOf } from '../../../testing/records.ts'
import { answer, installServer, refusal } from '../../../testing/stand-in-bridge.ts'
import { runOf, variantOf } from '../../../testing/ticket-parts.ts'
import { useTaskMockStore } from '../../../work/record/task-mock-store.ts'
import { writeFollowup } from '../../compose/followup/followup-words.ts'
import { VariantsPanel } from '../panel/variants-panel.tsx'

const film = (name: string) =>
  new URL(`../../../../../plivan-service/media/videos/${name}.mp4`, import.meta.url).href

const MORNING = { name: 'Morning', url: film('soap-trio-morning') }
const OTHER = variantOf('y', { name: 'Evening', url: film('soap-trio-stack') })
const FIRST: VariantVersion = {
  version: 1,
  step: 'video',
  url: MORNING.url,
  concept: null,
  at: '2026-03-02T10:00:00Z',
}

/**
 * A message with results to review. `frozen` is the version that it showed before a newer one was
 * made.
 */
function Results({ morning, frozen }: { morning: Variant; frozen: VariantVersion | null }) {
  const { ticket } = snapshotOf('a')
  const execution = runOf('waiting_review', { gate: 'video' })
  const atReview = { ...ticket, execution, variants: [morning, OTHER] }
  const shows = [
    { id: 'x', frozen, below: null },
    { id: 'y', frozen: null, below: null },
  ]
  return <VariantsPanel chatId="a" canChange sources={[{ ticket: atReview, label: null, shows }]} />
}

test('if an open result gets a new version, that one is shown and approved', async () => {
  const next = variantOf('x', { ...MORNING, version: 2, history: [FIRST] })
  const chat = snapshotOf('a')
  const execution = runOf('waiting_review', { gate: 'video' })
  chat.ticket = { ...chat.ticket, execution, variants: [next, OTHER] }
  usePlivan.setState({ snapshots: { a: chat } })
  const approved: unknown[] = []
  installServer((request, body) => {
    if (!request.endsWith('/variants/approve')) return refusal(404, 'NOT_FOUND')
    approved.push(body)
    return answer(chat)
  })
  const { rerender } = await render(<Results morning={variantOf('x', MORNING)} frozen={null} />, {
    wrapper: MemoryRouter,
  })
  await page.getByRole('button', { name: 'Look at Morning in full' }).click()
  const view = page.getByRole('dialog', { name: 'Morning' })
  await expect.element(view.getByText('Video · v1')).toBeVisible()

  await rerender(<Results morning={next} frozen={FIRST} />)
  await expect.element(view.getByText('Video · v2')).toBeVisible()
  // A result that has just appeared ignores keys for a moment.
  await expect.poll(() => document.querySelector('[role=dialog] [data-fresh]')).toBeNull()
  // Somebody begins to type "Make" slowly.
  for (const letter of 'Ma') {
    await userEvent.keyboard(letter)
    await new Promise((resolve) => setTimeout(resolve, 400))
  }
  expect(approved).toEqual([])
  await userEvent.keyboard('a{ArrowRight}a')
  await expect.poll(() => approved).toEqual([{ variantIds: ['x'], step: 'video' }])
})

test('a note typed in full screen does not change what the message box is about', async () => {
  installServer(() => refusal(404, 'NOT_FOUND'))
  const chat = snapshotOf('a')
  const picture = { media: 'image', step: 'images', url: 'https://a.example/1' } as const
  const variants = ['Mug', 'Lamp'].map((name) => variantOf(name, { ...picture, name }))
  const execution = runOf('waiting_review', { gate: 'images' })
  chat.ticket = { ...chat.ticket, execution, variants }
  usePlivan.setState({ snapshots: { a: chat } })
  const sources = [{ ticket: chat.ticket, label: null }]
  await render(<VariantsPanel chatId="a" sources={sources} />, { wrapper: MemoryRouter })
  await page.getByRole('button', { name: 'Point at what should change in Mug' }).click()
  const { draft } = useTaskMockStore.getState()
  expect(draft).toMatchObject({ variantId: 'Mug' })

  await page.getByRole('button', { name: 'Look at Lamp in full' }).click()
  const view = page.getByRole('dialog', { name: 'Lamp' })
  await view.getByRole('button', { name: 'Point at what should change in Lamp' }).click()
  const approve = view.getByRole('button', { name: 'Approve' })
  await expect.element(approve).toBeEnabled()
  await userEvent.keyboard('Darker')
  await expect.element(approve).toBeDisabled()
  await userEvent.keyboard('{Enter}')
  await expect.element(view.getByText('Darker')).toBeVisible()
  await userEvent.keyboard('{Escape}')
  await expect.element(view).not.toBeInTheDocument()
  expect(useTaskMockStore.getState().draft).toEqual(draft)

  // Text that was started for the first result does not become a note on another.
  writeFollowup('a', 'Brighter')
  const lamp = page.getByRole('button', { name: 'Point at what should change in Lamp' })
  await lamp.click()
  expect(useTaskMockStore.getState().draft).toEqual(draft)
  writeFollowup('a', '')
  await lamp.click()
  expect(useTaskMockStore.getState().draft).toMatchObject({ variantId: 'Lamp' })
})

test('a new version cannot be requested while a note is still being typed', async () => {
  installServer(() => refusal(404, 'NOT_FOUND'))
  const chat = snapshotOf('a')
  const mug = variantOf('x', { name: 'Mug', media: 'image', step: 'images', url: MORNING.url })
  const execution = runOf('waiting_review', { gate: 'images' })
  chat.ticket = { ...chat.ticket, execution, variants: [mug] }
  usePlivan.setState({ snapshots: { a: chat } })
  const sources = [{ ticket: chat.ticket, label: null }]
  await render(<VariantsPanel chatId="a" sources={sources} />, { wrapper: MemoryRouter })
  await page.getByRole('button', { name: 'Look at Mug in full' }).click()
  const view = page.getByRole('dialog', { name: 'Mug' })
  const picture = view.getByRole('button', { name: 'Point at what should change in Mug' })
  await picture.click()
  await userEvent.keyboard('Darker{Enter}')
  const make = view.getByRole('button', { name: 'Make version 2 from 1 note' })
  await expect.element(make).toBeEnabled()
  await picture.click()
  await userEvent.keyboard('Larger')
  await expect.element(make).toBeDisabled()
  await picture.click({ position: { x: 4, y: 4 } })
  await userEvent.keyboard(' cup{Enter}')
  await expect.element(view.getByText('Larger cup')).toBeVisible()
  await expect.element(view.getByRole('button', { name: /from 2 notes/ })).toBeEnabled()

  // Text also becomes a note if the field is left without pressing Enter.
  await picture.click()
  await userEvent.keyboard('Softer light{Escape}')
  await expect.element(view.getByRole('button', { name: /from 3 notes/ })).toBeEnabled()
  await expect.element(view.getByRole('button', { name: 'Approve' })).toBeDisabled()
})

test('a second Enter neither approves a result again nor undoes its approval', async () => {
  const asked: string[] = []
  installServer((request) => {
    asked.push(request)
    return request.endsWith('/approve') ? new Promise(() => {}) : refusal(404, 'NOT_FOUND')
  })
  const morning = variantOf('x', MORNING)
  const chat = snapshotOf('a')
  const execution = runOf('waiting_review', { gate: 'video' })
  chat.ticket = { ...chat.ticket, execution, variants: [morning, OTHER] }
  usePlivan.setState({ snapshots: { a: chat } })
  await render(<Results morning={morning} frozen={null} />, { wrapper: MemoryRouter })
  await expect.poll(() => document.querySelector('[data-fresh]')).toBeNull()
  page.getByRole('button', { name: 'Approve Evening' }).element().focus()
  await userEvent.keyboard('{Enter}{Enter}')
  await expect.element(page.getByRole('button', { name: 'Undo' })).toBeVisible()

  await page.getByRole('button', { name: 'Look at Morning in full' }).click()
  await expect.poll(() => document.querySelector('[role=dialog] [data-fresh]')).toBeNull()
  const view = page.getByRole('dialog')
  view.getByRole('button', { name: 'Approve', exact: true }).element().focus()
  await userEvent.keyboard('{Enter}{Enter}')
  expect(asked.filter((request) => request.endsWith('/approve'))).toHaveLength(1)
})

test('a skipped version does not load the older version that the Library keeps', async () => {
  const asked: string[] = []
  installServer((request) => {
    asked.push(request)
    return refusal(404, 'NOT_FOUND')
  })
  const saved = { assetId: 'asset-x', name: 'Morning', version: 1 }
  const leftOut = variantOf('x', { ...MORNING, version: 2, status: 'skipped', saved })
  await render(<Results morning={leftOut} frozen={null} />, { wrapper: MemoryRouter })
  await page.getByRole('button', { name: 'Look at Morning in full' }).click()
  const view = page.getByRole('dialog', { name: 'Morning' })
  await expect.element(view.getByText('Left out', { exact: true })).toBeVisible()
  expect(asked.filter((request) => request.includes('/library/variants'))).toEqual([])
})

/** The files of the two versions of "Morning". */
const FILES = [film('soap-trio-stack'), MORNING.url]

/** The Library's row of "Morning", which has two versions. */
function rowAt(version: number) {
  const versions = [1, 2].map((each) => ({
    version: each,
    url: FILES[each - 1] ?? '',
    thumbnailUrl: null,
    createdAt: FIRST.at,
    createdBy: null,
    current: each === version,
  }))
  const url = FILES[version - 1]
  return libraryItemOf('row', {
    ...MORNING,
    url,
    variantId: 'x',
    verdict: 'pending',
    version,
    versions,
  })
}

test('an approval is for the version in use, and a skipped result is “Declined”', async () => {
  const morning = variantOf('x', { ...MORNING, version: 2, history: [FIRST] })
  const chat = snapshotOf('a')
  const execution = runOf('waiting_review', { gate: 'video' })
  chat.ticket = { ...chat.ticket, execution, variants: [morning, OTHER] }
  usePlivan.setState({ snapshots: { a: chat }, tickets: { a: cardOf('a', { remoteId: 'r' }) } })
  const approved: unknown[] = []
  installServer((request, body) => {
    if (request.endsWith('/versions/1/use')) return answer(rowAt(1))
    // The server finds a row by the version in use.
    if (request.startsWith('GET /api/library/variants/x'))
      return answer(rowAt(request.includes('version=1') ? 1 : 2))
    if (!request.endsWith('/variants/approve')) return refusal(404, 'NOT_FOUND')
    approved.push(body)
    return answer(chat)
  })
  const { rerender } = await render(<Results morning={morning} frozen={null} />, {
    wrapper: MemoryRouter,
  })
  await page.getByRole('button', { name: 'Look at Morning in full' }).click()
  const view = page.getByRole('dialog', { name: 'Morning' })
  await view.getByRole('button', { name: 'Use version 1' }).click()
  await expect.element(view.getByRole('button', { name: 'Use version 2' })).toBeVisible()
  await expect.poll(() => view.element().querySelector('video')?.src).toBe(FILES[0])
  // The chat is loaded again, and the server's copy does not name the version in use.
  usePlivan.getState().setSnapshot(chat)
  await view.getByRole('button', { name: 'Approve', exact: true }).click()
  await expect.poll(() => approved).toEqual([{ variantIds: ['x'], step: 'video', version: 1 }])

  // The newest version was put in use again, on another page.
  const now = { ...morning, inUse: 2 }
  const ticket = { ...chat.ticket, variants: [now, OTHER] }
  usePlivan.setState({ snapshots: { a: { ...chat, ticket } } })
  await rerender(<Results morning={now} frozen={null} />)
  await view.getByRole('button', { name: 'Approve', exact: true }).click()
  await expect.poll(() => approved[1]).toMatchObject({ version: 2 })

  await rerender(<Results morning={{ ...morning, status: 'skipped' }} frozen={null} />)
  await expect.element(view.getByText('Declined', { exact: true })).toBeVisible()
})

test('an approved result shows the version in use, and can switch its music', async () => {
  const row = { ...rowAt(1), music: 'on' as const, script: 'Good morning.' }
  const switched: unknown[] = []
  installServer((request, body) => {
    if (request === 'POST /api/library/assets/row/music') {
      switched.push(body)
      return answer({ ...row, music: 'removed' })
    }
    // The server finds a row by the version in use.
    return request.startsWith('GET /api/library/variants/x') && request.includes('version=1')
      ? answer(row)
      : refusal(404, 'NOT_FOUND')
  })
  usePlivan.setState({ tickets: { a: cardOf('a', { remoteId: 'r' }) } })
  const saved = { assetId: 'row', name: 'Morning', version: 1 }
  const morning = variantOf('x', {
    ...MORNING,
    version: 2,
    history: [FIRST],
    status: 'approved',
    music: 'on',
    saved,
    script: 'Good evening.',
    feedback: [{ step: 'video', version: 1, message: 'Say evening', at: FIRST.at }],
  })
  await render(<Results morning={morning} frozen={null} />, { wrapper: MemoryRouter })
  await expect.element(page.getByText('Video · v1 · earlier one in use')).toBeVisible()
  await expect.element(page.getByRole('button', { name: /^Upload/ })).toBeVisible()
  await page.getByRole('button', { name: 'Ask for a change of Morning' }).click()
  expect(useTaskMockStore.getState().editing).toMatchObject({ variantId: 'x', version: 1 })
  await page.getByRole('button', { name: 'Look at Morning in full' }).click()
  const view = page.getByRole('dialog', { name: 'Morning' })
  await expect.element(view.getByRole('button', { name: 'Use version 2' })).toBeVisible()
  await expect.poll(() => view.element().querySelector('video')?.src).toBe(FILES[0])
  // The script and the note of the newest version are not shown for the earlier one.
  await expect.element(view.getByText('“Good morning.”')).toBeVisible()
  await expect.element(view.getByText('Say evening')).not.toBeInTheDocument()
  await view.getByRole('button', { name: 'Remove music' }).click()
  await expect.poll(() => switched).toEqual([{ on: false }])
  await expect.element(view.getByRole('button', { name: 'Put music back' })).toBeVisible()
})

test('the editor opens on a video that a job of an earlier round made', async () => {
  const shape = { width: 1080, height: 1920 }
  const row = libraryItemOf('row', { ...MORNING, ...shape, variantId: 'x', ticketId: 'job-r' })
  installServer((request) =>
    request.startsWith('GET /api/library/assets')
      ? answer({ items: [row], endCursor: null, textVersionSupported: true })
      : refusal(404, 'NOT_FOUND'),
  )
  const job = cardOf('job', { remoteId: 'job-r' })
  usePlivan.setState({ tickets: { a: cardOf('a', { remoteId: 'r' }), job } })
  const morning = variantOf('x', { ...MORNING, ticketId: 'job', status: 'approved' })
  const Address = () => <output>{useLocation().pathname}</output>
  await render(
    <>
      <Results morning={morning} frozen={null} />
      <Address />
    </>,
    { wrapper: MemoryRouter },
  )
  await page.getByRole('button', { name: 'Look at Morning in full' }).click()
  await page.getByRole('button', { name: 'Open editor' }).click()
  await expect.poll(() => document.querySelector('output')?.textContent).toBe('/library/text/row')
})
