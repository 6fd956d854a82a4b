import { expect, test } from 'vitest'
import { render } from 'vitest-browser-react'
import { page } from 'vitest/browser'
import { GENERATING_PANEL_ID } from '../../work/jobs/generating-ids.ts'
import { chatAt } from './key-rules.ts'

test('after a press in the generating panel, keys do not go to the open chat', async () => {
  await render(
    <section id={GENERATING_PANEL_ID}>
      <button type="button" onClick={({ currentTarget }) => currentTarget.remove()}>
        Warm
      </button>
    </section>,
  )
  expect(chatAt(document.body)).toBe(document.body)
  await page.getByRole('button', { name: 'Warm' }).click()
  expect(chatAt(document.body)).toBeNull()
})
