import type { ReactNode } from 'react'
import { cn } from '../../lib/cn.ts'

/** The properties shared by the rows of bar lists and thin bars. */
export interface ShareRow {
  /** Unique within the list. */
  id: string
  label: string
  /** How much of the track is filled, in percent. */
  share: number
  /** A small picture or an icon tile before the label. */
  leading?: ReactNode
  /** The tooltip. */
  title?: string
  /** Makes the row a button. */
  onSelect?: () => void
}

type ShareRowFrameProps = Pick<ShareRow, 'title' | 'onSelect'> & {
  className: string
  /** Classes added if the row can be pressed. */
  pressClass: string
  children: ReactNode
}

export const ShareRowFrame = ({
  title,
  onSelect,
  className,
  pressClass,
  children,
}: ShareRowFrameProps) =>
  onSelect ? (
    <button
      type="button"
      title={title}
      onClick={onSelect}
      className={cn('w-full text-left', className, pressClass)}
    >
      {children}
    </button>
  ) : (
    <div title={title} className={className}>
      {children}
    </div>
  )
