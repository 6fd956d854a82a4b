import { expect, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import { page } from 'vitest/browser'
import { HOUR } from '../../lib/times.ts'
import { deferred } from '../../testing/deferred.ts'
import { answer, installServer, refusal } from '../../testing/stand-in-bridge.ts'
import { saveSpendApproval, useSpendSetting } from './spend-approval.ts'

const Setting = () => <output>{String(useSpendSetting().ask)}</output>

test.each([
  ['from another window', () => dispatchEvent(new Event('focus'))],
  [
    'to a computer whose window has kept the focus',
    () => {
      vi.spyOn(document, 'hasFocus').mockReturnValue(true)
      vi.spyOn(Date, 'now').mockReturnValue(Date.now() + HOUR)
      dispatchEvent(new Event('pointermove'))
    },
  ],
])('coming back %s shows what another computer has changed', async (_where, comeBack) => {
  let ask = true
  installServer(() => answer({ ask }))
  await render(<Setting />)
  const shown = page.getByRole('status')
  await expect.element(shown).toHaveTextContent('true')
  ask = false
  comeBack()
  await expect.element(shown).toHaveTextContent('false')
})

test('after refused changes the saved setting returns, even if the server is down', async () => {
  const writes = [deferred<ReturnType<typeof answer>>(), deferred<ReturnType<typeof answer>>()]
  let sent = 0
  installServer((request) => {
    if (request.startsWith('GET')) {
      return sent === 0 ? answer({ ask: true }) : refusal(503, 'UPSTREAM_UNAVAILABLE')
    }
    sent += 1
    return writes[sent - 1]?.promise ?? refusal(500, 'INTERNAL')
  })
  await render(<Setting />)
  const shown = page.getByRole('status')
  await expect.element(shown).toHaveTextContent('true')

  const presses = Promise.allSettled([saveSpendApproval(false), saveSpendApproval(false)])
  await expect.element(shown).toHaveTextContent('false')
  for (const write of writes) write.resolve(refusal(503, 'UPSTREAM_UNAVAILABLE'))
  expect((await presses).map(({ status }) => status)).toEqual(['rejected', 'rejected'])
  await expect.element(shown).toHaveTextContent('true')
})
