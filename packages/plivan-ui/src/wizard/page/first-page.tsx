import { useEffect } from 'react'
import { Link } from 'react-router'
import { track } from '../../core/analytics/track.ts'
import { ROUTES } from '../../core/routes.ts'
import { TOUR_ANCHORS } from '../../frame/tour-anchors.ts'
import { Button } from '../../kit/buttons/button.tsx'
import { EmptyState } from '../../kit/layout/empty-state.tsx'
import { Icon } from '../../kit/look/icon.tsx'
import { PLIVAN_COPY } from '../plivan-copy.ts'
import { ExamplePlan } from './example-plan.tsx'

const COPY = PLIVAN_COPY.first

const trackPress = (place: 'primary' | 'quiet', action: string) =>
  track('first_page_cta_clicked', { page: 'plivan', place, action })

/** Without a product there is nothing to plan, so the page tells what it will do with one. */
export function FirstPage({ onAdd }: { onAdd: () => void }) {
  useEffect(() => track('first_page_viewed', { page: 'plivan' }), [])
  return (
    <div className="grid grid-cols-[minmax(0,1fr)_minmax(0,1fr)] items-center gap-14 pt-10 max-[1000px]:grid-cols-1">
      <div className="flex flex-col items-start">
        <h2 className="text-28 font-semibold text-balance">{COPY.title}</h2>
        <ul
          data-tour-anchor={TOUR_ANCHORS.plivanFirstPoints}
          className="mt-6 mb-8 flex flex-col gap-3.5"
        >
          {COPY.points.map(({ icon, text }) => (
            <li key={icon} className="flex items-center gap-3 text-14 text-ink-2">
              <Icon name={icon} className="text-ink-3" />
              {text}
            </li>
          ))}
        </ul>
        <div
          data-tour-anchor={TOUR_ANCHORS.plivanFirstCta}
          className="flex flex-col items-start gap-4"
        >
          <Button
            variant="primary"
            size="lg"
            onClick={() => {
              trackPress('primary', 'add_product')
              onAdd()
            }}
          >
            <Icon name="plus" />
            {COPY.add}
          </Button>
          <Button asChild variant="link">
            <Link to={ROUTES.tasksNew} onClick={() => trackPress('quiet', 'start_chat')}>
              {COPY.chatInstead}
            </Link>
          </Button>
        </div>
      </div>
      <ExamplePlan />
    </div>
  )
}

/** For an account that can keep no products. */
export const NoCatalogue = () => (
  <EmptyState
    className="flex-1 justify-center inset-shadow-none"
    icon={<Icon name="package" />}
    title={COPY.unsupported}
    description={COPY.unsupportedText}
    action={
      <Button asChild variant="primary">
        <Link to={ROUTES.tasksNew}>{COPY.chat}</Link>
      </Button>
    }
  />
)
