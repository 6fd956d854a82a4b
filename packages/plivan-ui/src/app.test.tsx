import type { PlivanSessionState } from '@plivan/contract/bridge.ts'
import { expect, test } from 'vitest'
import { render } from 'vitest-browser-react'
import { DesktopApp } from './app.tsx'
import { NO_ANALYTICS } from './core/analytics-config.ts'
import { usePlivan } from './core/store/plivan-store.ts'
import { sessionOf } from './testing/records.ts'
import { answer, refusal, standInBridge } from './testing/stand-in-bridge.ts'

test('the page ends its session only when the main process has lost it', async () => {
  let tell: (state: PlivanSessionState) => void = () => {}
  const { bridge } = standInBridge((request) =>
    request === 'GET /api/session'
      ? answer(sessionOf('ada', { platform: 'enterprise' }))
      : refusal(404, 'NOT_FOUND'),
  )
  const plivan = {
    ...bridge,
    session: {
      ...bridge.session,
      onChange(listener: typeof tell) {
        tell = listener
        return () => {}
      },
    },
  }
  const screen = await render(<DesktopApp plivan={plivan} analytics={NO_ANALYTICS} />)
  // Slow, because the whole application loads file by file.
  const account = screen.getByRole('button', { name: 'Account: ada' })
  await expect.element(account, { timeout: 50_000 }).toBeVisible()

  const lost = { persistent: true, error: 'The server rejected the session token' }
  tell({ ...lost, status: 'error', signedIn: true })
  tell({ ...lost, status: 'signed-out', signedIn: false })
  expect(usePlivan.getState().sessionStatus).toBe('signed-in')

  tell({ ...lost, status: 'error', signedIn: false })
  expect(usePlivan.getState()).toMatchObject({ sessionStatus: 'signed-out', sessionEnded: true })
})
