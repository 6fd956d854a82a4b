import { expect, test } from 'vitest'
import { startTestService } from '../testing/test-service.ts'
import { billingOf } from './billing-account.ts'

test('the card of an owner who has left is no longer charged', async () => {
  const service = await startTestService()
  const token = service.signInAs('account-paying')
  expect(billingOf(service.service.store, 'organization-paying').card).not.toBeNull()
  await service.post('/api/account', { email: 'paying@mail.example' }, token, 'DELETE')
  expect(billingOf(service.service.store, 'organization-paying').card).toBeNull()
  await service.control('time', { days: 20 })
  expect(
    service.service.store.get('organizations', 'organization-paying')?.subscription?.status,
  ).toBe('past_due')
})

test('a colleague pays with a card of their own, which is not saved', async () => {
  const service = await startTestService()
  const token = service.signInAs('account-nils')
  const { url } = await service.post('/api/credits/checkout', { credits: 1000, key: 'a' }, token)
  expect(await (await fetch(url)).text()).not.toContain('4242</p>')
  const form = new URLSearchParams({ act: 'pay', number: '5555 5555 5555 4444' })
  expect(await (await fetch(url, { method: 'POST', body: form })).text()).toContain(
    '1,000 credits are in',
  )
  expect(billingOf(service.service.store, 'organization-paying').card?.last4).toBe('4242')
})

test('a payment page closes when the colleague who opened it has left', async () => {
  const service = await startTestService()
  const token = service.signInAs('account-nils')
  const { url } = await service.post('/api/credits/checkout', { credits: 1000, key: 'a' }, token)
  await service.post('/api/account', { email: 'nils@mail.example' }, token, 'DELETE')
  const form = new URLSearchParams({ act: 'pay', number: '5555 5555 5555 4444' })
  expect(await (await fetch(url, { method: 'POST', body: form })).text()).toContain(
    'Nothing was paid',
  )
})
