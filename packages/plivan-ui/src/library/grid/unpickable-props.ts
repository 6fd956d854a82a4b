import { cn } from '../../lib/cn.ts'

/** While the operator selects items, disables a tile that cannot be selected. */
export const unpickableProps = (isOut: boolean) => ({
  inert: isOut,
  className: cn('transition-opacity', isOut && 'opacity-38'),
})
