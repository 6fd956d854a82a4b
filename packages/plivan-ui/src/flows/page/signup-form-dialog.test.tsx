import { expect, test } from 'vitest'
import { render } from 'vitest-browser-react'
import { page } from 'vitest/browser'
import { answer, installServer, refusal } from '../../testing/stand-in-bridge.ts'
import { SignupFormDialog } from './signup-form-dialog.tsx'

test('typed text is kept when the operator looks at another window', async () => {
  let reads = 0
  let isOut = false
  installServer((request) => {
    if (!request.startsWith('GET /api/state')) return refusal(404, 'NOT_FOUND')
    reads += 1
    return isOut ? refusal(500, 'INTERNAL') : answer({ entries: [] })
  })
  await render(<SignupFormDialog open onClose={() => {}} />)
  const headline = page.getByLabelText('Headline')
  await expect.element(page.getByRole('button', { name: 'Save' })).toBeEnabled()
  await headline.fill('Letters from the kiln')

  isOut = true
  const before = reads
  dispatchEvent(new Event('focus'))
  await expect.poll(() => reads).toBeGreaterThan(before)
  await new Promise((done) => setTimeout(done, 300))
  await expect.element(headline).toHaveValue('Letters from the kiln')
})
