import { expect, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import { page, userEvent } from 'vitest/browser'
import { cardOf, snapshotOf } from '../../../testing/records.ts'
import { answer, installServer, refusal } from '../../../testing/stand-in-bridge.ts'
import { TicketEditDialog } from './edit-dialog.tsx'

test('a failed save keeps the form open, but a conflicting change closes it', async () => {
  const sent: unknown[] = []
  let code = 'INTERNAL'
  installServer((request, body) => {
    if (!request.startsWith('PATCH')) return answer(snapshotOf('a', 2))
    sent.push(body)
    return refusal(409, code)
  })
  const onOpenChange = vi.fn<(open: boolean) => void>()
  const ticket = cardOf('a', { title: 'Mugs', labels: ['red', 'blue'], revision: 4 })
  await render(<TicketEditDialog ticket={ticket} open onOpenChange={onOpenChange} />)
  await expect.element(page.getByLabelText('Labels')).toHaveValue('red, blue')
  await page.getByLabelText('Labels').fill('red, , green,red')
  await page.getByLabelText('Title').fill(' Cups ')
  await userEvent.keyboard('{Enter}')
  await expect.element(page.getByRole('alert')).toBeVisible()
  expect(sent).toEqual([
    {
      revision: 4,
      title: 'Cups',
      priority: 'medium',
      labels: ['red', 'green'],
      base: { title: 'Mugs', priority: 'medium', labels: ['red', 'blue'] },
    },
  ])
  expect(onOpenChange).not.toHaveBeenCalled()

  code = 'REVISION_CONFLICT'
  await page.getByRole('button', { name: 'Save' }).click()
  await expect.poll(() => onOpenChange.mock.calls).toEqual([[false]])
})
