import { cn } from '../../lib/cn.ts'

/** For a tile that cannot be picked while the operator picks: neither pointer nor keys reach it. */
export const unpickableProps = (isOut: boolean) => ({
  inert: isOut,
  className: cn('transition-opacity', isOut && 'opacity-38'),
})
