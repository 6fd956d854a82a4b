import type { ComponentProps, ReactNode } from 'react'
import { cn } from '../../lib/cn.ts'

type InputGroupProps = ComponentProps<'div'> & {
  icon?: ReactNode
  /** A short text such as a currency sign. Not shown together with an icon. */
  prefix?: string
  suffix?: string
  /** A control inside the right edge, such as a button that reveals a password. */
  action?: ReactNode
}

/** Room for a prefix of one, two or three letters, such as "$", "kr" and "CHF". */
const PREFIX_ROOM = ['[&_input]:pl-[29px]', '[&_input]:pl-[39px]', '[&_input]:pl-[49px]']

const DECORATION = 'pointer-events-none absolute inset-y-0 flex items-center text-ink-3'

/** Shows an icon, a short text or a control inside the edges of an input. */
export const InputGroup = ({
  icon,
  prefix,
  suffix,
  action,
  className,
  children,
  ...rest
}: InputGroupProps) => (
  <div
    data-slot="input-group"
    className={cn(
      'relative h-fit w-full min-w-0',
      icon ? '[&_input]:pl-9' : prefix && PREFIX_ROOM[Math.min(prefix.length, 3) - 1],
      action ? '[&_input]:pr-11' : '',
      className,
    )}
    {...rest}
  >
    {children}
    {icon ? (
      <span className={cn(DECORATION, 'left-3 [&_svg]:size-4')}>{icon}</span>
    ) : (
      prefix && <span className={cn(DECORATION, 'left-3 text-14')}>{prefix}</span>
    )}
    {suffix && <span className={cn(DECORATION, 'right-3 text-13')}>{suffix}</span>}
    {action && <span className="absolute inset-y-0 right-1.5 flex items-center">{action}</span>}
  </div>
)
