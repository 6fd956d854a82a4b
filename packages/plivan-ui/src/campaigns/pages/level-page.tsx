import type { ReactNode } from 'react'
import { ROUTES } from '../../core/routes.ts'
import { useAnnounceOpened } from '../../frame/opened-name.ts'
import { PageBack, PageHead } from '../../frame/page-head.tsx'
import { HeldNotices } from '../../work/answers/held-notices.tsx'
import { CAMPAIGNS_COPY as COPY } from '../campaigns-copy.ts'
import { CampaignsFrame } from './campaigns-frame.tsx'
import { ReadProblem } from './figures-time.tsx'

interface LevelPageProps {
  /** The breadcrumbs below the list of all campaigns. The last one is the page itself. */
  trail: readonly { label: string; to: string }[]
  badge?: ReactNode
  details?: string
  actions?: ReactNode
  children: ReactNode
}

/** The page of a group, a campaign or an ad set. */
export function LevelPage({ trail, badge, details, actions, children }: LevelPageProps) {
  const way = [{ label: COPY.title, to: ROUTES.campaigns }, ...trail].map((step, place) => ({
    ...step,
    title: [COPY.crumbs.levels[place - 1], step.label].filter(Boolean).join(': '),
  }))
  const above = way.at(-2)
  useAnnounceOpened(way.at(-1)?.title)
  return (
    <CampaignsFrame state="ready" metaStatus="connected">
      <PageHead
        back={above && <PageBack to={above.to} label={COPY.crumbs.back(above.label)} />}
        actions={actions}
        crumbs={way}
      >
        {(badge || details) && (
          <div className="mt-1 flex items-center gap-2 text-13 text-ink-3">
            {badge}
            <span title={details} className="truncate">
              {details}
            </span>
          </div>
        )}
      </PageHead>
      <HeldNotices className="mb-4" />
      <ReadProblem />
      {children}
    </CampaignsFrame>
  )
}
