import { Card } from '../../../kit/layout/card.tsx'
import { SectionHead } from '../../../kit/layout/section.tsx'
import { List } from '../../../kit/tables/list.tsx'
import { useNow } from '../../../kit/watch/now.ts'
import { CAMPAIGNS_COPY } from '../../campaigns-copy.ts'
import { activityOf, ownSwitchCount } from '../../rows/activity.ts'
import type { CampaignsData } from '../../state/campaigns-data.ts'
import { ActivityLine } from './activity-line.tsx'

const COPY = CAMPAIGNS_COPY.activity

export function ActivityTab({ data }: { data: CampaignsData }) {
  const now = useNow()
  const rows = activityOf(data, now)
  const own = ownSwitchCount(data, now)
  return (
    <>
      <SectionHead first title={COPY.section} meta={own > 0 && COPY.meta(own)} />
      <Card>
        {rows.length === 0 ? (
          <p className="p-(--card-pad) text-14 text-ink-3">{COPY.empty}</p>
        ) : (
          <List>
            {rows.map((row) => (
              <ActivityLine key={row.id} row={row} data={data} />
            ))}
          </List>
        )}
      </Card>
    </>
  )
}
