import { Dialog as Primitive } from 'radix-ui'
import type { ComponentProps } from 'react'
import { cn } from '../../lib/cn.ts'
import { focusFieldEnd } from '../fields/focus-field-end.ts'
import { Icon } from '../look/icon.tsx'
import { focusBack } from './focus-back.ts'
import { keepWindowOpen } from './keep-open.ts'
import {
  layerCloseClass,
  modalFooterClass,
  modalScrimClass,
  modalSurfaceClass,
} from './layer-class.ts'
import { WindowContent } from './window-open.tsx'

export const Dialog = Primitive.Root
export const DialogTrigger = Primitive.Trigger
export const DialogPortal = Primitive.Portal
export const DialogClose = Primitive.Close

const SIZES = {
  sm: { scrim: '', content: 'max-w-modal-sm' },
  md: { scrim: '', content: 'max-w-modal' },
  lg: { scrim: '', content: 'max-w-modal-lg' },
  xl: { scrim: '', content: 'max-w-modal-xl' },
  '2xl': {
    scrim: 'grid-rows-[minmax(0,28px)_auto_minmax(0,28px)] content-center-safe px-7 max-sm:px-0',
    content: 'max-w-modal-2xl',
  },
  full: {
    scrim: 'block overflow-hidden px-0 max-sm:px-0',
    content: 'h-full rounded-none shadow-none',
  },
}

export type DialogSize = keyof typeof SIZES

type DialogContentProps = ComponentProps<typeof Primitive.Content> & {
  size?: DialogSize
  /** Removes the padding, for content such as a picture from edge to edge. */
  flush?: boolean
  /** Highlights the dialog while files are dragged over it. */
  highlight?: boolean
  showClose?: boolean
  closeLabel?: string
  /** For a close button on top of a picture. */
  closeOnMedia?: boolean
}

export function DialogContent({
  size = 'md',
  flush = false,
  highlight = false,
  showClose = true,
  closeLabel = 'Close',
  closeOnMedia = false,
  onPointerDownOutside,
  onInteractOutside,
  className,
  children,
  ...rest
}: DialogContentProps) {
  return (
    <DialogPortal>
      <Primitive.Overlay
        data-slot="dialog-overlay"
        className={cn(modalScrimClass, SIZES[size].scrim)}
      >
        <Primitive.Content
          data-slot="dialog-content"
          data-size={size}
          onPointerDownOutside={keepWindowOpen((event) => {
            if (isScrollbarPress(event.detail.originalEvent)) event.preventDefault()
            onPointerDownOutside?.(event)
          })}
          onInteractOutside={keepWindowOpen(onInteractOutside)}
          className={cn(
            modalSurfaceClass,
            'flex w-full min-w-0 flex-col rounded-lg',
            flush ? 'overflow-hidden' : 'gap-5 p-6',
            highlight && 'ring-3 ring-focus/50',
            SIZES[size].content,
            className,
          )}
          {...rest}
          {...focusBack(rest)}
        >
          <WindowContent>{children}</WindowContent>
          {showClose && <CornerClose label={closeLabel} onMedia={closeOnMedia} />}
        </Primitive.Content>
      </Primitive.Overlay>
    </DialogPortal>
  )
}

/** A press on the scrim's scrollbar must not close the dialog. */
const isScrollbarPress = ({ target, offsetX }: PointerEvent) =>
  target instanceof HTMLElement && offsetX > target.clientWidth

const CornerClose = ({ label, onMedia }: { label: string; onMedia: boolean }) => (
  <Primitive.Close
    data-slot="dialog-close"
    className={cn(
      layerCloseClass,
      'absolute top-[18px] right-4 size-9',
      onMedia && 'light:text-white/80 light:hover:bg-white/10 light:hover:text-white',
    )}
  >
    <Icon name="x" size={16} />
    <span className="sr-only">{label}</span>
  </Primitive.Close>
)

/** Leaves room for the close button. */
export const DialogHeader = ({ className, ...rest }: ComponentProps<'div'>) => (
  <div
    data-slot="dialog-header"
    className={cn('flex min-w-0 flex-col gap-0.5 pr-8 text-left', className)}
    {...rest}
  />
)

export const DialogBody = ({ className, ...rest }: ComponentProps<'div'>) => (
  <div data-slot="dialog-body" className={cn('flex min-w-0 flex-col', className)} {...rest} />
)

export const DialogFooter = ({ className, ...rest }: ComponentProps<'div'>) => (
  <div data-slot="dialog-footer" className={cn(modalFooterClass, className)} {...rest} />
)

type DialogTitleProps = ComponentProps<typeof Primitive.Title> & {
  large?: boolean
  compact?: boolean
}

export const DialogTitle = ({
  large = false,
  compact = false,
  className,
  ...rest
}: DialogTitleProps) => (
  <Primitive.Title
    data-slot="dialog-title"
    className={cn('text-ink-1', titleSize(large, compact), className)}
    {...rest}
  />
)

function titleSize(large: boolean, compact: boolean) {
  if (large) return 'text-22 font-medium'
  return compact ? 'truncate text-14 font-semibold' : 'text-18 font-semibold'
}

type DialogDescriptionProps = ComponentProps<typeof Primitive.Description> & { compact?: boolean }

export const DialogDescription = ({
  compact = false,
  className,
  ...rest
}: DialogDescriptionProps) => (
  <Primitive.Description
    data-slot="dialog-description"
    className={cn('text-ink-3', compact ? 'truncate text-12' : 'text-13', className)}
    {...rest}
  />
)

/** For `onOpenAutoFocus`. Focuses the dialog itself, so that screen readers start at the top. */
export function focusDialog(event: Event) {
  event.preventDefault()
  if (event.currentTarget instanceof HTMLElement) event.currentTarget.focus()
}

/**
 * For `onOpenAutoFocus`. Focuses the text field, so that typing continues after any text already
 * there.
 */
export function focusTextArea(event: Event) {
  const { currentTarget: dialog } = event
  const field = dialog instanceof Element && dialog.querySelector('textarea')
  if (!field) return
  event.preventDefault()
  focusFieldEnd(field)
}
