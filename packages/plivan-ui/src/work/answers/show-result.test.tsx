import { beforeEach, expect, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import { page } from 'vitest/browser'
import { type ActionResult, NOTHING, resultOf } from '../../core/actions/action-result.ts'
import { PlivanApiError } from '../../core/errors/api-error.ts'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { setFailureReporter, type ShownFailure, toast } from '../../kit/layers/toast.tsx'
import { Toaster } from '../../kit/layers/toaster.tsx'
import { sessionOf } from '../../testing/records.ts'
import { answer, installServer } from '../../testing/stand-in-bridge.ts'
import { HeldNotices } from './held-notices.tsx'
import { showFailure, showResult } from './show-result.ts'

const reported = vi.fn<(failure: ShownFailure) => void>()

beforeEach(async () => {
  toast.dismiss()
  reported.mockClear()
  setFailureReporter(reported)
  await render(
    <>
      <HeldNotices />
      <Toaster />
    </>,
  )
})

test('an action can be undone, and the operator is told if that fails', async () => {
  const undo = async () => resultOf(Promise.reject(new Error('Somebody has opened it')))
  showResult({ ok: true, message: 'Chat archived', undo }, 'archive')
  await page.getByText('Undo', { exact: true }).click()
  await expect.element(page.getByText('Somebody has opened it')).toBeVisible()
  expect(reported).toHaveBeenCalledWith(expect.objectContaining({ source: 'archive_undo' }))
})

test('a failed request is described in a sentence and reported; a cancelled one is not', async () => {
  const error = new PlivanApiError('CONFLICT', 409, 'The name is taken.')
  showFailure(new DOMException('Cancelled', 'AbortError'), 'rename')
  showResult(NOTHING, 'rename')
  showFailure(error, 'rename', (reason) => `It kept its name. ${reason}`)
  await expect.element(page.getByText('It kept its name. The name is taken.')).toBeVisible()
  expect(reported.mock.calls).toEqual([[{ level: 'error', source: 'rename', error }]])
})

function signIn(isOwner: boolean) {
  usePlivan.setState({ session: sessionOf('ada') })
  installServer((request) => {
    const member = { id: 'm1', name: 'Ada', email: 'ada@fern.example', isOwner }
    return answer(request === 'GET /api/team' ? { members: [member] } : null)
  })
}
const hold = { rule: 'budget', changeHash: 'c1', approverRole: 'owner' } as const
const heldBack = new PlivanApiError('FORBIDDEN', 403, 'Ask Mara', hold)
const again = async (): Promise<ActionResult> => ({ ok: true, message: '$40 a day now' })

test('a member who may not approve is told if a part of the change was made', async () => {
  signIn(false)
  const refused = { ok: false, why: 'held', message: 'Ask Mara', hold, error: heldBack } as const
  showResult({ ...refused, partly: true }, 'budget', { what: '$40 a day', again })
  const notice = page.getByRole('status').filter({ hasText: 'ask one of them' })
  await expect.element(notice).toHaveTextContent(/^Only a part was changed/)
})

test('a held change continues once it is approved', async () => {
  signIn(true)
  showResult(await resultOf(Promise.reject(heldBack)), 'budget', { what: '$40 a day', again })

  await page.getByRole('button', { name: 'Approve and go on' }).click()
  await expect.element(page.getByText('$40 a day now')).toBeVisible()
  await expect.element(page.getByText('Waits for an approval')).not.toBeInTheDocument()
})

test('an undo that was held continues once it is approved', async () => {
  signIn(true)
  const undo = vi.fn<typeof again>(again).mockReturnValueOnce(resultOf(Promise.reject(heldBack)))
  showResult({ ok: true, message: '$60 a day now', undo }, 'budget')

  await page.getByText('Undo', { exact: true }).click()
  await page.getByRole('button', { name: 'Approve and go on' }).click()
  await expect.element(page.getByText('$40 a day now')).toBeVisible()
})
