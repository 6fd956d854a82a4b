import { MemoryRouter, useLocation } from 'react-router'
import { expect, test } from 'vitest'
import { render } from 'vitest-browser-react'
import { page } from 'vitest/browser'
import { deferred } from '../../testing/deferred.ts'
import { libraryItemOf } from '../../testing/library-items.ts'
import { answer, installServer } from '../../testing/stand-in-bridge.ts'
import { EditorBanner } from './editor-banner.tsx'

const text = { from: 'film', layers: [], error: null, renderedAt: null, status: 'ready' as const }
const Address = () => <output>{useLocation().pathname}</output>

test.each([
  ['opens if the operator is still waiting', false, '/library/text/film'],
  ['does not open if the operator is typing by then', true, '/'],
])('the editor %s', async (_, writes, address) => {
  const read = deferred<ReturnType<typeof answer>>()
  installServer(() => read.promise)
  await render(
    <>
      <EditorBanner item={libraryItemOf('with-text', { textVersion: text })} madeFrom="Film" />
      <input />
      <Address />
    </>,
    { wrapper: MemoryRouter },
  )
  await page.getByRole('button').click()
  if (writes) await page.getByRole('textbox').fill('lamp')
  read.resolve(answer(libraryItemOf('film')))
  await new Promise((resolve) => setTimeout(resolve, 100))
  await expect.poll(() => page.getByRole('status').element().textContent).toBe(address)
})
