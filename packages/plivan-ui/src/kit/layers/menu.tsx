import { DropdownMenu as Primitive } from 'radix-ui'
import type { ComponentProps, ReactNode } from 'react'
import { cn } from '../../lib/cn.ts'
import { CheckboxMark } from '../fields/checkbox.tsx'
import { SwitchMark } from '../fields/switch.tsx'
import { Icon } from '../look/icon.tsx'
import { focusBackIfLost } from './focus-back.ts'
import { menuAnimationClass, pressShieldClass } from './layer-class.ts'
import {
  menuContentClass,
  menuItemClass,
  menuItemDangerClass,
  menuItemInsetClass,
  menuSubTriggerOpenClass,
} from './menu-class.ts'

export const DropdownMenu = (props: ComponentProps<typeof Primitive.Root>) => (
  <Primitive.Root modal={false} {...props} />
)
export const DropdownMenuTrigger = Primitive.Trigger
export const DropdownMenuRadioGroup = Primitive.RadioGroup
export const DropdownMenuSub = Primitive.Sub

const contentClass = cn(
  menuContentClass,
  menuAnimationClass,
  'max-h-(--radix-dropdown-menu-content-available-height) max-w-80 origin-(--radix-dropdown-menu-content-transform-origin)',
)

type DropdownMenuContentProps = ComponentProps<typeof Primitive.Content> & {
  /** The element in which the menu is rendered, by default the document's body. */
  container?: HTMLElement | null
}

export const DropdownMenuContent = ({
  container,
  sideOffset = 4,
  onCloseAutoFocus,
  className,
  ...rest
}: DropdownMenuContentProps) => (
  <Primitive.Portal container={container}>
    <div className={pressShieldClass}>
      <Primitive.Content
        data-slot="dropdown-menu-content"
        sideOffset={sideOffset}
        collisionPadding={8}
        onCloseAutoFocus={(event) => {
          onCloseAutoFocus?.(event)
          if (!event.defaultPrevented) focusBackIfLost(event)
        }}
        className={cn(contentClass, className)}
        {...rest}
      />
    </div>
  </Primitive.Portal>
)

/** Rendered in a separate portal, so that a scrolling menu does not clip it. */
export const DropdownMenuSubContent = ({
  className,
  ...rest
}: ComponentProps<typeof Primitive.SubContent>) => (
  <Primitive.Portal>
    <Primitive.SubContent
      data-slot="dropdown-menu-sub-content"
      sideOffset={4}
      collisionPadding={8}
      className={cn(contentClass, className)}
      {...rest}
    />
  </Primitive.Portal>
)

export const DropdownMenuLabel = ({
  className,
  ...rest
}: ComponentProps<typeof Primitive.Label>) => (
  <Primitive.Label
    data-slot="dropdown-menu-label"
    className={cn('px-2.5 pt-[7px] pb-1 text-12 font-medium text-ink-3', className)}
    {...rest}
  />
)

export const DropdownMenuSeparator = ({
  className,
  ...rest
}: ComponentProps<typeof Primitive.Separator>) => (
  <Primitive.Separator
    data-slot="dropdown-menu-separator"
    className={cn('mx-2.5 my-[5px] h-px bg-line-1', className)}
    {...rest}
  />
)

/** A key, a count or another short note at the end of a row. */
export const DropdownMenuShortcut = ({ className, ...rest }: ComponentProps<'span'>) => (
  <span
    data-slot="dropdown-menu-shortcut"
    className={cn('ml-auto pl-4 text-12 text-ink-3 tabular-nums', className)}
    {...rest}
  />
)

type DropdownMenuItemProps = ComponentProps<typeof Primitive.Item> & {
  variant?: 'default' | 'destructive'
  inset?: boolean
}

export const DropdownMenuItem = ({
  variant = 'default',
  inset = false,
  className,
  ...rest
}: DropdownMenuItemProps) => (
  <Primitive.Item
    data-slot="dropdown-menu-item"
    data-variant={variant}
    className={cn(
      menuItemClass,
      inset && menuItemInsetClass,
      variant === 'destructive' && menuItemDangerClass,
      className,
    )}
    {...rest}
  />
)

type DropdownMenuCheckboxItemProps = ComponentProps<typeof Primitive.CheckboxItem> & {
  indicator?: 'check' | 'box'
}

export const DropdownMenuCheckboxItem = ({
  indicator = 'check',
  checked,
  className,
  children,
  ...rest
}: DropdownMenuCheckboxItemProps) => (
  <Primitive.CheckboxItem
    data-slot="dropdown-menu-checkbox-item"
    checked={checked}
    className={cn(menuItemClass, menuItemInsetClass, className)}
    {...rest}
  >
    <IndicatorPlace>
      {indicator === 'box' ? (
        <CheckboxMark data-slot="dropdown-menu-checkbox-box" checked={checked === true} />
      ) : (
        <Primitive.ItemIndicator className="inline-flex text-ink-3">
          <Icon name="check" size={16} />
        </Primitive.ItemIndicator>
      )}
    </IndicatorPlace>
    {children}
  </Primitive.CheckboxItem>
)

export const DropdownMenuRadioItem = ({
  className,
  children,
  ...rest
}: ComponentProps<typeof Primitive.RadioItem>) => (
  <Primitive.RadioItem
    data-slot="dropdown-menu-radio-item"
    className={cn(menuItemClass, menuItemInsetClass, className)}
    {...rest}
  >
    <IndicatorPlace>
      <Primitive.ItemIndicator className="size-1.5 rounded-pill bg-current" />
    </IndicatorPlace>
    {children}
  </Primitive.RadioItem>
)

const IndicatorPlace = ({ children }: { children: ReactNode }) => (
  <span className="absolute left-2.5 inline-flex size-4 items-center justify-center">
    {children}
  </span>
)

type DropdownMenuSubTriggerProps = ComponentProps<typeof Primitive.SubTrigger> & { inset?: boolean }

export const DropdownMenuSubTrigger = ({
  inset = false,
  className,
  children,
  ...rest
}: DropdownMenuSubTriggerProps) => (
  <Primitive.SubTrigger
    data-slot="dropdown-menu-sub-trigger"
    className={cn(menuItemClass, menuSubTriggerOpenClass, inset && menuItemInsetClass, className)}
    {...rest}
  >
    {children}
    <Icon name="chevron-right" size={16} className="ml-auto" />
  </Primitive.SubTrigger>
)

export const DropdownMenuSwitchItem = ({
  checked,
  className,
  children,
  ...rest
}: ComponentProps<typeof Primitive.CheckboxItem>) => (
  <Primitive.CheckboxItem
    data-slot="dropdown-menu-switch-item"
    checked={checked}
    className={cn(menuItemClass, className)}
    {...rest}
  >
    {children}
    <SwitchMark checked={checked === true} size="sm" className="ml-auto" />
  </Primitive.CheckboxItem>
)
