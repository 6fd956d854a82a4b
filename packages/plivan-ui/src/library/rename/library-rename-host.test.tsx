import { expect, test } from 'vitest'
import { render } from 'vitest-browser-react'
import { page, userEvent } from 'vitest/browser'
import { LibraryRenameHost } from './library-rename-host.tsx'
import { useRename } from './rename-item.ts'

test('typing replaces the old name, and continues a half-typed new one', async () => {
  await render(<LibraryRenameHost />)
  useRename.getState().open({ id: 'a', name: 'Lamp' })
  const field = page.getByRole('textbox')
  await expect.element(field).toHaveFocus()
  await userEvent.keyboard('Summer')
  // Simulates the event that the browser sends when the operator returns to the window.
  field.element().dispatchEvent(new FocusEvent('focusin', { bubbles: true }))
  await userEvent.keyboard(' mugs')
  await expect.element(field).toHaveValue('Summer mugs')
})
