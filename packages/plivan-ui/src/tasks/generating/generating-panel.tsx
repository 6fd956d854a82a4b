import { Presence } from 'radix-ui/internal'
import { useRef } from 'react'
import { useLookAround } from '../../account/entry/plan-lock.ts'
import { useProductsStore } from '../../brands/entry/products-store.ts'
import { useUiStore } from '../../frame/ui-store.ts'
import { cn } from '../../lib/cn.ts'
import { useGeneratingJobs } from '../../work/jobs/generating-jobs.ts'
import { useReviewQueue } from '../../work/results/review-queue.ts'
import { OpenPanel, usePanelPlace } from './open-panel.tsx'
import { useGeneratingFeed } from './use-generating-feed.ts'

/** Lists the work in progress on top of any page. Its feed also runs while the panel is folded. */
export function GeneratingPanel() {
  const jobs = useGeneratingJobs(useProductsStore(({ real }) => real))
  const place = useRef<HTMLDivElement>(null)
  useGeneratingFeed(jobs, place)
  const queue = useReviewQueue()
  const looking = useLookAround()
  const isOpen = useUiStore((ui) => ui.generatingOpen)
  const isEmpty = jobs.length === 0 && queue.videos.length === 0
  const panelPlace = usePanelPlace(looking)
  return (
    <>
      <div ref={place} aria-hidden className={cn(panelPlace, 'invisible h-45')} />
      <Presence.Root present={isOpen && !isEmpty}>
        <OpenPanel jobs={jobs} queue={queue} isOpen={isOpen && !isEmpty} className={panelPlace} />
      </Presence.Root>
    </>
  )
}
