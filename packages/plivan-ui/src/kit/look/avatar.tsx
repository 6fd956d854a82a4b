import { type ComponentProps, useState } from 'react'
import { cn } from '../../lib/cn.ts'
import { initialsOf } from '../../lib/initials.ts'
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
  // Holds the address that failed and not a flag, so that a new address is tried at once.
  const [failedSrc, setFailedSrc] = useState<string>()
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
      {src && src !== failedSrc ? (
        <img
          src={src}
          alt=""
          draggable={false}
          className="size-full object-cover"
          onError={() => setFailedSrc(src)}
        />
      ) : (
        <span aria-hidden>{initials ?? initialsOf(name)}</span>
      )}
    </span>
  )
}
