import type { Rule } from '@plivan/contract/records/account.ts'
import { expect, test } from 'vitest'
import { render } from 'vitest-browser-react'
import { page } from 'vitest/browser'
import { answer, installServer } from '../../testing/stand-in-bridge.ts'
import { RuleEditor } from './rule-editor.tsx'

test('a rule that a colleague has changed meanwhile is shown before it is replaced', async () => {
  const opened = { product: null, text: 'No captions' }
  let stored: Rule = { product: null, text: 'Show the price', updatedBy: 'Mara' }
  installServer((request, body) => {
    if (request.startsWith('GET')) return answer({ rules: [stored] })
    stored = { ...stored, ...(body as Rule) }
    return answer(stored)
  })
  await render(<RuleEditor product={null} rule={opened} onSaved={() => {}} />)
  await page.getByRole('textbox').fill('No captions, no music')
  const save = page.getByRole('button', { name: 'Save' })
  await save.click()
  await expect
    .element(page.getByRole('alert'))
    .toHaveTextContent(/Mara has changed.*Show the price/)
  expect(stored.text).toBe('Show the price')

  await save.click()
  await expect.element(page.getByRole('alert')).not.toBeInTheDocument()
  expect(stored.text).toBe('No captions, no music')
})
