import { Dialog as Primitive } from 'radix-ui'
import type { ComponentProps } from 'react'
import { cn } from '../../lib/cn.ts'
import { Icon } from '../look/icon.tsx'
import { focusBack } from './focus-back.ts'
import { keepWindowOpen } from './keep-open.ts'
import { layerCloseClass, scrimClass } from './layer-class.ts'
import { WindowContent } from './window-open.tsx'

export const Drawer = Primitive.Root

type DrawerContentProps = ComponentProps<typeof Primitive.Content> & { size?: 'md' | 'lg' }

export function DrawerContent({
  size = 'md',
  onPointerDownOutside,
  onInteractOutside,
  className,
  children,
  ...rest
}: DrawerContentProps) {
  return (
    <Primitive.Portal>
      <Primitive.Overlay data-slot="drawer-overlay" className={scrimClass} />
      <Primitive.Content
        data-slot="drawer-content"
        data-size={size}
        onPointerDownOutside={keepWindowOpen(onPointerDownOutside)}
        onInteractOutside={keepWindowOpen(onInteractOutside)}
        className={cn(
          'fixed inset-y-2 right-2 z-50 flex w-[calc(100vw-16px)] flex-col overflow-clip rounded-lg bg-bg-4 text-14 shadow-modal outline-none [--surface:var(--color-bg-4)]',
          'data-[state=closed]:animate-[drawer-out_150ms_both] data-[state=open]:animate-slide',
          size === 'lg' ? 'max-w-drawer-lg' : 'max-w-drawer',
          className,
        )}
        {...rest}
        {...focusBack(rest)}
      >
        <WindowContent>{children}</WindowContent>
      </Primitive.Content>
    </Primitive.Portal>
  )
}

type DrawerHeaderProps = ComponentProps<'div'> & { showClose?: boolean; closeLabel?: string }

export const DrawerHeader = ({
  showClose = true,
  closeLabel = 'Close',
  className,
  children,
  ...rest
}: DrawerHeaderProps) => (
  <div
    data-slot="drawer-header"
    className={cn(
      'flex min-h-14 shrink-0 items-center gap-3 py-2 pr-3.5 pl-5 shadow-hairline-b',
      className,
    )}
    {...rest}
  >
    {children}
    {showClose && (
      <Primitive.Close
        data-slot="drawer-close"
        className={cn(layerCloseClass, 'ml-auto size-[30px]')}
      >
        <Icon name="x" size={16} />
        <span className="sr-only">{closeLabel}</span>
      </Primitive.Close>
    )}
  </div>
)

export const DrawerTitle = ({ className, ...rest }: ComponentProps<typeof Primitive.Title>) => (
  <Primitive.Title
    data-slot="drawer-title"
    className={cn('min-w-0 truncate text-16 font-semibold text-ink-1', className)}
    {...rest}
  />
)

export const DrawerBody = ({ className, ...rest }: ComponentProps<'div'>) => (
  <div
    data-slot="drawer-body"
    className={cn('relative flex min-h-0 flex-1 flex-col overflow-y-auto p-5', className)}
    {...rest}
  />
)
