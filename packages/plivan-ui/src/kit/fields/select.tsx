import { Select as Primitive } from 'radix-ui'
import { type ComponentProps, type ReactNode, useId } from 'react'
import { cn } from '../../lib/cn.ts'
import { menuAnimationClass } from '../layers/layer-class.ts'
import { menuContentClass, menuItemClass } from '../layers/menu-class.ts'
import { Icon } from '../look/icon.tsx'
import { fieldBaseClass, fieldSizeClass } from './field-class.ts'
import { useFieldMarks } from './field-marks.ts'

export const Select = Primitive.Root
export const SelectValue = Primitive.Value

const GHOST =
  'bg-transparent text-ink-2 inset-shadow-none hover:bg-glass-1 hover:text-ink-1 data-placeholder:text-ink-3'

type SelectTriggerProps = ComponentProps<typeof Primitive.Trigger> & {
  size?: 'sm' | 'md'
  variant?: 'field' | 'ghost'
}

export const SelectTrigger = ({
  size = 'md',
  variant = 'field',
  className,
  children,
  ...rest
}: SelectTriggerProps) => (
  <Primitive.Trigger
    data-slot="select-trigger"
    data-size={size}
    data-variant={variant}
    className={cn(
      fieldBaseClass,
      fieldSizeClass[size],
      'flex items-center justify-between gap-2 text-left select-none data-placeholder:text-ink-4 [&>span]:truncate',
      variant === 'ghost' && GHOST,
      className,
    )}
    {...useFieldMarks()}
    {...rest}
  >
    {children}
    <Icon name="chevron-down" size={16} className="text-ink-3" />
  </Primitive.Trigger>
)

const POPPER = cn(
  'max-h-(--radix-select-content-available-height) min-w-(--radix-select-trigger-width)',
  'origin-(--radix-select-content-transform-origin)',
)

export const SelectContent = ({
  position = 'popper',
  sideOffset = 4,
  className,
  children,
  ...rest
}: ComponentProps<typeof Primitive.Content>) => (
  <Primitive.Portal>
    <Primitive.Content
      data-slot="select-content"
      position={position}
      sideOffset={sideOffset}
      collisionPadding={8}
      className={cn(
        menuContentClass,
        menuAnimationClass,
        'max-w-[min(480px,calc(100vw-16px))] p-0',
        position === 'popper' && POPPER,
        className,
      )}
      {...rest}
    >
      <SelectScrollUpButton />
      <Primitive.Viewport className="p-[5px]">{children}</Primitive.Viewport>
      <SelectScrollDownButton />
    </Primitive.Content>
  </Primitive.Portal>
)

const SCROLL_BUTTON = 'flex h-6 shrink-0 cursor-default items-center justify-center text-ink-3'

export const SelectScrollUpButton = ({
  className,
  ...rest
}: ComponentProps<typeof Primitive.ScrollUpButton>) => (
  <Primitive.ScrollUpButton
    data-slot="select-scroll-up-button"
    className={cn(SCROLL_BUTTON, className)}
    {...rest}
  >
    <Icon name="chevron-up" size={16} />
  </Primitive.ScrollUpButton>
)

export const SelectScrollDownButton = ({
  className,
  ...rest
}: ComponentProps<typeof Primitive.ScrollDownButton>) => (
  <Primitive.ScrollDownButton
    data-slot="select-scroll-down-button"
    className={cn(SCROLL_BUTTON, className)}
    {...rest}
  >
    <Icon name="chevron-down" size={16} />
  </Primitive.ScrollDownButton>
)

type SelectItemProps = ComponentProps<typeof Primitive.Item> & {
  /** Shown at the end of the row, but not in the trigger once the option is chosen. */
  tag?: ReactNode
}

export function SelectItem({ tag, className, children, ...rest }: SelectItemProps) {
  const tagId = useId()
  return (
    <Primitive.Item
      data-slot="select-item"
      aria-describedby={tag ? tagId : undefined}
      className={cn(
        menuItemClass,
        'data-[state=checked]:bg-glass-2 data-[state=checked]:font-medium',
        // Only the text is dimmed: a tag may say why the option cannot be chosen.
        Boolean(tag) && 'data-disabled:opacity-100 data-disabled:[&>:first-child]:opacity-40',
        className,
      )}
      {...rest}
    >
      <span className="min-w-0 flex-1 truncate">
        <Primitive.ItemText>{children}</Primitive.ItemText>
      </span>
      {tag && (
        <span id={tagId} data-slot="select-item-tag" className="shrink-0">
          {tag}
        </span>
      )}
    </Primitive.Item>
  )
}
