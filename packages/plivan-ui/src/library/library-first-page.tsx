import { Link } from 'react-router'
import { lockHolds } from '../account/entry/plan-lock.ts'
import { ROUTES } from '../core/routes.ts'
import {
  FirstPage,
  firstPageQuietClass,
  trackFirstPageCta,
} from '../frame/first-pages/first-page.tsx'
import { FIRST_RUN_COPY } from '../frame/first-pages/first-run-copy.ts'
import { LibraryVisual } from '../frame/first-pages/library-visual.tsx'
import { TOUR_ANCHORS } from '../frame/tour-anchors.ts'
import { Button } from '../kit/buttons/button.tsx'
import { Icon } from '../kit/look/icon.tsx'

const COPY = FIRST_RUN_COPY.library

/** Shown until the first creative is made. */
export const LibraryFirstPage = () => (
  <FirstPage
    page="library"
    kicker={COPY.kicker}
    title={COPY.title}
    points={COPY.points}
    visual={<LibraryVisual />}
    anchors={{ visual: TOUR_ANCHORS.libraryFirstVisual }}
    primary={
      <Button asChild variant="primary" size="lg">
        <Link
          to={ROUTES.plivan}
          onClick={(event) => {
            trackFirstPageCta('library', 'primary', 'make_video')
            if (lockHolds('creative', 'library_first_page')) event.preventDefault()
          }}
        >
          <Icon name="plus" />
          {COPY.cta}
        </Link>
      </Button>
    }
    quiet={
      <Link
        to={ROUTES.tasksNew}
        onClick={() => trackFirstPageCta('library', 'quiet', 'start_chat')}
        className={firstPageQuietClass}
      >
        {COPY.quiet}
      </Link>
    }
  />
)
