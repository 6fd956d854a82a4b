import type { PlivanResponse } from '@plivan/contract/bridge.ts'
import { Link, Route, Routes } from 'react-router'
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { ROUTES } from '../../core/routes.ts'
import { deferred } from '../../testing/deferred.ts'
import { answer, installServer, refusal } from '../../testing/stand-in-bridge.ts'
import { renderAt } from '../../testing/stand-in-shop.tsx'
import { useConnectionsStore } from '../entry/connections.ts'
import { MetaConnectAddress } from './meta-connect-address.tsx'
import { useMetaLinkStore } from './meta-link-store.ts'

const LINK = { status: 'connected', source: 'login', connectedAt: '2026-03-02T09:00:00Z' }
const ASSETS = {
  businesses: [],
  adAccounts: [
    { id: '1', name: 'Agency' },
    { id: '2', name: 'Fern' },
  ],
  pages: [
    { id: '3', name: 'Agency' },
    { id: '4', name: 'Fern' },
  ],
  pixels: [],
}

test.each([
  ['waits', ROUTES.settingsMeta],
  ['closes the dialog', ROUTES.library],
])('an operator who reconnects the shop’s own ad account and %s ends at %s', async (_, address) => {
  const meta = { status: 'invalid', adAccountId: '2', manageUrl: '' }
  useConnectionsStore.setState({ status: 'ready', connections: { meta } })
  const before = { ...LINK, adAccountId: '2', pageName: 'Fern', missingPermissions: [] }
  useMetaLinkStore.setState({ status: 'ready', link: before })
  const connected = deferred<PlivanResponse>()
  const sent: unknown[] = []
  installServer((request, body) => {
    if (request.startsWith('GET /api/meta/login/assets')) return answer(ASSETS)
    if (request.startsWith('GET /api/meta/connection')) return new Promise(() => {})
    if (!request.startsWith('POST')) return refusal(404, 'NOT_FOUND')
    sent.push(body)
    return connected.promise
  })
  await renderAt(
    `${ROUTES.settingsMetaConnect}?attempt=a`,
    <>
      <Link to={ROUTES.library}>Library</Link>
      <Routes>
        <Route path="/settings/*" element={<MetaConnectAddress />} />
        <Route path="*" element={null} />
      </Routes>
    </>,
  )
  await page.getByRole('button', { name: 'Connect Meta' }).click()
  await expect.poll(() => sent).toMatchObject([{ adAccountId: '2', pageId: '4' }])
  if (address === ROUTES.library) {
    await page.getByRole('button', { name: 'Cancel' }).click()
    await page.getByRole('link', { name: 'Library' }).click()
  }
  connected.resolve(answer({ connection: { ...LINK, adAccountName: 'Fern' } }))
  await expect.element(page.getByText('Fern is connected')).toBeVisible()
  await expect.element(page.getByLabelText('Address')).toHaveTextContent(address)
  expect(useMetaLinkStore.getState().link).toMatchObject(LINK)
})

test('an asset that was picked early is kept, the old connection decides the others', async () => {
  const link = deferred<PlivanResponse>()
  const sent: unknown[] = []
  installServer((request, body) => {
    if (request.startsWith('GET /api/meta/login/assets')) return answer(ASSETS)
    if (request.startsWith('GET /api/meta/connection')) return link.promise
    if (request.startsWith('POST')) sent.push(body)
    return refusal(503, 'UPSTREAM_UNAVAILABLE')
  })
  await renderAt(`${ROUTES.settingsMetaConnect}?attempt=a`, <MetaConnectAddress />)
  const connect = page.getByRole('button', { name: 'Connect Meta' })
  const pick = (row: string, name: RegExp) =>
    page.getByRole('radiogroup', { name: row }).getByRole('radio', { name }).click()
  await pick('Page', /Fern/)
  await expect.element(connect).toBeDisabled()
  link.resolve(answer({ connection: { ...LINK, adAccountId: '2', pageName: 'Agency' } }))
  await connect.click()
  await expect.poll(() => sent).toMatchObject([{ adAccountId: '2', pageId: '4' }])
})

test('an ad account that was picked by hand is connected without waiting', async () => {
  installServer((request) =>
    request.startsWith('GET /api/meta/login/assets') ? answer(ASSETS) : new Promise(() => {}),
  )
  await renderAt(`${ROUTES.settingsMetaConnect}?attempt=a`, <MetaConnectAddress />)
  await page.getByRole('radiogroup', { name: 'Ad account' }).getByRole('radio').nth(1).click()
  await expect.element(page.getByRole('button', { name: 'Connect Meta' })).toBeEnabled()
})
