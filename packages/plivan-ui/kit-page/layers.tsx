import { type ComponentType, useEffect, useState } from 'react'
import { lazyPart } from '../src/frame/lazy-part.tsx'
import { Button } from '../src/kit/buttons/button.tsx'
import { Field } from '../src/kit/fields/field.tsx'
import { Input } from '../src/kit/fields/input.tsx'
import { DateRange } from '../src/kit/filters/date-range.tsx'
import type { DayRange } from '../src/kit/filters/days.ts'
import {
  AlertDialog,
  AlertDialogAction,
  AlertDialogCancel,
  AlertDialogContent,
  AlertDialogDescription,
  AlertDialogFooter,
  AlertDialogHeader,
  AlertDialogMedia,
  AlertDialogTitle,
  AlertDialogTrigger,
} from '../src/kit/layers/alert-dialog.tsx'
import {
  Dialog,
  DialogBody,
  DialogClose,
  DialogContent,
  DialogDescription,
  DialogFooter,
  DialogHeader,
  DialogTitle,
  DialogTrigger,
} from '../src/kit/layers/dialog.tsx'
import {
  Drawer,
  DrawerBody,
  DrawerContent,
  DrawerHeader,
  DrawerTitle,
} from '../src/kit/layers/drawer.tsx'
import { Popover, PopoverContent, PopoverTrigger } from '../src/kit/layers/popover.tsx'
import {
  Sheet,
  SheetActions,
  SheetBody,
  SheetContent,
  SheetHeader,
  SheetHeaderMain,
  SheetTitle,
} from '../src/kit/layers/sheet.tsx'
import { toast, toastWithUndo } from '../src/kit/layers/toast.tsx'
import { Toaster } from '../src/kit/layers/toaster.tsx'
import { Tooltip, TooltipContent, TooltipTrigger } from '../src/kit/layers/tooltip.tsx'
import { Icon } from '../src/kit/look/icon.tsx'
import { ListRow } from '../src/kit/tables/row.tsx'
import { cn } from '../src/lib/cn.ts'
import { ItemView } from './item-view.tsx'
import { FilterMenu, ItemMenu } from './menus.tsx'
import { PartMenu } from './part-menu.tsx'

type LayerProps = { defaultOpen?: true }

interface Layer {
  uses: string
  span: 4 | 6 | 12
  /** For layers that need a tall frame. */
  tall?: true
  view: ComponentType<LayerProps>
}

/** Loaded separately, because the missions import half of the application. */
const Missions = lazyPart<LayerProps>(async () => (await import('./missions.tsx')).Missions)

export const LAYERS: Record<string, Layer> = {
  Dialog: { uses: 'Dialog…', span: 6, view: BudgetDialog },
  'Alert dialog': { uses: 'AlertDialog…', span: 6, view: DeleteDialog },
  Menu: { uses: 'DropdownMenu…', span: 4, view: ItemMenu },
  'Menu with choices': { uses: 'DropdownMenuRadioItem…', span: 4, view: FilterMenu },
  'Menu at the pointer': { uses: 'ContextMenu, ContextMenuLine', span: 4, view: PartMenu },
  'Popover and tooltip': { uses: 'Popover…, Tooltip…', span: 4, view: Hints },
  'Date range': { uses: 'DateRange', span: 6, view: CreatedDays },
  'View of one video': {
    uses: 'ViewLayout…, PlayerControls',
    span: 12,
    tall: true,
    view: ItemView,
  },
  'Guided missions': { uses: 'useMissions, MissionShell', span: 12, tall: true, view: Missions },
  Sheet: { uses: 'Sheet…', span: 6, view: ReviewSheet },
  Drawer: { uses: 'Drawer…', span: 6, view: TeamDrawer },
  Toasts: { uses: 'toast, toastWithUndo, Toaster', span: 12, view: Toasts },
}

function BudgetDialog({ defaultOpen }: LayerProps) {
  return (
    <Dialog defaultOpen={defaultOpen}>
      <DialogTrigger asChild>
        <Button>Daily budget</Button>
      </DialogTrigger>
      <DialogContent size="sm">
        <DialogHeader>
          <DialogTitle>Daily budget</DialogTitle>
          <DialogDescription>It counts from tomorrow.</DialogDescription>
        </DialogHeader>
        <DialogBody>
          <Field label="Dollars a day" htmlFor="dollars">
            <Input id="dollars" defaultValue="40" />
          </Field>
        </DialogBody>
        <DialogFooter>
          <DialogClose asChild>
            <Button variant="ghost">Cancel</Button>
          </DialogClose>
          <DialogClose asChild>
            <Button variant="primary">Save</Button>
          </DialogClose>
        </DialogFooter>
      </DialogContent>
    </Dialog>
  )
}

function DeleteDialog({ defaultOpen }: LayerProps) {
  return (
    <AlertDialog defaultOpen={defaultOpen}>
      <AlertDialogTrigger asChild>
        <Button variant="danger">Delete</Button>
      </AlertDialogTrigger>
      <AlertDialogContent>
        <AlertDialogHeader>
          <AlertDialogMedia>
            <Icon name="trash" />
          </AlertDialogMedia>
          <AlertDialogTitle>Delete “Autumn candles”?</AlertDialogTitle>
          <AlertDialogDescription>
            The campaign stops and its three ads leave Meta. The videos stay in your Library.
          </AlertDialogDescription>
        </AlertDialogHeader>
        <AlertDialogFooter>
          <AlertDialogCancel>Keep it</AlertDialogCancel>
          <AlertDialogAction variant="danger-solid">Delete campaign</AlertDialogAction>
        </AlertDialogFooter>
      </AlertDialogContent>
    </AlertDialog>
  )
}

function Hints({ defaultOpen }: LayerProps) {
  return (
    <div className={cn('flex gap-2.5', defaultOpen && 'flex-col items-center gap-40')}>
      <Popover defaultOpen={defaultOpen}>
        <PopoverTrigger asChild>
          <Button>Spending</Button>
        </PopoverTrigger>
        <PopoverContent width="pop" aria-label="Spending">
          Two campaigns spend $80 a day.
        </PopoverContent>
      </Popover>
      <Tooltip defaultOpen={defaultOpen}>
        <TooltipTrigger asChild>
          <Button>Approve</Button>
        </TooltipTrigger>
        <TooltipContent>Approve all three</TooltipContent>
      </Tooltip>
    </div>
  )
}

function CreatedDays({ defaultOpen }: LayerProps) {
  const [days, setDays] = useState<string | DayRange>({ from: '2026-11-02', to: '2026-11-11' })
  return (
    <DateRange
      label="Created"
      presets={[
        { value: 'today', label: 'Today' },
        { value: 'yesterday', label: 'Yesterday' },
        { value: '7', label: 'Last 7 days' },
        { value: '14', label: 'Last 14 days' },
        { value: '30', label: 'Last 30 days' },
      ]}
      value={days}
      onChange={setDays}
      today="2026-11-12"
      defaultOpen={defaultOpen}
    >
      <Button>Created</Button>
    </DateRange>
  )
}

function ReviewSheet({ defaultOpen }: LayerProps) {
  const [open, setOpen] = useState(defaultOpen ?? false)
  return (
    <>
      <Button onClick={() => setOpen(true)}>Review</Button>
      <Sheet open={open} onOpenChange={setOpen}>
        <SheetContent running aria-describedby={undefined}>
          <SheetHeader>
            <SheetHeaderMain>
              <SheetTitle>Lights off, wick lit</SheetTitle>
            </SheetHeaderMain>
            <SheetActions>
              <Button size="sm" variant="primary">
                Approve
              </Button>
            </SheetActions>
          </SheetHeader>
          <SheetBody className="p-6">The line above says that work is going on.</SheetBody>
        </SheetContent>
      </Sheet>
    </>
  )
}

function TeamDrawer({ defaultOpen }: LayerProps) {
  const [open, setOpen] = useState(defaultOpen ?? false)
  return (
    <>
      <Button onClick={() => setOpen(true)}>Team</Button>
      <Drawer open={open} onOpenChange={setOpen}>
        <DrawerContent aria-describedby={undefined}>
          <DrawerHeader>
            <DrawerTitle>Team</DrawerTitle>
          </DrawerHeader>
          <DrawerBody>
            <ListRow title="Mara Klein" sub="Owner" />
            <ListRow title="Jon Reyes" sub="Guest" />
          </DrawerBody>
        </DrawerContent>
      </Drawer>
    </>
  )
}

function Toasts({ defaultOpen }: LayerProps) {
  useEffect(() => {
    if (defaultOpen) showToasts(Infinity)
  }, [defaultOpen])
  return (
    <>
      <Button onClick={() => showToasts()}>Show three</Button>
      {/* The page outside the frame has a toaster already. */}
      {defaultOpen && <Toaster />}
    </>
  )
}

function showToasts(duration?: number) {
  toastWithUndo('Chat archived', () => {}, { duration })
  toast.error('Couldn’t save the name', {
    description: 'Check your connection and try again',
    duration,
  })
  toast.info('Three videos are ready', { duration })
}
