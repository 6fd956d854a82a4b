import { useState } from 'react'
import { expect, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import { page, userEvent } from 'vitest/browser'
import { ContextMenu, ContextMenuLine } from './context-menu.tsx'
import { Dialog, DialogContent, DialogTitle } from './dialog.tsx'

const onSplit = vi.fn<() => void>()
const onPageKey = vi.fn<(event: KeyboardEvent) => void>()

function Editor() {
  const [at, setAt] = useState<{ x: number; y: number } | null>(null)
  const [naming, setNaming] = useState(false)
  return (
    <>
      <button
        type="button"
        onContextMenu={(event) => {
          event.preventDefault()
          setAt({ x: event.clientX, y: event.clientY })
        }}
      >
        Part 2
      </button>
      {at && (
        <ContextMenu at={at} title="Part 2" onClose={() => setAt(null)}>
          <ContextMenuLine icon="edit" onSelect={() => setNaming(true)}>
            Rename
          </ContextMenuLine>
          <ContextMenuLine icon="split" why="Too short" onSelect={onSplit}>
            Split
          </ContextMenuLine>
        </ContextMenu>
      )}
      <Dialog open={naming} onOpenChange={setNaming}>
        <DialogContent aria-describedby={undefined}>
          <DialogTitle>Name</DialogTitle>
        </DialogContent>
      </Dialog>
    </>
  )
}

const part = page.getByRole('button', { name: 'Part 2' })
const menu = page.getByRole('menu', { name: 'Part 2' })
const line = (name: string) => page.getByRole('menuitem', { name })

test('a menu item that cannot act says why and does nothing', async () => {
  document.addEventListener('keydown', onPageKey)
  await render(<Editor />)
  await part.click({ button: 'right' })
  await expect.element(menu).toHaveFocus()
  await userEvent.keyboard('{ArrowUp}')
  await expect.element(line('Split Too short')).toHaveFocus()
  await userEvent.keyboard('{Enter}')
  await expect.element(menu).toBeVisible()
  expect(onSplit).not.toHaveBeenCalled()
  // The key does not reach the editor's own shortcuts.
  expect(onPageKey).not.toHaveBeenCalled()
  document.removeEventListener('keydown', onPageKey)

  await userEvent.tab()
  await expect.element(menu).not.toBeInTheDocument()
  await expect.element(part).toHaveFocus()
})

test('the focus returns after a dialog that was opened from the menu', async () => {
  await render(<Editor />)
  await part.click({ button: 'right' })
  await line('Rename').click()
  await expect.element(page.getByRole('dialog', { name: 'Name' })).toBeVisible()
  await userEvent.keyboard('{Escape}')
  await expect.element(part).toHaveFocus()
})
