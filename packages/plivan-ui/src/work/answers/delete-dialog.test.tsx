import { useState } from 'react'
import { expect, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import { page } from 'vitest/browser'
import { DeleteDialog } from './delete-dialog.tsx'

const copy = {
  title: (name: string) => `Delete ${name}?`,
  body: 'It is gone then.',
  cancel: 'Keep',
  confirm: 'Delete',
  deleting: 'Deleting',
  done: (name: string) => `${name} is deleted`,
  failed: (reason: string) => reason,
}

test('a deletion is reported even if the page disappears with the deleted item', async () => {
  const onDeleted = vi.fn<() => void>()
  function Page() {
    const [thing, setThing] = useState<{ id: string; name: string } | null>({
      id: 'a',
      name: 'Mug',
    })
    const remove = async () => setThing(null)
    const dialog = { copy, remove, onDeleted, source: 'test', onClose: () => {} }
    return thing && <DeleteDialog thing={thing} {...dialog} />
  }
  await render(<Page />)
  await page.getByRole('button', { name: 'Delete' }).click()
  await expect.poll(() => onDeleted).toHaveBeenCalledOnce()
})
