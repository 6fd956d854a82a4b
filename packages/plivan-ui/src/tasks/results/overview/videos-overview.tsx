import type { ExecutionVideo, TicketExecution } from '@plivan/contract/records/execution.ts'
import { useState } from 'react'
import { useAccountTimeZone } from '../../../core/account-time-zone.ts'
import { useUiStore } from '../../../frame/ui-store.ts'
import { Button } from '../../../kit/buttons/button.tsx'
import { Chip, Chips } from '../../../kit/fields/chip.tsx'
import type { LightboxMedia } from '../../../kit/media/lightbox.ts'
import { overviewSubtitle, overviewTitle } from '../../../work/runs/video-overview.ts'
import type { VideoTally } from '../../../work/runs/video-tally.ts'
import { OVERVIEW_COPY as COPY } from './overview-copy.ts'
import { VideoRow } from './video-row.tsx'

const FILTERS = ['all', 'made', 'making', 'not_made'] as const
type Filter = (typeof FILTERS)[number]

interface VideosOverviewProps {
  tally: VideoTally
  /** The number of jobs that make the videos. */
  groups: number
  run: TicketExecution
  /** Whether the list starts closed, because the results are already shown above. */
  folded: boolean
  onOpen: (media: LightboxMedia) => void
}

/** How many videos a run was asked for, has made and has not made, with a list of them all. */
export function VideosOverview({ tally, groups, run, folded, onOpen }: VideosOverviewProps) {
  const timeZone = useAccountTimeZone() ?? null
  const [pressed, setPressed] = useState<boolean | null>(null)
  const isOpen = pressed ?? !folded
  const { noun, videos, stop } = tally
  return (
    <section aria-label={COPY.label(noun)} className="flex min-w-0 flex-col gap-3">
      <div className="flex flex-wrap items-center gap-x-3 gap-y-2">
        <div className="min-w-52 flex-1">
          <h3 className="text-14 font-semibold">{overviewTitle(tally)}</h3>
          <p className="text-12 text-ink-3">{overviewSubtitle(tally, groups, timeZone)}</p>
        </div>
        {stop?.creditsShort && (
          <Button size="sm" onClick={() => useUiStore.getState().openBuyCredits('videos_overview')}>
            {COPY.topUp}
          </Button>
        )}
        <Button
          size="sm"
          variant="ghost"
          className="-mr-3"
          aria-expanded={isOpen}
          onClick={() => setPressed(!isOpen)}
        >
          {isOpen ? COPY.hide : COPY.show}
        </Button>
      </div>
      {isOpen && (
        <FilteredVideos videos={videos} noun={noun} run={run} timeZone={timeZone} onOpen={onOpen} />
      )}
    </section>
  )
}

interface FilteredVideosProps extends Pick<VideosOverviewProps, 'run' | 'onOpen'> {
  videos: readonly ExecutionVideo[]
  noun: string
  timeZone: string | null
}

function FilteredVideos({ videos, noun, ...row }: FilteredVideosProps) {
  const [picked, setPicked] = useState<Filter>('all')
  const inFilter = (filter: Filter) =>
    filter === 'all' ? videos : videos.filter(({ state }) => state === filter)
  // If the picked filter matches nothing, all videos are shown until it has matches again.
  const filter = inFilter(picked).length > 0 ? picked : 'all'
  const shown = inFilter(filter)
  return (
    <>
      <Chips role="group" aria-label={COPY.filters.label(noun)}>
        {FILTERS.map((option) => {
          const count = inFilter(option).length
          return (
            <Chip
              key={option}
              size="sm"
              selected={option === filter}
              disabled={option !== 'all' && count === 0}
              onSelectedChange={() => setPicked(option)}
            >
              {COPY.filters[option]} <span className="text-ink-3 tabular-nums">{count}</span>
            </Chip>
          )
        })}
      </Chips>
      {shown.length > 0 ? (
        <ol className="grid grid-cols-[auto_auto_minmax(0,3fr)_auto_minmax(0,2fr)_auto] gap-x-3">
          {shown.map((video) => (
            <VideoRow key={video.index} video={video} {...row} />
          ))}
        </ol>
      ) : (
        <p className="text-13 text-ink-3">{COPY.empty(noun)}</p>
      )}
    </>
  )
}
