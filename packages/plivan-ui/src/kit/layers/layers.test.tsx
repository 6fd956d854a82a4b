import '../../styles.css'
import { type ReactNode, useRef, useState } from 'react'
import { beforeEach, expect, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import { page, userEvent } from 'vitest/browser'
import { Button } from '../buttons/button.tsx'
import { ContactUsProvider } from '../buttons/contact-us.tsx'
import { ErrorState } from '../layout/error-state.tsx'
import {
  AlertDialog,
  AlertDialogAction,
  AlertDialogCancel,
  AlertDialogContent,
  AlertDialogTitle,
} from './alert-dialog.tsx'
import { Dialog, DialogContent, DialogFooter, DialogTitle, DialogTrigger } from './dialog.tsx'
import { Drawer, DrawerContent, DrawerHeader, DrawerTitle } from './drawer.tsx'
import {
  DropdownMenu,
  DropdownMenuContent,
  DropdownMenuItem,
  DropdownMenuTrigger,
} from './menu.tsx'
import { useWhenFree } from './open-layers.ts'
import { Popover, PopoverContent, PopoverTrigger } from './popover.tsx'
import { Sheet, SheetActions, SheetBody, SheetContent, SheetTitle } from './sheet.tsx'
import { toast, toastWithUndo } from './toast.tsx'
import { Toaster } from './toaster.tsx'
import { useWindowOpen } from './window-open.tsx'

beforeEach(() => {
  toast.dismiss()
})

const dialog = (name: string) => page.getByRole('dialog', { name, exact: true })
const button = (name: string) => page.getByRole('button', { name, exact: true })

/** Presses Escape again as soon as the first press has closed the menu. */
async function pressEscapeTwice() {
  await userEvent.keyboard('{Escape}')
  await expect.poll(() => document.querySelector('[role=menu][data-state=open]')).toBeNull()
  await userEvent.keyboard('{Escape}')
}

test('Escape closes the top layer only, and the focus goes back step by step', async () => {
  await render(
    <Dialog>
      <DialogTrigger>Edit</DialogTrigger>
      <DialogContent aria-describedby={undefined}>
        <DialogTitle>Campaign</DialogTitle>
        <DropdownMenu>
          <DropdownMenuTrigger>More</DropdownMenuTrigger>
          <DropdownMenuContent>
            <DropdownMenuItem>Rename</DropdownMenuItem>
          </DropdownMenuContent>
        </DropdownMenu>
        <Dialog>
          <DialogTrigger>Budget</DialogTrigger>
          <DialogContent aria-describedby={undefined}>
            <DialogTitle>Daily budget</DialogTitle>
          </DialogContent>
        </Dialog>
      </DialogContent>
    </Dialog>,
  )
  await button('Edit').click()
  await button('More').click()
  await expect.element(page.getByRole('menuitem', { name: 'Rename' })).toBeVisible()
  await userEvent.keyboard('{Escape}')
  await expect.element(button('More')).toHaveFocus()

  await button('Budget').click()
  await expect.element(dialog('Daily budget')).toBeVisible()
  await userEvent.keyboard('{Escape}')
  await expect.element(dialog('Daily budget')).not.toBeInTheDocument()
  await expect.element(button('Budget')).toHaveFocus()

  await userEvent.keyboard('{Escape}')
  await expect.element(dialog('Campaign')).not.toBeInTheDocument()
  await expect.element(button('Edit')).toHaveFocus()

  await button('Edit').click()
  await button('More').click()
  await expect.element(page.getByRole('menuitem', { name: 'Rename' })).toBeVisible()
  // The second press is meant for the dialog, however soon it follows.
  await pressEscapeTwice()
  await expect.element(dialog('Campaign')).not.toBeInTheDocument()
})

test('after Escape has closed a menu in a confirmation, the next Escape closes the confirmation', async () => {
  await render(
    <AlertDialog defaultOpen>
      <AlertDialogContent aria-describedby={undefined}>
        <AlertDialogTitle>Sure?</AlertDialogTitle>
        <DropdownMenu>
          <DropdownMenuTrigger>More</DropdownMenuTrigger>
          <DropdownMenuContent>
            <DropdownMenuItem>Rename</DropdownMenuItem>
          </DropdownMenuContent>
        </DropdownMenu>
      </AlertDialogContent>
    </AlertDialog>,
  )
  await button('More').click()
  await expect.element(page.getByRole('menuitem', { name: 'Rename' })).toBeVisible()
  await pressEscapeTwice()
  await expect.element(page.getByRole('alertdialog')).not.toBeInTheDocument()
})

const LAYERS: [string, (onOpenChange: (open: boolean) => void) => ReactNode][] = [
  [
    'dialog',
    (onOpenChange) => (
      <Dialog open onOpenChange={onOpenChange}>
        <DialogContent aria-describedby={undefined} size="sm">
          <DialogTitle>Layer</DialogTitle>
        </DialogContent>
      </Dialog>
    ),
  ],
  [
    'sheet',
    (onOpenChange) => (
      <Sheet open onOpenChange={onOpenChange}>
        <SheetContent aria-describedby={undefined} className="max-w-80">
          <SheetTitle>Layer</SheetTitle>
        </SheetContent>
      </Sheet>
    ),
  ],
  [
    'drawer',
    (onOpenChange) => (
      <Drawer open onOpenChange={onOpenChange}>
        <DrawerContent aria-describedby={undefined}>
          <DrawerTitle>Layer</DrawerTitle>
        </DrawerContent>
      </Drawer>
    ),
  ],
]

test.each(LAYERS)(
  'a press on a toast does not close a %s, and a press elsewhere outside does',
  async (_, layer) => {
    const onOpenChange = vi.fn<(open: boolean) => void>()
    const undo = vi.fn<() => void>()
    await render(
      <>
        {layer(onOpenChange)}
        <Toaster />
      </>,
    )
    await expect.element(dialog('Layer')).toBeVisible()
    toastWithUndo('Chat archived', undo, { duration: Infinity })
    await userEvent.click(page.getByText('Undo', { exact: true }))
    expect(undo).toHaveBeenCalledOnce()
    expect(onOpenChange).not.toHaveBeenCalled()

    // Right after opening, a press would count as part of the double click that opened the dialog.
    await expect.poll(() => document.querySelector('[data-fresh]')).toBeNull()
    await userEvent.click(document.documentElement, { position: { x: 20, y: 300 }, force: true })
    await expect.poll(() => onOpenChange.mock.calls).toEqual([[false]])
  },
)

test('a press outside does not close a confirmation, and its action does', async () => {
  const remove = vi.fn<() => void>()
  const onOpenChange = vi.fn<(open: boolean) => void>()
  await render(
    <AlertDialog open onOpenChange={onOpenChange}>
      <AlertDialogContent aria-describedby={undefined}>
        <AlertDialogTitle>Delete it?</AlertDialogTitle>
        <AlertDialogCancel>Keep it</AlertDialogCancel>
        <AlertDialogAction variant="danger-solid" onClick={remove}>
          Delete
        </AlertDialogAction>
      </AlertDialogContent>
    </AlertDialog>,
  )
  await expect.element(button('Keep it')).toHaveFocus()
  await userEvent.click(document.documentElement, { position: { x: 20, y: 300 }, force: true })
  expect(onOpenChange).not.toHaveBeenCalled()
  await button('Delete').click()
  expect(remove).toHaveBeenCalledOnce()
  expect(onOpenChange.mock.calls).toEqual([[false]])
})

test('a panel that opens by itself waits while its place is in use', async () => {
  const [open, calledOff] = [vi.fn<() => void>(), vi.fn<() => void>()]
  function Panel() {
    const place = useRef<HTMLDivElement>(null)
    const whenFree = useWhenFree(place)
    return (
      <>
        <button type="button" onClick={() => whenFree(open)}>
          News
        </button>
        <button type="button" onClick={() => whenFree(calledOff)()}>
          Called off
        </button>
        <div ref={place} className="fixed top-40 left-0 z-10 h-40 w-60">
          <input aria-label="Message" />
        </div>
      </>
    )
  }
  await render(
    <>
      <Panel />
      <Sheet open modal={false}>
        <SheetContent placement="inline" container={document.body} aria-describedby={undefined}>
          <SheetTitle>Part of the page</SheetTitle>
        </SheetContent>
      </Sheet>
      <Dialog defaultOpen>
        <DialogContent aria-describedby={undefined}>
          <DialogTitle>Campaign</DialogTitle>
        </DialogContent>
      </Dialog>
    </>,
  )
  const news = (name: string) =>
    page.getByRole('button', { name, includeHidden: true }).element() as HTMLElement
  await expect.element(dialog('Campaign')).toBeVisible()
  news('News').click()
  news('Called off').click()
  expect(open).not.toHaveBeenCalled()
  await userEvent.keyboard('{Escape}')
  await expect.poll(() => open.mock.calls.length).toBe(1)

  // The click leaves the pointer and the focus in the field.
  const field = page.getByLabelText('Message')
  await field.click()
  news('News').click()
  await userEvent.hover(page.getByText('Part of the page'))
  expect(open).toHaveBeenCalledOnce()
  await userEvent.hover(field)
  field.element().blur()
  expect(open).toHaveBeenCalledOnce()
  await userEvent.hover(page.getByText('Part of the page'))
  await expect.poll(() => open.mock.calls.length).toBe(2)
  expect(calledOff).not.toHaveBeenCalled()
})

test('the page can be used while an inline sheet is open', async () => {
  const outside = vi.fn<() => void>()
  const onOpenChange = vi.fn<(open: boolean) => void>()
  function Chat() {
    const [place, setPlace] = useState<HTMLElement | null>(null)
    return (
      <ContactUsProvider contact={({ code }) => <a href="#support">Ask about {code}</a>}>
        <button type="button">Elsewhere</button>
        <div ref={setPlace} className="relative h-60" />
        <Sheet open modal={false} onOpenChange={onOpenChange}>
          <SheetContent
            placement="inline"
            container={place}
            onInteractOutside={outside}
            aria-describedby={undefined}
          >
            <SheetTitle>Task</SheetTitle>
            <SheetActions closeLabel="Close task" />
            <ErrorState code="TIMED_OUT" />
          </SheetContent>
        </Sheet>
      </ContactUsProvider>
    )
  }
  await render(<Chat />)
  await button('Elsewhere').click()
  await expect.element(dialog('Task')).toBeVisible()
  expect(onOpenChange).not.toHaveBeenCalled()
  expect(outside).not.toHaveBeenCalled()
  await expect.element(page.getByRole('link', { name: 'Ask about TIMED_OUT' })).toBeVisible()
  await expect.element(button('Close task')).toHaveAttribute('title', 'Close task (Esc)')
})

test('scrolling to a place within a sheet keeps the head of the sheet visible', async () => {
  await render(
    <Sheet open>
      <SheetContent aria-describedby={undefined}>
        <SheetTitle>Task</SheetTitle>
        <SheetBody>
          <p className="pt-[3000px]">
            <span className="absolute">Version 2</span>
          </p>
        </SheetBody>
      </SheetContent>
    </Sheet>,
  )
  page.getByText('Version 2').element().scrollIntoView({ block: 'start' })
  await expect.element(page.getByText('Version 2')).toBeInViewport()
  await expect.element(page.getByText('Task')).toBeInViewport()
})

test('a drawer contains no support button and counts as an open window', async () => {
  const WindowState = () => <output>{useWindowOpen() ? 'covered' : 'free'}</output>
  await render(
    <ContactUsProvider contact={() => <a href="#support">Contact us</a>}>
      <WindowState />
      <ErrorState message="The page could not load" />
      <Drawer>
        <DialogTrigger>Open</DialogTrigger>
        <DrawerContent aria-describedby={undefined}>
          <DrawerHeader>
            <DrawerTitle>Credits</DrawerTitle>
          </DrawerHeader>
          <ErrorState message="No credits" onRetry={() => {}} />
        </DrawerContent>
      </Drawer>
    </ContactUsProvider>,
  )
  const state = () => document.querySelector('output')?.textContent
  expect(state()).toBe('free')
  await expect.element(page.getByRole('link', { name: 'Contact us' })).toBeVisible()
  await button('Open').click()
  await expect.element(button('Retry')).toBeVisible()
  expect(dialog('Credits').element().querySelector('a')).toBeNull()
  await expect.poll(state).toBe('covered')
  await button('Close').click()
  await expect.poll(state).toBe('free')
})

test('the first button of a dialog is at the left unless it is the main one', async () => {
  const footer = (first: ReactNode) => (
    <Dialog open>
      <DialogContent aria-describedby={undefined}>
        <DialogTitle>Name</DialogTitle>
        <DialogFooter>
          {first}
          <Button variant="primary">Save</Button>
        </DialogFooter>
      </DialogContent>
    </Dialog>
  )
  const box = (name: string) => {
    const element = button(name).element()
    if (!(element instanceof HTMLElement)) throw new Error(`${name} is not drawn`)
    return { left: element.offsetLeft, right: element.offsetLeft + element.offsetWidth }
  }
  const gap = (left: string, right: string) => box(right).left - box(left).right
  const screen = await render(footer(<Button variant="ghost">Cancel</Button>))
  expect(gap('Cancel', 'Save')).toBeGreaterThan(300)
  await screen.rerender(footer(<Button variant="gen">Make</Button>))
  expect(gap('Make', 'Save')).toBeLessThan(10)
})

const LONG = 'A name that says everything there is to say about a campaign. '.repeat(4)

test.each([
  [
    'menu',
    <DropdownMenu key="menu" open>
      <DropdownMenuTrigger>Move</DropdownMenuTrigger>
      <DropdownMenuContent data-testid="layer">
        {Array.from({ length: 60 }, (_, index) => (
          <DropdownMenuItem key={index}>{LONG}</DropdownMenuItem>
        ))}
      </DropdownMenuContent>
    </DropdownMenu>,
  ],
  [
    'popover',
    <Popover key="popover" open>
      <PopoverTrigger>Read</PopoverTrigger>
      <PopoverContent data-testid="layer">{LONG.repeat(60)}</PopoverContent>
    </Popover>,
  ],
])('a %s stays within the window and scrolls', async (_, layer) => {
  await render(layer)
  const shown = page.getByTestId('layer')
  const edges = () => shown.element().getBoundingClientRect()
  await expect.poll(() => edges().bottom).toBeLessThan(innerHeight)
  expect(edges().right).toBeLessThan(innerWidth)
  const { scrollHeight, clientHeight } = shown.element()
  expect(scrollHeight).toBeGreaterThan(clientHeight)
})

test.each([
  [
    'menu',
    <DropdownMenu key="menu">
      <DropdownMenuTrigger>Move</DropdownMenuTrigger>
      <DropdownMenuContent data-testid="layer">
        <DropdownMenuItem>To the archive</DropdownMenuItem>
      </DropdownMenuContent>
    </DropdownMenu>,
  ],
  [
    'popover',
    <Popover key="popover">
      <PopoverTrigger>Move</PopoverTrigger>
      <PopoverContent data-testid="layer">To the archive</PopoverContent>
    </Popover>,
  ],
])('a press beside a %s closes it and does nothing else', async (_, layer) => {
  const press = vi.fn<() => void>()
  await render(
    <>
      {layer}
      <button
        type="button"
        className="fixed right-0 bottom-0"
        onPointerDown={press}
        onClick={press}
      >
        Delete
      </button>
    </>,
  )
  await button('Move').click()
  await expect.element(page.getByTestId('layer')).toBeVisible()
  await button('Delete').click({ force: true })
  await expect.element(page.getByTestId('layer')).not.toBeInTheDocument()
  await expect.element(button('Move')).toHaveFocus()
  expect(press).not.toHaveBeenCalled()
})

test('a dialog without a trigger of its own returns the focus to where it was', async () => {
  function OpenedElsewhere() {
    const [open, setOpen] = useState(false)
    return (
      <>
        <Button onClick={() => setOpen(true)}>Rename</Button>
        <Dialog open={open} onOpenChange={setOpen}>
          <DialogContent aria-describedby={undefined}>
            <DialogTitle>New name</DialogTitle>
          </DialogContent>
        </Dialog>
      </>
    )
  }
  await render(<OpenedElsewhere />)
  await button('Rename').click()
  await expect.element(dialog('New name')).toBeVisible()
  await userEvent.keyboard('{Escape}')
  await expect.element(button('Rename')).toHaveFocus()
})

test('closing a dialog does not scroll the page, even if its button is half out of sight', async () => {
  await render(
    <main style={{ height: 300, overflowY: 'auto' }}>
      <div style={{ height: 600 }} />
      <Dialog>
        <DialogTrigger>Preview</DialogTrigger>
        <DialogContent aria-describedby={undefined}>
          <DialogTitle>Mug</DialogTitle>
        </DialogContent>
      </Dialog>
      <div style={{ height: 600 }} />
    </main>,
  )
  const main = page.getByRole('main').element()
  await button('Preview').click()
  await expect.element(dialog('Mug')).toBeVisible()
  // Scrolls until only half of the button is visible.
  main.scrollTop = 610
  await userEvent.keyboard('{Escape}')
  await expect.element(button('Preview')).toHaveFocus()
  expect(main.scrollTop).toBe(610)
})

test('a closing dialog does not take the focus from a field to which it was moved', async () => {
  function LeadsOn() {
    const [open, setOpen] = useState(false)
    const field = useRef<HTMLInputElement>(null)
    function write() {
      setOpen(false)
      setTimeout(() => field.current?.focus())
    }
    return (
      <>
        <input ref={field} aria-label="Message" />
        <Button onClick={() => setOpen(true)}>Plans</Button>
        <Dialog open={open} onOpenChange={setOpen}>
          <DialogContent aria-describedby={undefined}>
            <DialogTitle>Paid</DialogTitle>
            <Button onClick={write}>Make my first ad</Button>
          </DialogContent>
        </Dialog>
      </>
    )
  }
  await render(<LeadsOn />)
  await button('Plans').click()
  await button('Make my first ad').click()
  await expect.element(dialog('Paid')).not.toBeInTheDocument()
  await new Promise((resolve) => setTimeout(resolve, 50))
  await expect.element(page.getByLabelText('Message')).toHaveFocus()
})

test('a dialog opened from a menu returns the focus to the menu’s button', async () => {
  function Actions() {
    const [open, setOpen] = useState(false)
    return (
      <>
        <DropdownMenu>
          <DropdownMenuTrigger>More</DropdownMenuTrigger>
          <DropdownMenuContent>
            <DropdownMenuItem onSelect={() => setOpen(true)}>Rename</DropdownMenuItem>
          </DropdownMenuContent>
        </DropdownMenu>
        <Dialog open={open} onOpenChange={setOpen}>
          <DialogContent aria-describedby={undefined}>
            <DialogTitle>New name</DialogTitle>
            <input aria-label="Name" />
          </DialogContent>
        </Dialog>
      </>
    )
  }
  await render(<Actions />)
  button('More').element().focus()
  await userEvent.keyboard('{Enter}')
  await expect.element(page.getByRole('menuitem', { name: 'Rename' })).toHaveFocus()
  await userEvent.keyboard('{Enter}')
  await expect.element(page.getByRole('textbox', { name: 'Name' })).toHaveFocus()
  await userEvent.keyboard('{Escape}')
  await expect.element(dialog('New name')).not.toBeInTheDocument()
  await expect.element(button('More')).toHaveFocus()
})

test('a dialog that replaces a popover returns the focus to the popover’s button', async () => {
  function Credits() {
    const [layer, setLayer] = useState<'panel' | 'buy' | null>(null)
    const close = () => setLayer(null)
    return (
      <>
        <Popover open={layer === 'panel'} onOpenChange={(next) => setLayer(next ? 'panel' : null)}>
          <PopoverTrigger>1,240</PopoverTrigger>
          <PopoverContent>
            <Button onClick={() => setLayer('buy')}>Buy credits</Button>
          </PopoverContent>
        </Popover>
        <Dialog open={layer === 'buy'} onOpenChange={close}>
          <DialogContent aria-describedby={undefined}>
            <DialogTitle>How many?</DialogTitle>
          </DialogContent>
        </Dialog>
      </>
    )
  }
  await render(<Credits />)
  button('1,240').element().focus()
  await userEvent.keyboard('{Enter}')
  await expect.element(button('Buy credits')).toHaveFocus()
  await userEvent.keyboard('{Enter}')
  await expect.element(button('Close')).toHaveFocus()
  await userEvent.keyboard('{Escape}')
  await expect.element(dialog('How many?')).not.toBeInTheDocument()
  await expect.element(button('1,240')).toHaveFocus()
})

test('a dialog that replaces another returns the focus to what had opened the first one', async () => {
  function Upload() {
    const [step, setStep] = useState<'text' | 'place' | null>(null)
    const close = () => setStep(null)
    return (
      <>
        <Button onClick={() => setStep('text')}>Upload</Button>
        {step === 'text' && (
          <Dialog open onOpenChange={close}>
            <DialogContent aria-describedby={undefined}>
              <DialogTitle>Add text?</DialogTitle>
              <Button onClick={() => setStep('place')}>Without</Button>
            </DialogContent>
          </Dialog>
        )}
        {step === 'place' && (
          <Dialog open onOpenChange={close}>
            <DialogContent aria-describedby={undefined}>
              <DialogTitle>Where to?</DialogTitle>
            </DialogContent>
          </Dialog>
        )}
      </>
    )
  }
  await render(<Upload />)
  await button('Upload').click()
  await button('Without').click()
  await expect.element(button('Close')).toHaveFocus()
  await userEvent.keyboard('{Escape}')
  await expect.element(dialog('Where to?')).not.toBeInTheDocument()
  await expect.element(button('Upload')).toHaveFocus()
})

test('a confirmed question returns the focus to its button, which the action has disabled', async () => {
  function Publish() {
    const [state, setState] = useState<'idle' | 'asking' | 'sending'>('idle')
    return (
      <>
        <Button disabled={state === 'sending'} onClick={() => setState('asking')}>
          Publish
        </Button>
        <Dialog open={state === 'asking'}>
          <DialogContent aria-describedby={undefined}>
            <DialogTitle>Sure?</DialogTitle>
            <Button onClick={() => setState('sending')}>Yes</Button>
          </DialogContent>
        </Dialog>
      </>
    )
  }
  await render(<Publish />)
  await button('Publish').click()
  await button('Yes').click()
  await expect.element(dialog('Sure?')).not.toBeInTheDocument()
  await expect.element(button('Publish')).toHaveFocus()
  await expect.element(button('Publish')).toHaveAttribute('aria-disabled', 'true')
})

test('Enter works in a dialog when the button below it has just been enabled', async () => {
  const onKey = vi.fn<(key: string) => void>()
  const renaming = (isSaving: boolean) => (
    <Dialog>
      <DialogTrigger asChild>
        <Button disabled={isSaving}>Rename</Button>
      </DialogTrigger>
      <DialogContent aria-describedby={undefined}>
        <DialogTitle>New name</DialogTitle>
        <input aria-label="Name" onKeyDown={({ key }) => onKey(key)} />
      </DialogContent>
    </Dialog>
  )
  const screen = await render(renaming(false))
  await button('Rename').click()
  await screen.rerender(renaming(true))
  await page.getByRole('textbox').click()
  await userEvent.keyboard('a')
  await screen.rerender(renaming(false))
  await userEvent.keyboard('{Enter}')
  expect(onKey).toHaveBeenLastCalledWith('Enter')
})

test('a dialog whose button was deleted with its row returns the focus to the list', async () => {
  function Ads() {
    const [ads, setAds] = useState(['Mug', 'Lamp'])
    const [asked, setAsked] = useState<string | null>(null)
    function remove() {
      setAds(ads.filter((ad) => ad !== asked))
      setAsked(null)
    }
    return (
      <>
        <Button>Elsewhere</Button>
        <ul aria-label="Ads">
          {ads.map((ad) => (
            <li key={ad}>
              <Button onClick={() => setAsked(ad)}>{ad}</Button>
            </li>
          ))}
        </ul>
        <Dialog open={asked !== null} onOpenChange={() => setAsked(null)}>
          <DialogContent aria-describedby={undefined}>
            <DialogTitle>Sure?</DialogTitle>
            <Button onClick={remove}>Remove</Button>
          </DialogContent>
        </Dialog>
      </>
    )
  }
  await render(<Ads />)
  await button('Mug').click()
  await button('Remove').click()
  await expect.element(page.getByRole('list', { name: 'Ads' })).toHaveFocus()
  await userEvent.keyboard('{Tab}')
  await expect.element(button('Lamp')).toHaveFocus()
})
