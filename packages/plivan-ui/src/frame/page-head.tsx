import type { ComponentProps, ReactNode } from 'react'
import { Link } from 'react-router'
import { Button } from '../kit/buttons/button.tsx'
import { Icon } from '../kit/look/icon.tsx'
import { cn } from '../lib/cn.ts'
import { type Crumb, Crumbs } from './crumbs.tsx'

type PageHeadProps = Omit<ComponentProps<'header'>, 'title'> & {
  title?: ReactNode
  /** The parent pages and the current one, shown instead of a title. */
  crumbs?: readonly Crumb[]
  crumbsTrailing?: ReactNode
  sub?: ReactNode
  back?: ReactNode
  actions?: ReactNode
}

/** The head of every page: its title, the way back and its actions. */
export const PageHead = ({
  title,
  crumbs,
  crumbsTrailing,
  sub,
  back,
  actions,
  className,
  children,
  ...rest
}: PageHeadProps) => (
  <header
    data-slot="page-head"
    className={cn('mb-6 flex min-h-10 flex-wrap items-start gap-x-4 gap-y-3', className)}
    {...rest}
  >
    <div data-slot="page-lead" className="flex min-w-0 flex-1 basis-56 items-start gap-1">
      {back}
      <div className="min-w-0 flex-1">
        {crumbs ? (
          <Crumbs items={crumbs} trailing={crumbsTrailing} />
        ) : (
          title && (
            <h1 data-slot="page-title" className="text-24 font-semibold wrap-break-word">
              {title}
            </h1>
          )
        )}
        {sub && (
          <p data-slot="page-sub" className="text-14 text-ink-3">
            {sub}
          </p>
        )}
        {children}
      </div>
    </div>
    {actions && (
      <div
        data-slot="page-actions"
        className="flex max-w-full shrink-0 flex-wrap items-center gap-2"
      >
        {actions}
      </div>
    )}
  </header>
)

type PageBackProps = ComponentProps<typeof Link> & { label: string }

/** Shifted to the left, so that the arrow lines up with the column's edge. */
export const PageBack = ({ label, className, ...rest }: PageBackProps) => (
  <Button
    asChild
    variant="ghost"
    size="icon-sm"
    title={label}
    aria-label={label}
    className={cn('-ml-2', className)}
  >
    <Link {...rest}>
      <Icon name="arrow-left" />
    </Link>
  </Button>
)
