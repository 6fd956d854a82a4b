import { ApprovalHoldSchema } from '@plivan/contract/records/approval.ts'
import { expect, test } from 'vitest'
import { startTestService } from '../../testing/test-service.ts'
import { metaCalls } from '../testing/meta-calls.ts'

test('each held ad needs an approval of its own', async () => {
  const service = await startTestService()
  const owner = metaCalls(service, 'account-company')
  const member = metaCalls(service, 'account-jonas')
  await owner.send('PATCH', '/api/approvals', { publishNeedsApproval: true })
  const adSetId = (await owner.tree()).adsets[0]?.id ?? ''
  const LIST = ['One', 'Two'].map((name) => ({ name }))
  const publishAll = ({ publish }: typeof owner) =>
    Promise.all(LIST.map((ad) => publish(adSetId, ad)))

  const [held] = await publishAll(member)
  const hold = ApprovalHoldSchema.parse(held.error.details)
  expect(hold).toMatchObject({ rule: 'publish', approverRole: 'owner' })
  const path = '/api/approvals/approve'
  expect((await member.send('POST', path, hold)).error.code).toBe('FORBIDDEN')
  const turnOff = { publishNeedsApproval: false }
  expect((await member.send('PATCH', '/api/approvals', turnOff)).error.code).toBe('FORBIDDEN')

  await publishAll(owner)
  await owner.send('POST', path, hold)
  expect(await publishAll(owner)).toMatchObject([{ ok: true }, { error: {} }])
  expect(await publishAll(owner)).toMatchObject([{ error: {} }, { error: {} }])
})

test('approving a budget does not let through a different one that was typed before', async () => {
  const owner = metaCalls(await startTestService(), 'account-company')
  await owner.send('PATCH', '/api/approvals', { budgetNeedsApproval: true })
  const id = (await owner.tree()).campaigns.find(({ dailyBudget }) => dailyBudget !== null)?.id
  const spend = (dailyBudget: number) => owner.send('POST', '/api/meta/budget', { id, dailyBudget })
  await spend(5000)
  const held = await spend(50)
  await owner.send('POST', '/api/approvals/approve', held.error.details)
  expect(await spend(50)).toMatchObject({ ok: true })
  expect((await spend(5000)).error.code).toBe('CONFLICT')
})
