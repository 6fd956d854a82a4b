import type { ReactNode } from 'react'
import { Link } from 'react-router'
import { cn } from '../lib/cn.ts'

export interface Crumb {
  label: ReactNode
  title?: string
  /** The path that an earlier crumb links to. Without it, the crumb calls `onSelect`. */
  to?: string
  onSelect?: () => void
}

interface CrumbsProps {
  items: readonly Crumb[]
  trailing?: ReactNode
  /** Keeps the crumbs on one line and truncates the name of the current page. */
  nowrap?: boolean
}

/** Truncates the long name of a parent page, so that the current one has room. */
const linkClass =
  'max-w-72 min-w-0 truncate rounded-4 text-ink-3 transition-colors duration-micro hover:text-ink-1'

/** Links to the parent pages. The last crumb is the current page. */
export const Crumbs = ({ items, trailing, nowrap = false }: CrumbsProps) => (
  <nav
    data-slot="crumbs"
    aria-label="Breadcrumb"
    className={cn(
      'flex min-w-0 items-center gap-x-2 text-24 font-semibold',
      !nowrap && 'flex-wrap',
    )}
  >
    {items.map((crumb, place) => (
      // Keyed by index, so that a crumb keeps its element when its name changes.
      <CrumbAt key={place} crumb={crumb} place={place} here={place === items.length - 1} />
    ))}
    {trailing}
  </nav>
)

interface CrumbAtProps {
  crumb: Crumb
  place: number
  here: boolean
}

const CrumbAt = ({ crumb, place, here }: CrumbAtProps) => (
  <>
    {place > 0 && (
      <span aria-hidden className="font-normal text-ink-4">
        /
      </span>
    )}
    {here ? (
      <span
        data-slot="crumb-here"
        aria-current="page"
        title={crumb.title}
        className="min-w-0 truncate"
      >
        {crumb.label}
      </span>
    ) : (
      <Ancestor {...crumb} />
    )}
  </>
)

const Ancestor = ({ label, title, to, onSelect }: Crumb) =>
  to === undefined ? (
    <button
      type="button"
      data-slot="crumb"
      title={title}
      className={linkClass}
      onClick={() => onSelect?.()}
    >
      {label}
    </button>
  ) : (
    <Link data-slot="crumb" to={to} title={title} className={linkClass}>
      {label}
    </Link>
  )
