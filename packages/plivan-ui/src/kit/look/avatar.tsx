import type { ComponentProps } from 'react'
import { cn } from '../../lib/cn.ts'
import { initialsOf } from '../../lib/initials.ts'
import { useFailedFiles } from '../media/failed-files.ts'
import { AVATAR_FILL } from './style-fragments.ts'

const SIZES = {
  sm: 'size-6 text-10',
  md: 'size-9 text-13',
  rail: 'size-8 text-12',
}

type AvatarProps = ComponentProps<'span'> & {
  name?: string
  initials?: string
  src?: string
  size?: keyof typeof SIZES
}

export function Avatar({ name, initials, src, size = 'md', className, ...rest }: AvatarProps) {
  const files = useFailedFiles()
  return (
    <span
      data-slot="avatar"
      data-size={size}
      role="img"
      aria-label={name}
      className={cn(
        'inline-flex shrink-0 items-center justify-center overflow-hidden rounded-pill font-semibold text-white shadow-edge-strong select-none',
        AVATAR_FILL,
        SIZES[size],
        className,
      )}
      {...rest}
    >
      {src && !files.hasFailed(src) ? (
        <img
          src={src}
          alt=""
          draggable={false}
          className="size-full object-cover"
          onError={() => files.fail(src)}
        />
      ) : (
        <span aria-hidden>{initials ?? initialsOf(name)}</span>
      )}
    </span>
  )
}
