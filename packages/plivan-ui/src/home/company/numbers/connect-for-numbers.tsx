import type { MetaConnection } from '@plivan/contract/records/connections.ts'
import { MetaExpiredNotice } from '../../../campaigns/entry/meta-expired.tsx'
import { TOUR_ANCHORS } from '../../../frame/tour-anchors.ts'
import { COMPANY_COPY } from '../company-copy.ts'
import { HOME_CARD_CLASS, HomeSectionHead } from '../home-parts.tsx'

const COPY = COMPANY_COPY.numbers

interface ConnectForNumbersProps {
  /** The connection that Meta no longer accepts. */
  expired: MetaConnection | undefined
}

/**
 * Shown where the figures will be. The button that connects Meta for the first time is in
 * `Attention`.
 */
export const ConnectForNumbers = ({ expired }: ConnectForNumbersProps) => (
  <section data-tour-anchor={TOUR_ANCHORS.homeKeyMetrics}>
    <HomeSectionHead title={COPY.title} first />
    {expired ? (
      <MetaExpiredNotice url={expired.manageUrl} surface="home" />
    ) : (
      <p className={`${HOME_CARD_CLASS} px-5 py-4 text-14 text-ink-3`}>{COPY.connect}</p>
    )}
  </section>
)
