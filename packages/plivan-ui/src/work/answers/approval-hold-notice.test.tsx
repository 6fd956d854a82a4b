import { beforeEach, expect, test } from 'vitest'
import { render } from 'vitest-browser-react'
import { page } from 'vitest/browser'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { deferred } from '../../testing/deferred.ts'
import { sessionOf } from '../../testing/records.ts'
import { answer, installServer, refusal } from '../../testing/stand-in-bridge.ts'
import { ApprovalHoldNotice } from '../../work/answers/approval-hold-notice.tsx'

const HOLD = { rule: 'publish', changeHash: 'c1', approverRole: 'owner' } as const

let owner: boolean
let approvals: unknown[]
let approve: () => ReturnType<typeof answer>

beforeEach(() => {
  owner = true
  approvals = []
  approve = () => answer(null)
  usePlivan.setState({ session: sessionOf('ada') })
  installServer((request, body) => {
    if (request === 'GET /api/team') {
      const member = { id: 'm1', name: 'Ada', email: 'Ada@fern.example', isOwner: owner }
      return answer({ members: [member] })
    }
    if (request !== 'POST /api/approvals/approve') return refusal(404, 'NOT_FOUND')
    approvals.push(body)
    return approve()
  })
})

const button = page.getByRole('button', { name: 'Approve and publish' })

test('a member who may approve a held change approves and sends it with one press', async () => {
  const again = deferred<void>()
  let sent = 0
  const retry = () => {
    sent += 1
    return again.promise
  }
  await render(<ApprovalHoldNotice hold={HOLD} summary="Home" onRetry={retry} />)
  await button.dblClick()
  await expect.element(page.getByText('Approving')).toBeVisible()
  expect(approvals).toEqual([{ rule: 'publish', changeHash: 'c1', summary: 'Home' }])
  again.reject(new Error('Too loud'))
  await expect.element(page.getByRole('alert')).toHaveTextContent('Too loud')
  expect(sent).toBe(1)

  approve = () => refusal(409, 'CONFLICT', 'It waits no more')
  await button.click()
  await expect.element(page.getByRole('alert')).toHaveTextContent('It waits no more')
  expect(sent).toBe(1)
})

test('a member who may not approve a held change is told whom to ask', async () => {
  owner = false
  await render(<ApprovalHoldNotice hold={HOLD} onRetry={async () => {}} />)
  const notice = page.getByRole('status')
  await expect.element(notice).toHaveTextContent(/^Nothing was changed.* ask one of them/)
  await expect
    .element(notice)
    .toHaveTextContent("needs an approval from one of the organisation's owners")
  await expect.element(button).not.toBeInTheDocument()
})
