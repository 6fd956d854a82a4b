import { useEffect, useState } from 'react'
import { useNavigate } from 'react-router'
import { Card, CardTitle } from '../../kit/layout/card.tsx'
import { Skeleton } from '../../kit/progress/skeleton.tsx'
import { retargeting } from '../entry/retargeting.ts'
import { RETARGETING_COPY } from '../retargeting-copy.ts'
import { useRetargeting } from '../use-retargeting.ts'
import { WHO_GRID, WhoRow } from './who-row.tsx'

const COPY = RETARGETING_COPY.who
const SKELETONS = [0, 1, 2, 3, 4, 5]

/** Lists all flows by the people they follow up. */
export function WhoCard({ onAsk }: { onAsk: (flowId: string) => void }) {
  const { rows, fresh, flowsStatus } = useRetargeting()
  const navigate = useNavigate()
  // A copy of `fresh`, which is cleared immediately so that the row is animated only once, not on
  // every visit to the page.
  const [shown, setShown] = useState(fresh)
  if (fresh !== null && fresh !== shown) setShown(fresh)
  useEffect(() => {
    if (fresh !== null) retargeting().clearFresh()
  }, [fresh])
  const isReading = flowsStatus === 'idle' || flowsStatus === 'loading'

  return (
    <Card className="overflow-hidden pb-1">
      <header className="flex items-baseline gap-2.5 px-5 pt-4.5 pb-3">
        <CardTitle className="text-15">{COPY.title}</CardTitle>
        <span className="text-13 text-ink-3">{COPY.meta}</span>
      </header>
      <div aria-hidden className={`${WHO_GRID} h-9 text-12 text-ink-3 @max-[860px]/page:hidden`}>
        {COPY.columns.map((column) => (
          <span key={column}>{column}</span>
        ))}
        <span />
      </div>
      <ul aria-label={COPY.title} aria-busy={isReading}>
        {isReading &&
          SKELETONS.map((at) => (
            <li key={at} className="border-t border-line-1 px-5 py-3.5">
              <Skeleton className="h-9" />
            </li>
          ))}
        {rows.map((row) => (
          <WhoRow
            key={row.flow.template ?? row.flow.id}
            row={row}
            fresh={row.live && row.flow.id === shown}
            onOpen={() => void navigate(row.route)}
            onAsk={() => onAsk(row.flow.id)}
          />
        ))}
      </ul>
    </Card>
  )
}
