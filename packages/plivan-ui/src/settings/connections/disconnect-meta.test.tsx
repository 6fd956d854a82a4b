import type { PlivanResponse } from '@plivan/contract/bridge.ts'
import { Link, Route, Routes } from 'react-router'
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { ROUTES } from '../../core/routes.ts'
import { deferred } from '../../testing/deferred.ts'
import { answer, installServer, refusal } from '../../testing/stand-in-bridge.ts'
import { renderAt } from '../../testing/stand-in-shop.tsx'
import { DisconnectMeta } from './disconnect-meta.tsx'

test.each([
  ['stays', ROUTES.settingsMeta, ROUTES.settingsConnections],
  ['has gone to another page', ROUTES.library, ROUTES.library],
])(
  'an operator who %s while Meta is being disconnected goes from %s to %s',
  async (_, meanwhile, end) => {
    const disconnected = deferred<PlivanResponse>()
    let sent = 0
    installServer((request) => {
      if (!request.startsWith('POST')) return refusal(404, 'NOT_FOUND')
      sent += 1
      return disconnected.promise
    })
    await renderAt(
      ROUTES.settingsMeta,
      <>
        <Link to={ROUTES.library}>Library</Link>
        <Routes>
          <Route path={ROUTES.settingsMeta} element={<DisconnectMeta />} />
          <Route path="*" element={null} />
        </Routes>
      </>,
    )
    await page.getByRole('button', { name: 'Disconnect' }).click()
    await page.getByRole('alertdialog').getByRole('button', { name: 'Disconnect' }).click()
    await expect.poll(() => sent).toBe(1)
    if (meanwhile === ROUTES.library) {
      await page.getByRole('button', { name: 'Cancel' }).click()
      await page.getByRole('link', { name: 'Library' }).click()
    }
    // The page changes shortly after the click.
    await expect.element(page.getByLabelText('Address')).toHaveTextContent(meanwhile)
    disconnected.resolve(answer({}))
    await expect.element(page.getByText('Meta is disconnected')).toBeVisible()
    await expect.element(page.getByLabelText('Address')).toHaveTextContent(end)
  },
)
