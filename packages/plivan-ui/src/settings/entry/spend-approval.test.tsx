import { expect, test } from 'vitest'
import { render } from 'vitest-browser-react'
import { page } from 'vitest/browser'
import { deferred } from '../../testing/deferred.ts'
import { answer, installServer, refusal } from '../../testing/stand-in-bridge.ts'
import { saveSpendApproval, useSpendSetting } from './spend-approval.ts'

const Setting = () => <output>{String(useSpendSetting().ask)}</output>

test('whoever comes back to the window sees what another computer has changed', async () => {
  let ask = true
  installServer(() => answer({ ask }))
  await render(<Setting />)
  const shown = page.getByRole('status')
  await expect.element(shown).toHaveTextContent('true')
  ask = false
  dispatchEvent(new Event('focus'))
  await expect.element(shown).toHaveTextContent('false')
})

test('after refused presses the setting is the one that was saved, even while nothing answers', async () => {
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
