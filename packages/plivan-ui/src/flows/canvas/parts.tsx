import type { ReactNode } from 'react'
import { Card, CardTitle } from '../../kit/layout/card.tsx'
import { Badge } from '../../kit/look/badge.tsx'
import { Icon, type IconName } from '../../kit/look/icon.tsx'
import { StatusDot } from '../../kit/progress/status-dot.tsx'
import { cn } from '../../lib/cn.ts'
import { STEP_LOOK } from '../records/flow-words.ts'
import type { PageStep } from '../records/page-flow.ts'

interface PanelProps {
  title: string
  badge?: string
  /** The kind of step that the panel is for. */
  kind: PageStep['t']
  /** Stays visible while the content scrolls. */
  footer?: ReactNode
  children: ReactNode
}

/** The card beside the steps that shows the open step. */
export const Panel = ({ title, badge, kind, footer, children }: PanelProps) => (
  <Card role="region" aria-label={title} className="min-h-0">
    <div className="flex min-h-12 shrink-0 items-center gap-2.5 px-4 pt-2">
      <Icon name={STEP_LOOK[kind].icon} size={16} className="text-ink-3" />
      <CardTitle className="flex-1 truncate">{title}</CardTitle>
      {badge && <Badge>{badge}</Badge>}
    </div>
    <div className="flex min-h-0 flex-col gap-3 overflow-y-auto px-4 pt-2 pb-px last:pb-4">
      {children}
    </div>
    {footer && <div className="flex shrink-0 flex-col gap-2 px-4 pt-3 pb-4">{footer}</div>}
  </Card>
)

/** A muted note about the content above it. */
export const Bench = ({ icon, children }: { icon: IconName; children: ReactNode }) => (
  <p className="flex items-start gap-2 text-13 text-ink-3">
    <Icon name={icon} size={14} className="mt-0.5" />
    <span className="min-w-0">{children}</span>
  </p>
)

/** `code` sets the value in a monospaced font, for the names of events. */
export type KeyValue = readonly [label: string, value: string, look?: 'code']

/** The facts about a step, each with a label. */
export const KeyValues = ({ rows }: { rows: readonly KeyValue[] }) => (
  <dl className="text-13">
    {rows.map(([label, value, look]) => (
      <div
        key={label}
        className="flex min-h-10 items-center justify-between gap-4 border-line-1 py-1.5 not-first:border-t"
      >
        <dt className="shrink-0 text-ink-3">{label}</dt>
        <dd
          className={cn(
            'min-w-0 text-right wrap-break-word text-ink-1',
            look === 'code' ? 'font-mono text-12' : 'font-medium',
          )}
        >
          {value}
        </dd>
      </div>
    ))}
  </dl>
)

export const FlowStatusLabel = ({ live, label }: { live: boolean; label: string }) => (
  <span className="inline-flex items-center gap-1.5">
    <StatusDot tone={live ? 'green' : 'neutral'} />
    {label}
  </span>
)

interface ChannelIconsProps {
  channels: readonly { id: string; ico: IconName; label: string }[]
}

export const ChannelIcons = ({ channels }: ChannelIconsProps) => (
  <span className="inline-flex items-center gap-1.5">
    {channels.map(({ id, ico, label }) => (
      <Icon key={id} name={ico} size={14} title={label} />
    ))}
  </span>
)
