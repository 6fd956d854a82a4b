import { Collapsible } from 'radix-ui'
import type { ComponentProps, ReactNode } from 'react'
import { cn } from '../../lib/cn.ts'
import './disclosure.css'
import { Icon, type IconName } from '../look/icon.tsx'
import { type Tone, toneTextClass } from '../look/tones.ts'

type DisclosureProps = Omit<ComponentProps<typeof Collapsible.Root>, 'title'> & {
  icon?: IconName
  /** The colour of the icon. */
  tone?: Tone
  title: ReactNode
}

/** A row that expands to show its children below, each on its own line. */
export const Disclosure = ({
  icon,
  tone,
  title,
  className,
  children,
  ...rest
}: DisclosureProps) => (
  <Collapsible.Root
    data-slot="disclosure"
    className={cn('rounded-md bg-glass-1', className)}
    {...rest}
  >
    <Collapsible.Trigger className="flex h-11 w-full items-center gap-2.5 rounded-md px-3.5 text-left text-14 font-medium text-ink-1 -outline-offset-2 transition-colors duration-micro hover:bg-glass-1">
      {icon && <Icon name={icon} size={16} className={tone ? toneTextClass(tone) : 'text-ink-3'} />}
      <span className="min-w-0 flex-1 truncate">{title}</span>
      <Chevron size={16} />
    </Collapsible.Trigger>
    <Collapsible.Content className="disclosure-content">
      <div className="mx-3.5 mb-1 divide-y divide-line-1 border-t border-line-1 text-13 *:py-[9px]">
        {children}
      </div>
    </Collapsible.Content>
  </Collapsible.Root>
)

type DisclosureLineProps = Omit<ComponentProps<typeof Collapsible.Root>, 'title'> & {
  /** Text before the part that can be pressed. */
  before?: ReactNode
  title: ReactNode
}

/** A disclosure within a line of small text, such as "Done in 45s · 3 updates". */
export const DisclosureLine = ({
  before,
  title,
  className,
  children,
  ...rest
}: DisclosureLineProps) => (
  <Collapsible.Root
    data-slot="disclosure-line"
    className={cn('text-12 text-ink-3', className)}
    {...rest}
  >
    {before}
    <Collapsible.Trigger className="font-medium text-ink-2 hover:text-ink-1">
      {title} <Chevron size={12} />
    </Collapsible.Trigger>
    <Collapsible.Content className="disclosure-content">{children}</Collapsible.Content>
  </Collapsible.Root>
)

/** Follows the `data-state` of its own row only, since the surrounding sheet or dialog has one too. */
const Chevron = ({ size }: { size: 12 | 16 }) => (
  <Icon
    name="chevron-down"
    size={size}
    className="text-ink-3 transition-transform duration-panel [[data-state=open]>&]:rotate-180"
  />
)
