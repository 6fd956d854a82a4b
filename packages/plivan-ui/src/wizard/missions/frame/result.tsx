import type { ReactNode } from 'react'
import { Icon } from '../../../kit/look/icon.tsx'
import { ListRow } from '../../../kit/tables/row.tsx'

interface DoneCardProps {
  title: string
  sub?: string | undefined
}

/** Says what a step has done. */
const DoneCard = ({ title, sub }: DoneCardProps) => (
  <div className="flex items-center gap-3.5">
    <span
      aria-hidden
      className="flex size-9 shrink-0 items-center justify-center rounded-pill bg-green-tint text-green-text"
    >
      <Icon name="check" size={18} strokeWidth={2.4} />
    </span>
    <div className="min-w-0">
      <h3 className="text-22 font-medium [overflow-wrap:anywhere]">{title}</h3>
      {sub && <p className="text-14 [overflow-wrap:anywhere] text-ink-3">{sub}</p>}
    </div>
  </div>
)

/** The outcome of a step, with its details below. */
export const DoneView = ({ children, ...card }: DoneCardProps & { children?: ReactNode }) => (
  <div className="flex min-h-0 flex-1 [scrollbar-gutter:stable] flex-col gap-6 overflow-y-auto py-6 pr-4 pl-6">
    <DoneCard {...card} />
    {children}
  </div>
)

interface MissionListRowProps {
  leading: ReactNode
  title: string
  sub?: string | undefined
  right?: ReactNode
}

export const MissionListRow = (props: MissionListRowProps) => (
  <ListRow className="min-h-12" {...props} />
)
