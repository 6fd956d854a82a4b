import { AlertDialog as Primitive } from 'radix-ui'
import type { ComponentProps } from 'react'
import { cn } from '../../lib/cn.ts'
import { Button, type ButtonProps } from '../buttons/button.tsx'
import { focusBack } from './focus-back.ts'
import { modalFooterClass, modalScrimClass, modalSurfaceClass } from './layer-class.ts'
import { WindowContent } from './window-open.tsx'

export const AlertDialog = Primitive.Root
export const AlertDialogTrigger = Primitive.Trigger

type AlertDialogContentProps = ComponentProps<typeof Primitive.Content> & {
  size?: 'default' | 'sm'
}

export function AlertDialogContent({
  size = 'default',
  className,
  children,
  ...rest
}: AlertDialogContentProps) {
  return (
    <Primitive.Portal>
      <Primitive.Overlay data-slot="alert-dialog-overlay" className={modalScrimClass}>
        <Primitive.Content
          data-slot="alert-dialog-content"
          data-size={size}
          className={cn(
            modalSurfaceClass,
            'flex w-full min-w-0 flex-col gap-5 rounded-lg p-6',
            size === 'sm' ? 'max-w-80' : 'max-w-modal-sm',
            className,
          )}
          {...rest}
          {...focusBack(rest)}
        >
          <WindowContent>{children}</WindowContent>
        </Primitive.Content>
      </Primitive.Overlay>
    </Primitive.Portal>
  )
}

export const AlertDialogHeader = ({ className, ...rest }: ComponentProps<'div'>) => (
  <div
    data-slot="alert-dialog-header"
    className={cn('flex min-w-0 flex-col gap-0.5 text-left', className)}
    {...rest}
  />
)

export const AlertDialogFooter = ({ className, ...rest }: ComponentProps<'div'>) => (
  <div data-slot="alert-dialog-footer" className={cn(modalFooterClass, className)} {...rest} />
)

/** The icon at the top of a confirmation. */
export const AlertDialogMedia = ({ className, ...rest }: ComponentProps<'div'>) => (
  <div
    data-slot="alert-dialog-media"
    className={cn(
      'mb-2 flex size-10 items-center justify-center rounded-10 bg-glass-2 text-ink-2 inset-shadow-edge [&_svg]:size-[18px]',
      className,
    )}
    {...rest}
  />
)

export const AlertDialogTitle = ({
  className,
  ...rest
}: ComponentProps<typeof Primitive.Title>) => (
  <Primitive.Title
    data-slot="alert-dialog-title"
    className={cn('text-18 font-semibold text-ink-1', className)}
    {...rest}
  />
)

export const AlertDialogDescription = ({
  className,
  ...rest
}: ComponentProps<typeof Primitive.Description>) => (
  <Primitive.Description
    data-slot="alert-dialog-description"
    className={cn('text-13 text-ink-3', className)}
    {...rest}
  />
)

type AlertDialogButtonProps = Omit<ButtonProps, 'asChild' | 'cost'>

/** Runs `onClick`, then closes the dialog unless that handler prevented it. */
export const AlertDialogAction = ({
  variant = 'primary',
  onClick,
  ...rest
}: AlertDialogButtonProps) => (
  // The button is the child, so that it keeps the focus while it is disabled.
  <Primitive.Action asChild onClick={onClick}>
    <Button data-slot="alert-dialog-action" variant={variant} {...rest} />
  </Primitive.Action>
)

export const AlertDialogCancel = ({
  variant = 'ghost',
  children,
  ...rest
}: AlertDialogButtonProps) => (
  <Button asChild data-slot="alert-dialog-cancel" variant={variant} {...rest}>
    <Primitive.Cancel>{children}</Primitive.Cancel>
  </Button>
)
