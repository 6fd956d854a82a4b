import type { ReactNode } from 'react'
import { Icon } from '../../../kit/look/icon.tsx'
import { cn } from '../../../lib/cn.ts'

interface ThumbProps {
  title: string
  removeLabel: string
  disabled: boolean
  onRemove: () => void
  className?: string
  children: ReactNode
}

/** The thumbnail of an attachment to a new chat, with a button that removes it. */
export const Thumb = ({
  title,
  removeLabel,
  disabled,
  onRemove,
  className,
  children,
}: ThumbProps) => (
  <span
    title={title}
    className={cn('group/thumb relative block size-16 shrink-0 rounded-md bg-glass-2', className)}
  >
    {children}
    {/* Always visible on touch screens, where a press next to it opens something else. */}
    <button
      type="button"
      data-remove
      aria-label={removeLabel}
      title={removeLabel}
      disabled={disabled}
      onClick={onRemove}
      className="absolute top-1 right-1 flex size-5 items-center justify-center rounded-pill bg-black/65 text-white opacity-0 transition-[opacity,background-color] duration-micro group-hover/thumb:opacity-100 hover:bg-black/85 focus-visible:opacity-100 disabled:invisible any-pointer-coarse:opacity-100"
    >
      <Icon name="x" size={12} />
    </button>
  </span>
)
