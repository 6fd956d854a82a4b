import type { ReactNode } from 'react'
import { TOUR_ANCHORS } from '../../../frame/tour-anchors.ts'
import { cn } from '../../../lib/cn.ts'
import { HOME_COPY } from '../../home-copy.ts'

interface BannerProps {
  state: string
  className?: string
  children: ReactNode
}

/** The frame around the shop's Meta figures, used in every state. */
export const Banner = ({ state, className, children }: BannerProps) => (
  <section
    aria-label={HOME_COPY.metaSection.label}
    data-state={state}
    data-tour-anchor={TOUR_ANCHORS.homeData}
    className={cn('@container h-50', className)}
  >
    {children}
  </section>
)

export const bannerCardClass = 'relative flex h-full flex-col rounded-14 bg-bg-3 p-6 shadow-card'
