import '../styles.css'
import axe from 'axe-core'
import type { ReactNode } from 'react'
import { afterEach, expect, test } from 'vitest'
import { render } from 'vitest-browser-react'
import { cdp } from 'vitest/browser'
import { applyTheme } from '../lib/theme.ts'
import { Checkbox } from './fields/checkbox.tsx'
import { Chip, Chips } from './fields/chip.tsx'
import { Combobox } from './fields/combobox.tsx'
import { Field } from './fields/field.tsx'
import { InputGroup } from './fields/input-group.tsx'
import { Input } from './fields/input.tsx'
import { RadioCard, RadioCardGroup } from './fields/radio-card.tsx'
import { Segmented } from './fields/segmented.tsx'
import { Select, SelectContent, SelectItem, SelectTrigger, SelectValue } from './fields/select.tsx'
import { Stepper } from './fields/stepper.tsx'
import { Switch } from './fields/switch.tsx'
import { Textarea } from './fields/textarea.tsx'
import { UploadZone } from './fields/upload-zone.tsx'
import {
  AlertDialog,
  AlertDialogAction,
  AlertDialogCancel,
  AlertDialogContent,
  AlertDialogDescription,
  AlertDialogTitle,
} from './layers/alert-dialog.tsx'
import { Dialog, DialogContent, DialogDescription, DialogTitle } from './layers/dialog.tsx'
import {
  DropdownMenu,
  DropdownMenuCheckboxItem,
  DropdownMenuContent,
  DropdownMenuItem,
  DropdownMenuLabel,
  DropdownMenuRadioGroup,
  DropdownMenuRadioItem,
  DropdownMenuSeparator,
  DropdownMenuShortcut,
  DropdownMenuSwitchItem,
  DropdownMenuTrigger,
} from './layers/menu.tsx'
import { Tooltip, TooltipContent, TooltipProvider, TooltipTrigger } from './layers/tooltip.tsx'
import { Card, CardContent, CardHeader, CardMeta, CardTitle } from './layout/card.tsx'
import { EmptyState } from './layout/empty-state.tsx'
import { ErrorState } from './layout/error-state.tsx'
import { PageInner } from './layout/page-frame.tsx'
import { SectionHead } from './layout/section.tsx'
import { Tabs, TabsContent, TabsCount, TabsList, TabsTrigger } from './layout/tabs.tsx'
import { Badge } from './look/badge.tsx'
import { Icon } from './look/icon.tsx'
import { List } from './tables/list.tsx'
import { ListRow, Pair, RowsSkeleton } from './tables/row.tsx'
import { AiNote, Evidence, Note } from './text/note.tsx'
import { TileIcon } from './tiles/tile-icon.tsx'

declare module 'vitest/browser' {
  // The provider's own types would pull in the types of Node.js.
  interface CDPSession {
    send: (method: 'Emulation.setEmulatedMedia', media: { features: object[] }) => Promise<void>
  }
}

const nothing = () => {}

const Controls = () => (
  <main className="bg-bg-2">
    <PageInner className="flex flex-col gap-4">
      <h1 className="text-24">Campaigns</h1>
      <SectionHead first title="Running" meta="4 ads" />
      <Tabs defaultValue="on">
        <TabsList aria-label="State">
          <TabsTrigger value="on">
            On <TabsCount>4</TabsCount>
          </TabsTrigger>
          <TabsTrigger value="off">Off</TabsTrigger>
        </TabsList>
        <TabsContent value="on">
          <Note>They spend money.</Note>
        </TabsContent>
      </Tabs>
      <Field label="Name" htmlFor="name" help="Only you see it.">
        <Input id="name" />
      </Field>
      <Field label="Website" htmlFor="site" error="It does not open.">
        <InputGroup icon={<Icon name="globe" />} suffix="a day">
          <Input id="site" placeholder="Address" />
        </InputGroup>
      </Field>
      <Textarea aria-label="Notes" placeholder="Say what to change" />
      <Select>
        <SelectTrigger aria-label="Goal">
          <SelectValue placeholder="Choose a goal" />
        </SelectTrigger>
      </Select>
      <Combobox aria-label="Campaign" options={[]} onValueChange={nothing} />
      <UploadZone onFiles={nothing} />
      <Segmented
        aria-label="Media"
        defaultValue="video"
        options={[
          { value: 'video', label: 'Videos' },
          { value: 'list', icon: <Icon name="list" />, ariaLabel: 'List' },
        ]}
      />
      <Switch aria-label="Music" defaultChecked />
      <Checkbox aria-label="All" checked />
      <Stepper label="Videos" value={3} onValueChange={nothing} />
      <Chips role="radiogroup" aria-label="Mood">
        <Chip role="radio" aria-checked selected onSelectedChange={nothing}>
          Cosy
        </Chip>
        <Chip role="radio" aria-checked={false} onSelectedChange={nothing}>
          Loud
        </Chip>
      </Chips>
      <Chips>
        <Chip size="sm" onRemove={nothing}>
          candle.jpg
        </Chip>
        <Chip dashed>Add</Chip>
        <Chip disabled tag={<Badge tone="blue">Later</Badge>}>
          Voice
        </Chip>
      </Chips>
      <RadioCardGroup aria-label="Spending" defaultValue="ask">
        <RadioCard value="ask" title="Ask me" description="Every plan waits" />
        <RadioCard value="run" title="Run at once" description="Up to 500 credits" />
      </RadioCardGroup>
      <Card variant="ai">
        <CardHeader>
          <CardTitle>Team</CardTitle>
          <CardMeta>since May</CardMeta>
        </CardHeader>
        <List>
          <ListRow
            leading={<TileIcon>M</TileIcon>}
            title="Mara"
            sub="Owner"
            right={<Switch size="sm" busy aria-label="Mara may publish" />}
          />
          <ListRow title="Jon" sub="Guest" onSelect={nothing} />
          <RowsSkeleton />
        </List>
        <CardContent>
          <AiNote>Open on the flame.</AiNote>
          <Evidence icon="trending">171 orders</Evidence>
          <Pair label="Budget" value="$40" />
        </CardContent>
      </Card>
      <EmptyState title="No campaigns yet" description="Pick a video." />
      <ErrorState message="The server took too long." onRetry={nothing} />
    </PageInner>
  </main>
)

/** The views, keyed by the selector of the part that is checked. */
const VIEWS: Record<string, ReactNode> = {
  main: <Controls />,
  '[role=menu]': (
    <DropdownMenu open>
      <DropdownMenuTrigger>More</DropdownMenuTrigger>
      <DropdownMenuContent>
        <DropdownMenuLabel>Campaign</DropdownMenuLabel>
        <DropdownMenuItem>
          Rename <DropdownMenuShortcut>R</DropdownMenuShortcut>
        </DropdownMenuItem>
        <DropdownMenuSwitchItem checked>Music</DropdownMenuSwitchItem>
        <DropdownMenuCheckboxItem checked indicator="box">
          Videos
        </DropdownMenuCheckboxItem>
        <DropdownMenuRadioGroup value="today">
          <DropdownMenuRadioItem value="today">Today</DropdownMenuRadioItem>
        </DropdownMenuRadioGroup>
        <DropdownMenuSeparator />
        <DropdownMenuItem variant="destructive">Delete</DropdownMenuItem>
      </DropdownMenuContent>
    </DropdownMenu>
  ),
  '[role=listbox]': (
    <Select open defaultValue="sales">
      <SelectTrigger aria-label="Goal">
        <SelectValue />
      </SelectTrigger>
      <SelectContent>
        <SelectItem value="sales" tag={<Badge tone="green">Best</Badge>}>
          Sales
        </SelectItem>
        <SelectItem value="leads">Leads</SelectItem>
      </SelectContent>
    </Select>
  ),
  '[role=dialog], [data-slot=tooltip-content]': (
    <TooltipProvider>
      <Dialog open>
        <DialogContent>
          <DialogTitle>Daily budget</DialogTitle>
          <DialogDescription>It counts from tomorrow.</DialogDescription>
          <Tooltip open>
            <TooltipTrigger>Why?</TooltipTrigger>
            <TooltipContent>Today’s is spent.</TooltipContent>
          </Tooltip>
        </DialogContent>
      </Dialog>
    </TooltipProvider>
  ),
  '[role=alertdialog]': (
    <AlertDialog open>
      <AlertDialogContent>
        <AlertDialogTitle>Delete it?</AlertDialogTitle>
        <AlertDialogDescription>Its ads leave too.</AlertDialogDescription>
        <AlertDialogCancel>Keep it</AlertDialogCancel>
        <AlertDialogAction variant="danger-solid">Delete</AlertDialogAction>
      </AlertDialogContent>
    </AlertDialog>
  ),
}

const LOOKS = [
  { appearance: 'dark', highContrast: '' },
  { appearance: 'light', highContrast: '' },
  // A high-contrast system uses its own colours, regardless of the window's appearance.
  { appearance: 'dark', highContrast: 'light' },
  { appearance: 'light', highContrast: 'dark' },
] as const

const setHighContrast = (scheme: string) =>
  cdp().send('Emulation.setEmulatedMedia', {
    features: [
      { name: 'forced-colors', value: scheme && 'active' },
      { name: 'prefers-color-scheme', value: scheme },
    ],
  })

afterEach(async () => {
  applyTheme('dark')
  await setHighContrast('')
})

const cases = Object.entries(VIEWS).flatMap(([selector, view]) =>
  LOOKS.map((look) => ({ selector, view, ...look })),
)

test.each(cases)(
  '$selector has no accessibility violation, $appearance, high contrast $highContrast',
  async ({ selector, view, appearance, highContrast }) => {
    applyTheme(appearance)
    await setHighContrast(highContrast)
    await render(view)
    await settled()
    const { violations } = await axe.run(selector, {
      // An option's tag is a description and not part of its name.
      rules: { 'label-content-name-mismatch': { enabled: false } },
    })
    expect(violations.map(({ id, nodes }) => [id, nodes.map(({ html }) => html)])).toEqual([])
  },
)

/** Waits for all finite animations, because text that is fading in has the wrong contrast. */
const settled = () =>
  Promise.all(
    document
      .getAnimations()
      .filter((animation) => animation.effect?.getTiming().iterations !== Infinity)
      .map((animation) => animation.finished),
  )
