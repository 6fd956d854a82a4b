import { AdCopyConfigSchema } from '@plivan/contract/records/ad-words.ts'
import { ApprovalPolicySchema } from '@plivan/contract/records/approval.ts'
import {
  ConnectionsSchema,
  MetaCheckAnswerSchema,
  MetaLoginAssetsSchema,
  MetaLoginConnectionAnswerSchema,
  MetaLoginStartSchema,
} from '@plivan/contract/records/connections.ts'
import { StrongerAnswerSchema } from '@plivan/contract/records/creative.ts'
import {
  InsightsQuestionsSchema,
  InsightsSchema,
  InsightsSummarySchema,
  MetaOverviewSchema,
} from '@plivan/contract/records/insights.ts'
import {
  MetaAccountSchema,
  MetaAccountsSchema,
  MetaAudiencesSchema,
  MetaPagesSchema,
} from '@plivan/contract/records/meta-account.ts'
import { MetaTreeSchema } from '@plivan/contract/records/meta-tree.ts'
import { expect, test } from 'vitest'
import { startTestService } from '../testing/test-service.ts'
import { metaCalls } from './testing/meta-calls.ts'
import { openShop } from './testing/own-shop.ts'

const answerInBrowser = (url: string, answer: object) =>
  fetch(url, { method: 'POST', body: new URLSearchParams({ ...answer }) })

test('a shop connects by logging in in the browser, and the check finds nothing wrong', async () => {
  const service = await startTestService()
  const { send, read, tree } = metaCalls(service, 'account-looking')
  const status = async () => (await read(ConnectionsSchema, '/api/connections')).meta.status
  expect(await status()).toBe('disconnected')
  expect((await send('GET', '/api/meta/accounts')).error.code).toBe('CONFLICT')

  const { url, attempt } = MetaLoginStartSchema.parse(await send('POST', '/api/meta/login/start'))
  const assetsPath = `/api/meta/login/assets?attempt=${attempt}`
  expect((await send('GET', assetsPath)).error.details).toEqual({ cause: 'waiting' })
  expect(await (await fetch(url)).text()).toContain('Continue as Theo Brandt?')
  await answerInBrowser(url, { answer: 'continue', changeAds: 'on' })

  const assets = await read(MetaLoginAssetsSchema, assetsPath)
  const choice = {
    attempt,
    adAccountId: assets.adAccounts[1]?.id,
    pageId: assets.pages[1]?.id,
    pixelId: assets.pixels[0]?.id,
  }
  const answer = await send('POST', '/api/meta/login/select', choice)
  const { connection } = MetaLoginConnectionAnswerSchema.parse(answer)
  expect(connection).toMatchObject({
    adAccountName: 'Fern & Ember, Europe',
    missingPermissions: [],
  })
  expect(connection?.lastCheck).toMatchObject({ ok: true })
  expect(await status()).toBe('connected')
  expect((await read(MetaAccountSchema, '/api/meta/account')).currency).toBe('EUR')
  // By default, a new ad set is shown in the account's own country.
  await send('POST', '/api/meta/campaigns', { name: 'Vasen', dailyBudget: 10 })
  expect((await tree()).adsets.at(-1)?.targeting.countries).toEqual(['DE'])

  // Connecting again on the service's own page restores the earlier connection.
  await service.control('meta/end-access', { email: 'looking@mail.example' })
  const { manageUrl } = (await read(ConnectionsSchema, '/api/connections')).meta
  const form = await (await fetch(manageUrl)).text()
  const [, adAccount] = /value="([^"]*)" selected/.exec(form) ?? []
  await answerInBrowser(manageUrl, { id: 'meta', act: 'on', adAccount })
  const { connection: again } = await send('GET', '/api/meta/connection')
  expect(again).toMatchObject({
    status: 'connected',
    adAccountName: connection?.adAccountName,
    pageName: 'Quiet Rooms Club',
  })

  await send('POST', '/api/meta/disconnect')
  expect(await status()).toBe('disconnected')
})

test('refusing at Meta connects nothing, and the right to change ads can be withheld', async () => {
  const service = await startTestService()
  const { send, publish, tree } = metaCalls(service)
  const login = async (answer: object) => {
    const { url, attempt } = MetaLoginStartSchema.parse(await send('POST', '/api/meta/login/start'))
    await answerInBrowser(url, answer)
    const assets = await send('GET', `/api/meta/login/assets?attempt=${attempt}`)
    return { attempt, adAccountId: assets.adAccounts?.[0].id, pageId: assets.pages?.[0].id, assets }
  }
  const refused = await login({ answer: 'refuse' })
  expect(refused.assets.error.details).toEqual({ cause: 'denied' })
  expect((await send('POST', '/api/meta/login/select', refused)).error.code).toBe('VALIDATION')

  const { connection } = await send(
    'POST',
    '/api/meta/login/select',
    await login({ answer: 'continue' }),
  )
  expect(connection.missingPermissions).toEqual(['ads_management'])
  expect(connection.lastCheck.ok).toBe(false)
  const [adSet] = (await tree()).adsets
  expect((await publish(adSet?.id ?? '')).error.code).toBe('FORBIDDEN')
})

test('connecting again keeps the currency of the ad account', async () => {
  const { send } = await openShop(Date.now(), { currency: 'DKK', campaigns: [] })
  const { url, attempt } = await send('POST', '/api/meta/login/start')
  await answerInBrowser(url, { answer: 'continue' })
  const { adAccounts } = await send('GET', `/api/meta/login/assets?attempt=${attempt}`)
  expect(adAccounts).toMatchObject([{ currency: 'DKK' }])
})

test('lost access to Meta shows everywhere, and is restored on the service’s own page', async () => {
  const service = await startTestService()
  const { send, read, insights } = metaCalls(service)
  await service.control('meta/end-access')
  const { meta } = await read(ConnectionsSchema, '/api/connections')
  expect([meta.status, meta.lastError]).toEqual(['invalid', 'unauthorized'])
  const tree = await send('GET', '/api/meta/campaigns?range=today&attribution=click_7d')
  expect(tree.error.code).toBe('META_TOKEN_REJECTED')
  const { check } = MetaCheckAnswerSchema.parse(await send('POST', '/api/meta/check'))
  expect(check.rows[0]).toMatchObject({ id: 'token', status: 'fail' })

  expect(await (await fetch(meta.manageUrl)).text()).toContain('Reconnect Meta')
  await answerInBrowser(meta.manageUrl, { id: 'meta', act: 'on' })
  expect((await insights()).totals.spend).toBeGreaterThan(0)
})

const QUERY = 'range=last_7d&attribution=click_7d&compare=week'

test('all answers match the contract', async () => {
  const { send } = metaCalls(await startTestService(), 'account-company')
  for (const [path, schema] of Object.entries({
    '/api/meta/account': MetaAccountSchema,
    '/api/meta/accounts': MetaAccountsSchema,
    '/api/meta/audiences': MetaAudiencesSchema,
    '/api/meta/overview': MetaOverviewSchema,
    '/api/meta/pages': MetaPagesSchema,
    [`/api/meta/campaigns?${QUERY}`]: MetaTreeSchema,
    [`/api/meta/insights?${QUERY}`]: InsightsSchema,
    [`/api/meta/questions?${QUERY}`]: InsightsQuestionsSchema,
    [`/api/meta/summary?${QUERY}`]: InsightsSummarySchema,
    '/api/approvals': ApprovalPolicySchema,
    '/api/creative/ad-copy': AdCopyConfigSchema,
  })) {
    const answer = await send('GET', path)
    // Parsing drops unknown fields, so a misspelt optional field makes the two values differ.
    expect([path, schema.parse(answer)]).toEqual([path, answer])
  }
})

test('a text that was made stronger never repeats itself', async () => {
  const { send } = metaCalls(await startTestService())
  async function stronger(text: string) {
    const answer = await send('POST', '/api/creative/stronger', {
      text,
      productName: 'Hearth candle',
    })
    return StrongerAnswerSchema.parse(answer).text
  }
  const opening = (text: string) => text.split('\n\n')[0]
  const hook = opening(await stronger('Evening, sorted.'))
  expect(opening(await stronger(`Evening, sorted. ${hook}`))).not.toBe(hook)

  // Some of the shop's lines have two sentences.
  let text = 'Evening, sorted.'
  for (let time = 1; time <= 8; time += 1) text = await stronger(text)
  const said = text.split('\n\n')
  expect(said).toEqual([...new Set(said)])
})
