import { useNavigate } from 'react-router'
import { sourceRowShown } from '../../frame/face.ts'
import { usePlatform } from '../../frame/use-face.ts'
import { ThinBars } from '../../kit/charts/chart-thin-bars.tsx'
import { Icon } from '../../kit/look/icon.tsx'
import { PlatformMark } from '../../kit/look/platform-mark.tsx'
import { TileIcon } from '../../kit/tiles/tile-icon.tsx'
import { DATA_COPY } from '../data-copy.ts'
import type { SourcesBlock } from '../figures/sources.ts'

const PLATFORMS: Partial<Record<string, string>> = {
  ads: 'meta',
  flows: 'email',
  google: 'google',
  tiktok: 'tiktok',
}

/** Lists the sales channels with their sales. */
export function SourceRows({ sources }: { sources: SourcesBlock }) {
  const platform = usePlatform()
  const navigate = useNavigate()
  const rows = sources.rows.filter((row) => sourceRowShown(row, platform))
  return (
    <ThinBars
      rows={rows.map(({ id, name, ico, off, salesText, ordersText, width, route }) => ({
        id,
        leading: PLATFORMS[id] ? (
          <PlatformMark id={PLATFORMS[id]} name={name} size={28} />
        ) : (
          <TileIcon size={28}>
            <Icon name={ico} />
          </TileIcon>
        ),
        label: name,
        ...(!off && { value: salesText }),
        sub: off ? DATA_COPY.sources.notConnected : ordersText,
        share: width,
        ...(route && { onSelect: () => void navigate(route) }),
      }))}
    />
  )
}
