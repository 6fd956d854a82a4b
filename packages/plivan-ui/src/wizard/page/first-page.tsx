import { Link } from 'react-router'
import { ROUTES } from '../../core/routes.ts'
import {
  FirstPage,
  firstPageQuietClass,
  trackFirstPageCta,
} from '../../frame/first-pages/first-page.tsx'
import { FIRST_RUN_COPY } from '../../frame/first-pages/first-run-copy.ts'
import { PlivanVisual } from '../../frame/first-pages/plivan-visual.tsx'
import { TOUR_ANCHORS } from '../../frame/tour-anchors.ts'
import { Button } from '../../kit/buttons/button.tsx'
import { EmptyState } from '../../kit/layout/empty-state.tsx'
import { Icon } from '../../kit/look/icon.tsx'
import { PLIVAN_COPY } from '../plivan-copy.ts'

const COPY = FIRST_RUN_COPY.plivan

/** Shown while there is no product to plan ads for. Explains what the page does. */
export const PlivanFirstPage = ({ onAdd }: { onAdd: () => void }) => (
  <FirstPage
    page="plivan"
    kicker={COPY.kicker}
    title={COPY.title}
    points={COPY.points}
    visual={<PlivanVisual />}
    anchors={{
      cta: TOUR_ANCHORS.plivanFirstCta,
      points: TOUR_ANCHORS.plivanFirstPoints,
      visual: TOUR_ANCHORS.plivanFirstVisual,
    }}
    primary={
      <Button
        variant="primary"
        size="lg"
        onClick={() => {
          trackFirstPageCta('plivan', 'primary', 'add_product')
          onAdd()
        }}
      >
        <Icon name="plus" />
        {COPY.cta}
      </Button>
    }
    quiet={
      <Link
        to={ROUTES.tasksNew}
        onClick={() => trackFirstPageCta('plivan', 'quiet', 'start_chat')}
        className={firstPageQuietClass}
      >
        {COPY.quiet}
      </Link>
    }
  />
)

/** Shown for an account that does not support products. */
export const NoCatalogue = () => (
  <EmptyState
    className="flex-1 justify-center inset-shadow-none"
    icon={<Icon name="package" />}
    title={PLIVAN_COPY.noCatalogue.title}
    description={PLIVAN_COPY.noCatalogue.text}
    action={
      <Button asChild variant="primary">
        <Link to={ROUTES.tasksNew}>{PLIVAN_COPY.noCatalogue.chat}</Link>
      </Button>
    }
  />
)
