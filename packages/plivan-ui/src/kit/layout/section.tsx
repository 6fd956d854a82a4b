import type { ComponentProps, ReactNode } from 'react'
import { cn } from '../../lib/cn.ts'

type SectionTitleProps = ComponentProps<'div'> & { meta?: ReactNode; actions?: ReactNode }

/** The heading of a page's section. `meta` and `actions` are shown at the right end. */
export const SectionTitle = ({
  meta,
  actions,
  className,
  children,
  ...rest
}: SectionTitleProps) => (
  <div
    data-slot="section-title"
    className={cn('mt-6 mb-3 flex min-w-0 items-center gap-2.5', className)}
    {...rest}
  >
    <h2 className="min-w-0 text-16 font-semibold text-ink-1">{children}</h2>
    {(meta || meta === 0) && (
      <span data-slot="section-meta" className="ml-auto shrink-0 text-13 text-ink-3">
        {meta}
      </span>
    )}
    {actions && (
      <div
        data-slot="section-actions"
        className={cn('flex shrink-0 items-center gap-2', !meta && 'ml-auto')}
      >
        {actions}
      </div>
    )}
  </div>
)

type SectionHeadProps = {
  title: ReactNode
  meta?: ReactNode
  right?: ReactNode
  /** Omits the space above, for the first section of a page. */
  first?: boolean
}

/** The heading of a list, with a count or a similar note after the title. */
export const SectionHead = ({ title, meta, right, first = false }: SectionHeadProps) => (
  <SectionTitle
    meta={meta}
    actions={right}
    className={cn(
      'min-h-[30px] *:data-[slot=section-actions]:ml-auto *:data-[slot=section-meta]:ml-0',
      first && 'mt-0',
    )}
  >
    {title}
  </SectionTitle>
)
