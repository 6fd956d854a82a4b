import { useState } from 'react'
import { expect, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import { page, userEvent } from 'vitest/browser'
import { FilterSearch } from '../filters/filter-search.tsx'
import { Dialog, DialogContent, DialogTitle, DialogTrigger } from '../layers/dialog.tsx'
import { SelectionBar } from './selection-bar.tsx'

test('Escape clears the picks once nothing else needs it', async () => {
  const onClear = vi.fn<() => void>()
  function Library() {
    const [words, setWords] = useState('mug')
    return (
      <>
        <FilterSearch value={words} onValueChange={setWords} />
        <Dialog>
          <DialogTrigger>Upload</DialogTrigger>
          <DialogContent aria-describedby={undefined}>
            <DialogTitle>Upload to a campaign</DialogTitle>
          </DialogContent>
        </Dialog>
        <SelectionBar label="Picked files" count="2 picked" onClear={onClear} />
      </>
    )
  }
  await render(<Library />)
  const dialog = page.getByRole('dialog')
  await page.getByRole('button', { name: 'Upload' }).click()
  await userEvent.keyboard('{Escape}')
  await expect.element(dialog).not.toBeInTheDocument()

  const search = page.getByRole('searchbox')
  await search.click()
  await userEvent.keyboard('{Escape}')
  await expect.element(search).toHaveValue('')
  expect(onClear).not.toHaveBeenCalled()

  await userEvent.keyboard('{Escape}')
  expect(onClear).toHaveBeenCalledOnce()
})

test('the bar floats above the lower edge of the page, in its middle', async () => {
  await render(
    <main style={{ position: 'absolute', left: 200, width: 600, top: 0, height: 500 }}>
      <SelectionBar label="Picked files" count="2 picked" className="animate-none" />
    </main>,
  )
  const { left, right, bottom } = page.getByRole('toolbar').element().getBoundingClientRect()
  expect([(left + right) / 2, bottom]).toEqual([500, 476])
})
