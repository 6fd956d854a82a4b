import type { Rule } from '@plivan/contract/records/account.ts'
import { expect, test } from 'vitest'
import { render } from 'vitest-browser-react'
import { page, userEvent } from 'vitest/browser'
import { queryClient } from '../../core/reads/query-client.ts'
import { Toaster } from '../../kit/layers/toaster.tsx'
import { deferred } from '../../testing/deferred.ts'
import { answer, installServer, refusal } from '../../testing/stand-in-bridge.ts'
import { RuleEditor } from './rule-editor.tsx'
import { RulesPage } from './rules-page.tsx'
import { rememberRule, standingRules } from './rules.ts'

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

test('typed words stay when a colleague saves the rule in the meantime', async () => {
  let rule: Rule = { product: null, text: 'No captions' }
  installServer((request, body) => {
    if (request.startsWith('PUT')) rule = body as Rule
    return answer(request.startsWith('GET') ? { rules: [rule], entries: [] } : rule)
  })
  const { rerender } = await render(<RulesPage />)
  const field = page.getByLabelText('Rules for every product')
  await field.fill('No captions, no music')
  await rerender(<Toaster />)
  await expect.element(field).not.toBeInTheDocument()
  rule = { product: null, text: 'Show the price', updatedBy: 'Mara' }
  await rerender(<RulesPage />)
  await expect.element(page.getByRole('alert')).toHaveTextContent(/Mara.*Show the price/)
  await expect.element(field).toHaveValue('No captions, no music')

  await page.getByRole('button', { name: 'Save' }).click()
  await expect.element(page.getByRole('alert')).not.toBeInTheDocument()
  await field.fill('No music')
  await expect.element(page.getByRole('alert')).not.toBeInTheDocument()
  expect(rule.text).toBe('No captions, no music')
})

test('a first rule survives a visit to another page, and its refusal is reported', async () => {
  const late = deferred<void>()
  installServer(async (request) => {
    if (request.startsWith('GET')) return answer({ rules: [], entries: [] })
    await late.promise
    return refusal(400, 'VALIDATION', 'Too loud')
  })
  const { rerender } = await render(<RulesPage />)
  await page.getByLabelText('Product', { exact: true }).fill('Glass')
  await page.getByRole('button', { name: 'Add or open' }).click()
  const rule = page.getByLabelText('Rules for Glass')
  await rule.fill('No hands')
  await rerender(<Toaster />)
  await expect.element(rule).not.toBeInTheDocument()
  await rerender(<RulesPage />)
  await expect.element(rule).toHaveValue('No hands')

  await rule.click()
  await userEvent.keyboard('{Control>}{Enter}{/Control}')
  await expect.element(rule).toBeDisabled()
  await rerender(<Toaster />)
  late.resolve()
  await expect.element(page.getByText('The rules were not saved. Too loud')).toBeVisible()
})

test('text typed after visiting another page does not conflict with an earlier save', async () => {
  const late = deferred<void>()
  const rules = [{ product: null, text: 'No captions' }]
  installServer(async (request, body) => {
    if (request.startsWith('GET')) return answer({ rules, entries: [] })
    await late.promise
    return answer(body)
  })
  const { rerender } = await render(<RulesPage />)
  const field = page.getByLabelText('Rules for every product')
  await field.fill('No music')
  await page.getByRole('button', { name: 'Save' }).click()
  await rerender(<Toaster />)
  await rerender(
    <>
      <RulesPage />
      <Toaster />
    </>,
  )
  await field.fill('No music, no hands')
  late.resolve()
  await expect.element(page.getByText('Rules saved')).toBeVisible()
  await expect.element(page.getByRole('alert')).not.toBeInTheDocument()
  await expect.element(field).toHaveValue('No music, no hands')
})

test('a rule saved after the page was left is not taken for the whole list', () => {
  rememberRule({ product: 'Mug', text: 'No captions' })
  expect(queryClient.getQueryData(standingRules.queryKey)).toBeUndefined()
})
