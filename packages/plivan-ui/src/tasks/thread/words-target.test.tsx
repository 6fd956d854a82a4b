import type { Variant } from '@plivan/contract/records/variant.ts'
import { MemoryRouter } from 'react-router'
import { expect, test, vi } from 'vitest'
import { render, renderHook } from 'vitest-browser-react'
import { page } from 'vitest/browser'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { setFailureReporter } from '../../kit/layers/toast.tsx'
import { deferred } from '../../testing/deferred.ts'
import { snapshotOf } from '../../testing/records.ts'
import { installServer } from '../../testing/stand-in-bridge.ts'
import { runOf, variantOf } from '../../testing/ticket-parts.ts'
import { useTaskMockStore } from '../../work/record/task-mock-store.ts'
import { taskDeclineState, taskEditState } from '../../work/start/chat-arrival.ts'
import { useResultNote } from '../entry/result-note.ts'
import { askForChange } from '../review/words/focus-words.ts'
import { TaskOverlay } from './task-overlay.tsx'

const chosen = () => useTaskMockStore.getState().editing?.variantId

test('unsent text stays with its result until it is sent or the result is decided', async () => {
  const picture = (id: string) => variantOf(id, { media: 'image', step: 'images', ticketId: 'a' })
  const execution = runOf('waiting_review', { gate: 'images' })
  const { ticket, ...chat } = snapshotOf('a')
  const show = (...variants: Variant[]) =>
    usePlivan.setState({
      snapshots: { a: { ...chat, ticket: { ...ticket, execution, variants } } },
    })
  show(picture('x'), picture('y'), picture('z'))
  installServer(() => deferred<never>().promise)
  const told = vi.fn<() => void>()
  setFailureReporter(told)
  const sheet = <TaskOverlay ticketId="a" onClose={() => {}} />
  const opened = await render(sheet, { wrapper: MemoryRouter })
  const note = async (id: string) => (await renderHook(() => useResultNote(id))).result.current
  const inLibrary = await note('x')
  inLibrary.changeNote(() => 'Bright')
  askForChange('a', { id: 'x', ticketId: 'a' })
  const box = page.getByRole('textbox', { name: 'Message' })
  await expect.element(box).toHaveValue('Bright')
  // The Library had begun to send the text before it moved here.
  inLibrary.changeNote(() => '')
  await expect.element(box).toHaveValue('')
  await box.fill('Brighter')
  await opened.unmount()

  // The Library holds an approval for this text, and lets the operator go on writing it.
  const begun = await note('x')
  expect([begun.note, (await note('y')).note]).toEqual(['Brighter', ''])
  begun.changeNote(() => 'Much brighter')
  expect((await note('x')).note).toBe('Much brighter')

  // Another page asks for a change to the other picture.
  const state = taskDeclineState({ id: 'y', ticketId: 'a' })
  await render(<MemoryRouter initialEntries={[{ pathname: '/', state }]}>{sheet}</MemoryRouter>)
  await expect.poll(() => told).toHaveBeenCalledOnce()
  expect(chosen()).toBe('x')

  show({ ...picture('x'), status: 'skipped' }, picture('y'), picture('z'))
  askForChange('a', { id: 'y', ticketId: 'a' })
  expect(chosen()).toBe('y')

  await page.getByRole('button', { name: 'Send' }).click()
  askForChange('a', { id: 'z', ticketId: 'a' })
  expect(chosen()).toBe('z')
  setFailureReporter(() => {})
})

test('a video that was left out can still be changed from the Library', async () => {
  const { ticket, ...chat } = snapshotOf('a')
  const variants = [variantOf('x', { status: 'skipped', url: 'https://a.example/1' })]
  const done = { ...ticket, execution: runOf('done'), variants }
  usePlivan.setState({ snapshots: { a: { ...chat, ticket: done } } })
  installServer(() => deferred<never>().promise)
  const item = { variantId: 'x', runId: '', version: 1, assetId: 'row', name: 'Lamp' }
  const state = taskEditState({ ...item, media: 'video', pictureUrl: null })
  await render(
    <MemoryRouter initialEntries={[{ pathname: '/', state }]}>
      <TaskOverlay ticketId="a" onClose={() => {}} />
    </MemoryRouter>,
  )
  await expect.element(page.getByText('Lamp, version 1')).toBeVisible()
})
