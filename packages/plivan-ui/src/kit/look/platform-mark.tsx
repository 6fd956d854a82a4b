import { cn } from '../../lib/cn.ts'
import { TileIcon } from '../tiles/tile-icon.tsx'
import { Icon } from './icon.tsx'
import { PLATFORM_PICTURES } from './platform-pictures.ts'

type PlatformMarkProps = { id: string; name: string; size?: 28 | 44 }

/** The logo of a platform. It is decorative, because the platform's name is shown next to it. */
export function PlatformMark({ id, name, size = 44 }: PlatformMarkProps) {
  const picture = PLATFORM_PICTURES[id]
  return (
    <TileIcon
      data-platform={id}
      tone={id === 'email' ? 'amber' : 'neutral'}
      // TikTok's mark is white and needs a black background.
      size={size === 44 ? 36 : 28}
      className={cn(size === 44 && 'size-11! text-16', id === 'tiktok' && 'bg-black')}
    >
      {picture && (
        <img
          src={picture}
          alt=""
          draggable={false}
          className={size === 44 ? 'size-5.5' : 'size-4'}
        />
      )}
      {!picture && (id === 'email' ? <Icon name="mail" /> : name.charAt(0))}
    </TileIcon>
  )
}
