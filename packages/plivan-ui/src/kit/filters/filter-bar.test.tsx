import { useState } from 'react'
import { expect, test } from 'vitest'
import { render } from 'vitest-browser-react'
import { page, userEvent } from 'vitest/browser'
import { Dialog, DialogContent, DialogTitle } from '../layers/dialog.tsx'
import { DropdownMenuCheckboxItem } from '../layers/menu.tsx'
import { FilterBar } from './filter-bar.tsx'
import { FilterButton } from './filter-button.tsx'
import { FilterMenu, MenuFoot } from './filter-menu.tsx'
import { FilterSearch } from './filter-search.tsx'

const button = (name: string | RegExp) => page.getByRole('button', { name })

function Filters({ width = 900 }: { width?: number }) {
  const [words, setWords] = useState('')
  const [videos, setVideos] = useState(true)
  const [open, setOpen] = useState(false)
  return (
    <div style={{ width }}>
      <FilterBar
        search={<FilterSearch value={words} onValueChange={setWords} />}
        changed={videos ? 1 : 0}
        onClear={() => setVideos(false)}
        actions={<button type="button">Select</button>}
      >
        <FilterMenu
          kind="type"
          icon="film"
          name="Type"
          value={videos ? 'Videos' : 'All'}
          rawValue={videos ? 'video' : 'all'}
          on={videos}
          open={open}
          onOpenChange={setOpen}
        >
          <DropdownMenuCheckboxItem checked={videos} onSelect={() => setVideos(!videos)}>
            Videos
          </DropdownMenuCheckboxItem>
          <MenuFoot
            clearDisabled={!videos}
            onClear={() => setVideos(false)}
            onDone={() => setOpen(false)}
          />
        </FilterMenu>
      </FilterBar>
    </div>
  )
}

test('filters show in the bar while there is room, and behind one button otherwise', async () => {
  const screen = await render(<Filters />)
  await expect.element(button('Type Videos')).toBeVisible()
  await screen.rerender(<Filters width={430} />)
  await expect.element(button('Type Videos')).not.toBeInTheDocument()
  await button('Filters 1').click()
  await button('Type Videos').click()
  await page.getByRole('menuitem', { name: 'Done' }).click()
  await screen.rerender(<Filters />)
  await expect.element(button('Filters 1')).not.toBeInTheDocument()
  await expect.element(button('Type Videos')).toBeVisible()
})

test('a long chosen value is cut and does not fold the bar', async () => {
  const bar = (value: string) => (
    <div style={{ width: 480 }}>
      <FilterBar
        search={<FilterSearch value="" onValueChange={() => {}} />}
        changed={value === 'All' ? 0 : 1}
        onClear={() => {}}
      >
        <FilterButton icon="package" name="Product" value={value} />
      </FilterBar>
    </div>
  )
  const screen = await render(bar('All'))
  const height = () => screen.container.getBoundingClientRect().height
  const before = height()
  await screen.rerender(bar('Hand-sewn leather satchel with a brass lock'))
  await expect.element(button(/^Product Hand-sewn/)).toBeVisible()
  await expect.element(button('Clear filters')).toBeVisible()
  expect(height()).toBe(before)
})

test('a search without filters has no button for them', async () => {
  await render(
    <div style={{ width: 300 }}>
      <FilterBar
        search={<FilterSearch value="" onValueChange={() => {}} />}
        actions={<button type="button">Make a new group</button>}
      />
    </div>,
  )
  await expect.element(button('Make a new group')).toBeVisible()
  await expect.element(button('Filters')).not.toBeInTheDocument()
})

test('clearing the filters moves the focus to the first of them', async () => {
  await render(<Filters />)
  await button('Clear filters').click()
  await expect.element(button('Type All')).toHaveFocus()
})

test('the arrow keys reach the button at the end of a menu', async () => {
  await render(<Filters />)
  button('Type Videos').element().focus()
  await userEvent.keyboard('{Enter}')
  await expect.element(page.getByRole('menuitemcheckbox')).toHaveFocus()
  await userEvent.keyboard('{ArrowDown}')
  await expect.element(page.getByRole('menuitem', { name: 'Clear' })).toHaveFocus()
  await userEvent.keyboard('{Enter}')
  await expect.element(page.getByRole('menu', { name: 'Type' })).toBeVisible()
  await userEvent.keyboard('{ArrowUp}')
  await expect.element(page.getByRole('menuitem', { name: 'Done' })).toHaveFocus()
  await userEvent.keyboard('{Enter}')
  await expect.element(button('Type All')).toHaveFocus()
})

test('Escape first clears the search, and only then closes the dialog around it', async () => {
  function Picker() {
    const [words, setWords] = useState('')
    return (
      <Dialog defaultOpen>
        <DialogContent aria-describedby={undefined}>
          <DialogTitle>Creatives</DialogTitle>
          <FilterSearch value={words} onValueChange={setWords} />
        </DialogContent>
      </Dialog>
    )
  }
  await render(<Picker />)
  await page.getByRole('searchbox').fill('mug')
  await userEvent.keyboard('{Escape}')
  await expect.element(page.getByRole('searchbox')).toHaveValue('')
  await userEvent.keyboard('{Escape}')
  await expect.element(page.getByRole('dialog')).not.toBeInTheDocument()
})
