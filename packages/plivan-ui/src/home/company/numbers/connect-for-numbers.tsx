import type { MetaConnection } from '@plivan/contract/records/connections.ts'
import { Link } from 'react-router'
import { MetaExpiredNotice } from '../../../campaigns/entry/meta-expired.tsx'
import { ROUTES } from '../../../core/routes.ts'
import { TOUR_ANCHORS } from '../../../frame/tour-anchors.ts'
import { Icon } from '../../../kit/look/icon.tsx'
import { COMPANY_COPY } from '../company-copy.ts'
import { HOME_CARD_CLASS, HomeSectionHead } from '../home-parts.tsx'

const COPY = COMPANY_COPY.numbers

interface ConnectForNumbersProps {
  /** The connection that Meta no longer accepts. */
  expired: MetaConnection | undefined
}

/** Shown where the figures will be, with the way to connect Meta. */
export const ConnectForNumbers = ({ expired }: ConnectForNumbersProps) => (
  <section data-tour-anchor={TOUR_ANCHORS.homeKeyMetrics}>
    <HomeSectionHead title={COPY.title} first />
    {expired ? (
      <MetaExpiredNotice url={expired.manageUrl} surface="home" />
    ) : (
      <Link
        to={ROUTES.settingsMetaConnect}
        // Returns to Home when the dialog for connecting Meta is closed.
        state={{ returnTo: ROUTES.home }}
        className={`${HOME_CARD_CLASS} flex items-center gap-1 px-5 py-4 text-14 text-ink-3 hover:text-ink-1`}
      >
        {COPY.connect}
        <Icon name="chevron-right" size={14} />
      </Link>
    )}
  </section>
)
