import { clipBySlot, type ClipSlot } from '../../../frame/first-pages/clips/clip-by-slot.ts'
import { ExampleClip } from '../../../frame/first-pages/clips/example-clip.tsx'
import { Icon } from '../../../kit/look/icon.tsx'
import { cn } from '../../../lib/cn.ts'
import type { FirstRun } from '../../entry/first-run.ts'
import { START_COPY } from '../company-copy.ts'

const COPY = START_COPY.steps.chat

/** The two outer clips tilt away from the middle one. */
const PRODUCT_STACK: readonly (readonly [ClipSlot, string])[] = [
  ['kitchen-photo', '-rotate-8 translate-x-10'],
  ['home-in-use', 'rotate-8 -translate-x-10 order-last'],
  ['zorvel-tilt', 'z-1 scale-110'],
]

const CLIP = 'h-[258px] w-[145px] rounded-md shadow-pop'

/** Illustrates the result of a first step. */
export function StepVisual({ id }: { id: FirstRun['steps'][number]['id'] }) {
  switch (id) {
    case 'product':
      return (
        <div aria-hidden className="flex shrink-0 items-center px-4">
          {PRODUCT_STACK.map(([slot, place]) => {
            const clip = clipBySlot(slot)
            return (
              clip && (
                <img
                  key={slot}
                  src={clip.poster}
                  alt=""
                  className={cn('h-[200px] w-[112px] rounded-md object-cover shadow-pop', place)}
                />
              )
            )
          })}
        </div>
      )
    case 'video':
      return (
        <div className="flex shrink-0 gap-3">
          <ExampleClip slot="zorvel-hold-talk" className={CLIP} />
          <ExampleClip slot="kitchen-tilt" className={cn(CLIP, '@max-[1052px]:hidden')} />
        </div>
      )
    case 'chat':
      return (
        <div aria-hidden className="flex w-[260px] shrink-0 flex-col gap-3 text-13">
          <span className="max-w-[85%] self-end rounded-lg rounded-br-xs bg-glass-3 px-4 py-2.5 light:bg-blue-tint">
            {COPY.asked}
          </span>
          <span className="flex items-center gap-2 text-ink-2">
            <Icon name="sparkle" size={16} className="text-blue" />
            {COPY.answer}
          </span>
        </div>
      )
    case 'meta':
      return (
        <span
          aria-hidden
          className="flex size-20 shrink-0 items-center justify-center rounded-lg bg-white text-[#0866ff] shadow-pop"
        >
          <Icon name="meta" size={36} />
        </span>
      )
  }
}
