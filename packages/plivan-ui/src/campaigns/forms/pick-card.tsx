import type { ComponentProps, ReactNode } from 'react'
import { RadioGroupItem } from '../../kit/fields/radio-group.tsx'
import { Icon, type IconName } from '../../kit/look/icon.tsx'
import { cn } from '../../lib/cn.ts'

type PickCardProps = Omit<ComponentProps<typeof RadioGroupItem>, 'title'> & {
  icon?: IconName
  title: ReactNode
  sub: ReactNode
}

/** A radio button that looks like a card. */
export const PickCard = ({ icon, title, sub, className, ...rest }: PickCardProps) => (
  <RadioGroupItem
    className={cn(
      'group/pick flex min-w-0 flex-col rounded-md p-3.5 py-3 inset-shadow-[0_0_0_1px_var(--color-line-2)] transition-colors duration-micro hover:bg-glass-1',
      'data-[state=checked]:bg-blue-tint data-[state=checked]:inset-shadow-ring-select',
      className,
    )}
    {...rest}
  >
    {icon && (
      <Icon
        name={icon}
        size={16}
        className="mb-2.5 text-ink-3 group-data-[state=checked]/pick:text-blue-text"
      />
    )}
    <span className="max-w-full truncate text-14 font-medium text-ink-1">{title}</span>
    <span className="max-w-full truncate text-12 text-ink-3">{sub}</span>
  </RadioGroupItem>
)
