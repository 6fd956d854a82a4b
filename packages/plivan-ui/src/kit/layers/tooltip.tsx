import { Tooltip as Primitive } from 'radix-ui'
import type { ComponentProps } from 'react'
import { cn } from '../../lib/cn.ts'
import './layer-motion.css'

export const TooltipProvider = Primitive.Provider
export const Tooltip = Primitive.Root
export const TooltipTrigger = Primitive.Trigger

const MOTION = [
  'origin-(--radix-tooltip-content-transform-origin)',
  'data-[side=bottom]:[--tip-from:0_-4px] data-[side=left]:[--tip-from:4px_0] data-[side=right]:[--tip-from:-4px_0] data-[side=top]:[--tip-from:0_4px]',
  'animate-[tip-in_150ms_both] data-[state=closed]:animate-[tip-out_150ms_both]',
]

export const TooltipContent = ({
  sideOffset = 6,
  className,
  children,
  ...rest
}: ComponentProps<typeof Primitive.Content>) => (
  <Primitive.Portal>
    <Primitive.Content
      data-slot="tooltip-content"
      sideOffset={sideOffset}
      className={cn(
        'z-50 w-fit max-w-tip rounded-10 bg-bg-6 px-3 py-[7px] text-13 text-balance text-ink-1 shadow-pop',
        ...MOTION,
        className,
      )}
      {...rest}
    >
      {children}
      <Primitive.Arrow asChild>
        {/* As high as the visible part of the tip, because the primitive adds this height to the
            bubble's distance. */}
        <span className="relative block h-1 w-2.5">
          <span className="absolute -top-[7px] left-0 size-2.5 rotate-45 rounded-2 bg-bg-6" />
        </span>
      </Primitive.Arrow>
    </Primitive.Content>
  </Primitive.Portal>
)
