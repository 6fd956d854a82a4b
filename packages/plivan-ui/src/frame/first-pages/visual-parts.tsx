import type { ComponentProps, ReactNode } from 'react'
import { Icon, type IconName } from '../../kit/look/icon.tsx'
import { cn } from '../../lib/cn.ts'
import type { ClipSlot } from './clips/clip-by-slot.ts'
import { ExampleClip } from './clips/example-clip.tsx'

/** An illustration of the area in use. Screen readers announce only its label. */
export const Visual = ({
  label,
  className,
  ...rest
}: ComponentProps<'div'> & { label: string }) => (
  <div role="img" aria-label={label} className={cn('flex flex-col gap-3', className)} {...rest} />
)

/** A box that groups several parts of the illustration. */
export const Board = ({ title, children }: { title?: string; children: ReactNode }) => (
  <div className="rounded-14 bg-glass-1 p-4">
    {title && <div className="mb-2.5 text-13 font-semibold text-ink-2">{title}</div>}
    {children}
  </div>
)

interface StepChipProps {
  lead: ReactNode
  line: string
  name: string
  tone?: 'purple'
  className?: string
  children?: ReactNode
}

/** A step on the way to an ad. */
export const StepChip = ({ lead, line, name, tone, className, children }: StepChipProps) => (
  <div
    className={cn(
      'flex min-w-0 flex-1 items-center gap-3 rounded-md p-2 pr-3',
      tone === 'purple' ? 'bg-purple-tint text-purple-text' : 'bg-glass-1',
      className,
    )}
  >
    {lead}
    <div className="min-w-0 flex-1">
      <div className={cn('truncate text-12', !tone && 'text-ink-3')}>{line}</div>
      <div className="truncate text-14 font-semibold text-ink-1">{name}</div>
    </div>
    {children}
  </div>
)

export const ChipPhoto = ({ slot }: { slot: ClipSlot }) => (
  <ExampleClip slot={slot} className="size-11 shrink-0 rounded-sm" />
)

export const ChipIcon = ({ name, className }: { name: IconName; className?: string }) => (
  <span className="flex size-11 w-8 shrink-0 items-center justify-end">
    <Icon name={name} size={20} className={className} />
  </span>
)

export const ChipArrow = () => <Icon name="arrow-right" size={18} className="shrink-0 text-ink-3" />

interface ClipFigureProps {
  slot: ClipSlot
  /** Content drawn over the clip. */
  over?: ReactNode
  dimmed?: boolean
  className?: string
  children: ReactNode
}

export const ClipFigure = ({ slot, over, dimmed, className, children }: ClipFigureProps) => (
  <figure className="min-w-0">
    <div className={cn('relative overflow-hidden rounded-md bg-glass-2', className)}>
      <ExampleClip
        slot={slot}
        className={cn('absolute inset-0 size-full', dimmed && 'brightness-60')}
      />
      {over}
    </div>
    {children}
  </figure>
)

export const Caption = ({ name, line }: { name: string; line: string }) => (
  <figcaption className="mt-2">
    <b className="block truncate text-13 font-semibold">{name}</b>
    <span className="block truncate text-12 text-ink-3">{line}</span>
  </figcaption>
)

const PILL_TONES = { ok: 'text-[#8fe0b1]', run: 'text-[#9dbfff]', rank: 'text-[#e9cf83]' }

interface ClipPillProps {
  tone?: keyof typeof PILL_TONES
  icon?: IconName
  children: ReactNode
}

/** The state of a clip, at its top left. */
export const ClipPill = ({ tone, icon, children }: ClipPillProps) => (
  <span
    className={cn(
      'absolute top-2.5 left-2.5 flex h-5.5 items-center gap-1 rounded-pill bg-black/65 px-2 text-11 font-semibold',
      tone ? PILL_TONES[tone] : 'text-white',
    )}
  >
    {icon && <Icon name={icon} size={11} />}
    {children}
  </span>
)
