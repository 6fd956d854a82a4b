import { Dialog as Primitive } from 'radix-ui'
import type { ComponentProps, KeyboardEvent } from 'react'
import { cn } from '../../lib/cn.ts'
import { Icon } from '../look/icon.tsx'
import { SHEET_SCRIM_BLUR } from '../look/style-fragments.ts'
import { focusBack } from './focus-back.ts'
import { keepWindowOpen } from './keep-open.ts'
import { layerCloseClass, scrimClass } from './layer-class.ts'
import { SheetRunningLine } from './sheet-running-line.tsx'
import { WindowContent } from './window-open.tsx'

/** Must be modal for an overlay sheet and not modal for an inline one. */
export const Sheet = Primitive.Root

const COLUMN = '@container/page flex min-w-0 flex-col overflow-clip text-14'

type SheetContentProps = ComponentProps<typeof Primitive.Content> & {
  placement?: 'overlay' | 'inline'
  /** The element in which an inline sheet is rendered. */
  container?: HTMLElement | null
  running?: boolean
}

export const SheetContent = ({ placement = 'overlay', container, ...rest }: SheetContentProps) =>
  placement === 'inline' ? (
    <InlineSheet container={container} {...rest} />
  ) : (
    <OverlaySheet {...rest} />
  )

function OverlaySheet({
  running = false,
  onPointerDownOutside,
  onInteractOutside,
  className,
  children,
  ...rest
}: Omit<SheetContentProps, 'placement' | 'container'>) {
  return (
    <Primitive.Portal>
      <Primitive.Overlay data-slot="sheet-overlay" className={cn(scrimClass, SHEET_SCRIM_BLUR)} />
      <Primitive.Content
        data-slot="sheet-content"
        data-placement="overlay"
        data-running={running || undefined}
        onPointerDownOutside={keepWindowOpen(onPointerDownOutside)}
        onInteractOutside={keepWindowOpen(onInteractOutside)}
        className={cn(
          COLUMN,
          'fixed inset-y-2 right-2 z-50 w-[calc(100vw-16px)] max-w-modal-lg rounded-lg bg-bg-4 shadow-modal outline-none [--surface:var(--color-bg-4)]',
          'data-[state=closed]:animate-[drawer-out_150ms_both] data-[state=open]:animate-slide',
          className,
        )}
        {...rest}
        {...focusBack(rest)}
      >
        {running && <SheetRunningLine />}
        <WindowContent>{children}</WindowContent>
      </Primitive.Content>
    </Primitive.Portal>
  )
}

/** An inline sheet is part of the page, and the rest of the page stays usable. */
function InlineSheet({
  container,
  running = false,
  className,
  children,
  ...rest
}: Omit<SheetContentProps, 'placement'>) {
  // Without a container the portal would draw the sheet over the whole window.
  if (!container) return null
  return (
    <Primitive.Portal container={container}>
      <Primitive.Content
        data-slot="sheet-content"
        data-placement="inline"
        data-running={running || undefined}
        className={cn(
          COLUMN,
          'absolute inset-0 bg-bg-2 outline-none data-[state=open]:animate-fade-in',
          // Draws the focus ring above the sheet's content.
          'after:pointer-events-none after:absolute after:inset-0 after:z-2 after:rounded-14 after:-outline-offset-2 focus-visible:after:outline-2 focus-visible:after:outline-focus',
          className,
        )}
        {...rest}
        onPointerDownOutside={stayOpen}
        onInteractOutside={stayOpen}
      >
        {running && <SheetRunningLine />}
        <div role="presentation" className="contents" onKeyDown={leaveByTab}>
          {children}
        </div>
      </Primitive.Content>
    </Primitive.Portal>
  )
}

/** Without this, Tab would go from the last control back to the first, as in a dialog. */
const leaveByTab = (event: KeyboardEvent) => {
  if (event.key === 'Tab') event.stopPropagation()
}

const stayOpen = (event: Event) => event.preventDefault()

export const SheetHeader = ({ className, ...rest }: ComponentProps<'div'>) => (
  <div
    data-slot="sheet-header"
    className={cn(
      'flex min-h-[52px] shrink-0 items-center gap-3 py-2 pr-4 pl-6 shadow-hairline-b',
      className,
    )}
    {...rest}
  />
)

export const SheetHeaderMain = ({ className, ...rest }: ComponentProps<'div'>) => (
  <div
    data-slot="sheet-header-main"
    className={cn('flex min-w-0 flex-1 items-center gap-2', className)}
    {...rest}
  />
)

export const SheetTitle = ({ className, ...rest }: ComponentProps<typeof Primitive.Title>) => (
  <Primitive.Title
    data-slot="sheet-title"
    className={cn('truncate text-14 font-semibold text-ink-1', className)}
    {...rest}
  />
)

export const SheetBody = ({ className, ...rest }: ComponentProps<'div'>) => (
  <div
    data-slot="sheet-body"
    className={cn('relative flex min-h-0 flex-1 flex-col overflow-y-auto', className)}
    {...rest}
  />
)

type SheetActionsProps = ComponentProps<'div'> & { showClose?: boolean; closeLabel?: string }

export const SheetActions = ({
  showClose = true,
  closeLabel = 'Close',
  className,
  children,
  ...rest
}: SheetActionsProps) => (
  <div
    data-slot="sheet-actions"
    className={cn('flex shrink-0 items-center gap-1', className)}
    {...rest}
  >
    {children}
    {showClose && (
      <Primitive.Close
        data-slot="sheet-close"
        title={`${closeLabel} (Esc)`}
        aria-label={closeLabel}
        className={cn(layerCloseClass, 'size-[30px]')}
      >
        <Icon name="x" size={14} />
      </Primitive.Close>
    )}
  </div>
)
