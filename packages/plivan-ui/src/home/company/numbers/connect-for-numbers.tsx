import { TOUR_ANCHORS } from '../../../frame/tour-anchors.ts'
import { COMPANY_COPY } from '../company-copy.ts'
import { HOME_CARD_CLASS, HomeSectionHead } from '../home-parts.tsx'

const COPY = COMPANY_COPY.numbers

/** Stands where the figures will be. The button that connects Meta is among what needs the operator. */
export const ConnectForNumbers = () => (
  <section data-tour-anchor={TOUR_ANCHORS.homeKeyMetrics}>
    <HomeSectionHead title={COPY.title} first />
    <p className={`${HOME_CARD_CLASS} px-5 py-4 text-14 text-ink-3`}>{COPY.connect}</p>
  </section>
)
