import type { ComponentProps } from 'react'
import { cn } from '../../lib/cn.ts'
import { Icon, type IconName } from '../look/icon.tsx'

type FilterButtonProps = Omit<ComponentProps<'button'>, 'value'> & {
  icon: IconName
  /** The name of the filter. */
  name: string
  value: string
  /** Whether the filter is active. */
  on?: boolean
}

/** Opens a filter's menu and shows the filter's current value. */
export const FilterButton = ({
  icon,
  name,
  value,
  on = false,
  className,
  ...rest
}: FilterButtonProps) => (
  <button
    type="button"
    data-slot="filter-button"
    data-on={on || undefined}
    className={cn(
      'group/filter inline-flex h-[30px] max-w-72 shrink-0 items-center gap-1.5 rounded-sm px-2.5 text-13 transition-colors duration-micro select-none',
      on
        ? 'bg-blue-tint text-ink-2 [&>svg]:text-blue-text'
        : 'text-ink-3 hover:bg-glass-1 data-[state=open]:bg-glass-2',
      className,
    )}
    {...rest}
  >
    <Icon name={icon} size={14} data-slot="filter-icon" />
    {name}
    {value && (
      <span
        data-slot="filter-value"
        className="max-w-(--filter-value) min-w-0 truncate font-medium text-ink-1"
      >
        {value}
      </span>
    )}
    <Icon
      name="chevron-down"
      size={14}
      className="transition-transform duration-micro group-data-[state=open]/filter:rotate-180"
    />
  </button>
)

/**
 * Focuses the first filter after all have been cleared, since the button that cleared them may be
 * gone.
 */
export const focusFirstFilter = (within: ParentNode = document) =>
  within.querySelector<HTMLElement>('[data-slot=filter-button]')?.focus()
