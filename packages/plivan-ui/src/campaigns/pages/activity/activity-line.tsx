import { useNavigate } from 'react-router'
import { Icon, type IconName } from '../../../kit/look/icon.tsx'
import { ListRow } from '../../../kit/tables/row.tsx'
import { TileIcon } from '../../../kit/tiles/tile-icon.tsx'
import { useNow } from '../../../kit/watch/now.ts'
import { formatAge } from '../../../lib/format-time.ts'
import { DAY } from '../../../lib/times.ts'
import { CAMPAIGNS_COPY } from '../../campaigns-copy.ts'
import { whereOf } from '../../entry/where.ts'
import type { ActivityRow } from '../../rows/activity.ts'
import { dayWords } from '../../rows/words.ts'
import type { CampaignsData } from '../../state/campaigns-data.ts'

const COPY = CAMPAIGNS_COPY.activity

const ICONS: Record<ActivityRow['kind'], IconName> = {
  on: 'play',
  off: 'pause',
  published: 'upload',
  'published-paused': 'upload',
}

/** One entry of the log. A click on it opens the ad's ad set. */
export function ActivityLine({ row, data }: { row: ActivityRow; data: CampaignsData }) {
  const navigate = useNavigate()
  const now = useNow()
  const { text, route } = whereOf(data, row.ad)
  return (
    <ListRow
      onSelect={() => void navigate(route)}
      className="**:data-[slot=list-row-title]:whitespace-normal"
      leading={
        <TileIcon size={32} tone={row.you ? 'blue' : 'neutral'}>
          <Icon name={ICONS[row.kind]} />
        </TileIcon>
      }
      title={
        <>
          <span className="font-normal text-ink-2">{deedWords(row)}</span> {row.ad.name}
        </>
      }
      sub={[whenWords(row.at, now), text, row.note].filter(Boolean).join(' · ')}
    />
  )
}

function deedWords({ kind, you }: ActivityRow) {
  switch (kind) {
    case 'on':
      return you ? COPY.youTurnedOn : COPY.turnedOn
    case 'off':
      return you ? COPY.youPaused : COPY.paused
    case 'published':
      return COPY.published
    case 'published-paused':
      return COPY.publishedPaused
  }
}

const whenWords = (at: string, now: number) =>
  now - Date.parse(at) < DAY ? formatAge(at, now) : dayWords(at)
