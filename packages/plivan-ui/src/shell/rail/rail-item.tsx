import { Link } from 'react-router'
import { type NavItem, navTarget } from '../../frame/nav-items.ts'
import { SHELL_COPY } from '../../frame/shell-copy.ts'
import { toast } from '../../kit/layers/toast.tsx'
import { Icon } from '../../kit/look/icon.tsx'
import { cn } from '../../lib/cn.ts'
import { num } from '../../lib/figures.ts'
import { taskSourceState } from '../../work/start/task-source.ts'
import { loadPageAt } from '../routes.tsx'

/**
 * The classes of a rail item. If there is too little room, all items shrink slightly. In a low
 * window they also lose their labels, and only then does the list scroll.
 */
export const railCellClass =
  'group relative flex w-full min-h-11 shrink basis-nav flex-col items-center justify-center gap-[3px] rounded-md pt-1 text-11 font-medium text-ink-3 -outline-offset-2 low:min-h-8 low:basis-9 low:pt-0'

interface RailItemProps {
  item: NavItem
  active: boolean
  count?: number
  lastChat?: string | null
}

export function RailItem({ item, active, count = 0, lastChat = null }: RailItemProps) {
  if (item.soonTitle !== undefined) return <SoonRailItem item={item} active={active} />
  const to = navTarget(item, lastChat)
  // Preloads the page, so that it is not empty when it opens. If this fails, the click tries again.
  const prepare = () => void loadPageAt(to).catch(() => {})
  return (
    <Link
      to={to}
      onPointerEnter={prepare}
      onFocus={prepare}
      state={to === item.to ? undefined : taskSourceState('tasks_list', { resumeChat: true })}
      title={item.title}
      aria-current={active ? 'page' : undefined}
      data-testid={item.testId}
      className={cn(
        railCellClass,
        'transition-colors duration-micro',
        active ? 'text-blue-text' : 'hover:text-ink-1',
      )}
    >
      <ItemFace item={item} />
      {count > 0 && (
        <span
          title={item.countTitle}
          data-testid={`nav-count-${item.key}`}
          className={cn(
            'absolute top-1.5 left-1/2 flex h-4 min-w-4 items-center justify-center rounded-pill bg-accent px-1 text-10 font-semibold text-white tabular-nums ring-2 ring-bg-1 low:top-0.5',
            // Long counts stay further left, because the rail would cut them off.
            count < 1000 && 'ml-1.5',
          )}
        >
          {num(count)}
          <span className="sr-only">, {item.countTitle}</span>
        </span>
      )}
      {active && <ActiveBar />}
    </Link>
  )
}

/** A rail item for an area that is not available yet. Clicking it only shows a toast. */
const SoonRailItem = ({ item, active }: Pick<RailItemProps, 'item' | 'active'>) => (
  <button
    type="button"
    aria-disabled
    aria-current={active ? 'page' : undefined}
    title={item.soonTitle}
    data-testid={item.testId}
    className={cn(railCellClass, active && 'text-blue-text')}
    // With an id, further clicks replace the toast instead of adding more.
    onClick={() => toast(item.soonToast ?? item.soonTitle, { id: `${item.testId}-soon` })}
  >
    <span className="flex max-w-full flex-col items-center gap-[3px] opacity-50">
      <ItemFace item={item} />
    </span>
    <SoonTag title={item.soonTitle} testId={`nav-soon-${item.key}`} />
    {active && <ActiveBar />}
  </button>
)

const ItemFace = ({ item }: { item: NavItem }) => (
  <>
    <Icon name={item.icon} size={20} />
    <span className="max-w-full truncate px-0.5 low:sr-only">{item.label}</span>
  </>
)

const SoonTag = ({ title, testId }: { title?: string; testId: string }) => (
  <span
    title={title}
    data-testid={testId}
    className="absolute top-1 left-1/2 ml-0.5 rounded-xs bg-bg-1 bg-linear-to-r from-glass-2 to-glass-2 px-1 text-10 text-ink-2"
  >
    {SHELL_COPY.nav.soon}
  </span>
)

const ActiveBar = () => (
  <span
    aria-hidden
    className="absolute -bottom-px h-0.5 w-4 animate-tab-bar rounded-pill bg-blue shadow-[0_0_8px_var(--color-blue)]"
  />
)
