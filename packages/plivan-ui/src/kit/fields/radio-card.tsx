import { RadioGroup as Primitive } from 'radix-ui'
import type { ComponentProps, ReactNode } from 'react'
import { cn } from '../../lib/cn.ts'
import { RadioRing } from './radio-group.tsx'

export const RadioCardGroup = ({ className, ...rest }: ComponentProps<typeof Primitive.Root>) => (
  <Primitive.Root
    data-slot="radio-card-group"
    className={cn('flex flex-col gap-3.5', className)}
    {...rest}
  />
)

type RadioCardProps = Omit<ComponentProps<typeof Primitive.Item>, 'title'> & {
  title: ReactNode
  description?: ReactNode
  right?: ReactNode
  icon?: ReactNode
  /** The address of a small picture. */
  thumbnail?: string
}

export const RadioCard = ({
  title,
  description,
  right,
  icon,
  thumbnail,
  className,
  children,
  ...rest
}: RadioCardProps) => (
  <Primitive.Item
    data-slot="radio-card"
    className={cn(
      'group/card flex w-full items-center gap-3 rounded-md p-3.5 py-3 text-left inset-shadow-[0_0_0_1px_var(--color-line-2)] transition-colors duration-micro hover:bg-glass-1',
      'data-[state=checked]:bg-blue-tint data-[state=checked]:inset-shadow-ring-select',
      'disabled:pointer-events-none disabled:opacity-40',
      thumbnail && 'p-2 pr-3.5',
      !thumbnail && Boolean(icon) && 'items-start',
      className,
    )}
    {...rest}
  >
    <Leading thumbnail={thumbnail} icon={icon} />
    <span className="flex min-w-0 flex-1 flex-col">
      <span className="text-14 font-medium text-ink-1">{title}</span>
      {description && <span className="text-12 text-ink-3">{description}</span>}
      {children}
    </span>
    {right && <span className="shrink-0">{right}</span>}
  </Primitive.Item>
)

function Leading({ thumbnail, icon }: Pick<RadioCardProps, 'thumbnail' | 'icon'>) {
  if (thumbnail) {
    return (
      <img
        data-slot="radio-card-thumbnail"
        src={thumbnail}
        alt=""
        aria-hidden
        draggable={false}
        className="h-14 w-10 shrink-0 rounded-sm object-cover"
      />
    )
  }
  if (icon) {
    return (
      <span
        data-slot="radio-card-icon"
        aria-hidden
        className="flex h-5 shrink-0 items-center text-ink-3 group-data-[state=checked]/card:text-blue-text"
      >
        {icon}
      </span>
    )
  }
  return <RadioRing />
}
