import { Icon } from '../../kit/look/icon.tsx'
import { TileIcon } from '../../kit/tiles/tile-icon.tsx'
import { cn } from '../../lib/cn.ts'
import { PLATFORM_PICTURES } from './platform-pictures.ts'

type PlatformMarkProps = { id: string; name: string }

/** The mark of a platform. Its name stands beside it. */
export function PlatformMark({ id, name }: PlatformMarkProps) {
  const picture = PLATFORM_PICTURES[id]
  return (
    <TileIcon
      data-platform={id}
      tone={id === 'email' ? 'amber' : 'neutral'}
      // TikTok's mark is white.
      className={cn('size-11! text-16', id === 'tiktok' && 'bg-black')}
    >
      {picture && <img src={picture} alt="" draggable={false} className="size-5.5" />}
      {!picture && (id === 'email' ? <Icon name="mail" /> : name.charAt(0))}
    </TileIcon>
  )
}
