import { Popover as Primitive } from 'radix-ui'
import type { ComponentProps } from 'react'
import { cn } from '../../lib/cn.ts'
import { focusBackIfLost, rememberOpener } from './focus-back.ts'
import { menuAnimationClass, menuSurfaceClass, pressShieldClass } from './layer-class.ts'

export const Popover = Primitive.Root
export const PopoverTrigger = Primitive.Trigger
export const PopoverAnchor = Primitive.Anchor

/** The minimum distance between a popover and the window's edges, in px. */
export const POPOVER_WINDOW_GAP = 8

const PADDINGS = { none: '', sm: 'p-[5px]', md: 'p-4' }
const WIDTHS = {
  auto: 'w-max max-w-(--radix-popover-content-available-width)',
  pop: 'w-pop',
  trigger: 'w-(--radix-popover-trigger-width)',
}
const SURFACES = { frost: menuSurfaceClass, raised: 'rounded-md bg-bg-4 shadow-pop' }

type PopoverContentProps = ComponentProps<typeof Primitive.Content> & {
  padding?: keyof typeof PADDINGS
  width?: keyof typeof WIDTHS
  surface?: keyof typeof SURFACES
  /**
   * False if something on the page must stay usable while the popover is open, such as the text
   * field that a list belongs to.
   */
  shield?: boolean
}

export function PopoverContent({
  align = 'center',
  sideOffset = 8,
  collisionPadding = POPOVER_WINDOW_GAP,
  padding = 'md',
  width = 'auto',
  surface = 'frost',
  shield = true,
  onOpenAutoFocus,
  onCloseAutoFocus,
  className,
  ...rest
}: PopoverContentProps) {
  const content = (
    <Primitive.Content
      data-slot="popover-content"
      align={align}
      sideOffset={sideOffset}
      collisionPadding={collisionPadding}
      onOpenAutoFocus={(event) => {
        rememberOpener(event)
        onOpenAutoFocus?.(event)
      }}
      onCloseAutoFocus={(event) => {
        onCloseAutoFocus?.(event)
        if (!event.defaultPrevented) focusBackIfLost(event)
      }}
      className={cn(
        'z-50 max-h-(--radix-popover-content-available-height) origin-(--radix-popover-content-transform-origin) overflow-x-hidden overflow-y-auto text-14 text-ink-1 outline-none',
        menuAnimationClass,
        SURFACES[surface],
        PADDINGS[padding],
        WIDTHS[width],
        className,
      )}
      {...rest}
    />
  )
  return (
    <Primitive.Portal>
      {shield ? <div className={pressShieldClass}>{content}</div> : content}
    </Primitive.Portal>
  )
}
