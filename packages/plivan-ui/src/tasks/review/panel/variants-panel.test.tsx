import { MemoryRouter } from 'react-router'
import { expect, test } from 'vitest'
import { render } from 'vitest-browser-react'
import { page } from 'vitest/browser'
import { usePlivan } from '../../../core/store/plivan-store.ts'
import { snapshotOf } from '../../../testing/records.ts'
import { answer, installServer } from '../../../testing/stand-in-bridge.ts'
import { runOf, variantOf } from '../../../testing/ticket-parts.ts'
import { setTaskEdit } from '../../../work/record/task-mock-store.ts'
import { writeFollowup } from '../../compose/followup/followup-words.ts'
import { VariantsPanel } from './variants-panel.tsx'

test('unsent text prevents the last approval, and approving all at once', async () => {
  const chat = snapshotOf('a')
  const approved: unknown[] = []
  installServer((request, body) => {
    if (request.endsWith('/approve')) approved.push(body)
    return answer(chat)
  })
  const picture = { media: 'image', step: 'images', url: 'https://a.example/1' } as const
  const variants = ['Mug', 'Lamp', 'Vase'].map((name) => variantOf(name, { ...picture, name }))
  // One result is being made again, and the operator has typed more text since.
  variants[0] = variantOf('Mug', { ...picture, name: 'Mug', status: 'rendering' })
  chat.ticket = { ...chat.ticket, execution: runOf('waiting_review', { gate: 'images' }), variants }
  usePlivan.setState({ snapshots: { a: chat } })
  setTaskEdit({ kind: 'review', ticketId: 'a', variantId: 'Mug' })
  writeFollowup('a', 'The others too')
  const sources = [{ ticket: chat.ticket, label: null }]
  await render(<VariantsPanel chatId="a" sources={sources} />, { wrapper: MemoryRouter })

  await page.getByRole('button', { name: 'Approve all 2' }).click()
  expect(approved).toEqual([])
  await page.getByRole('button', { name: 'Approve Lamp' }).click()
  await page.getByRole('button', { name: 'Approve Vase' }).click()
  await expect.element(page.getByRole('button', { name: 'Undo' })).toBeVisible()
  await expect.element(page.getByRole('button', { name: 'Approve Vase' })).toBeVisible()
})
