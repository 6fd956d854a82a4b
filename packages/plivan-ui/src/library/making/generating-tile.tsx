import { type ReactNode, useState } from 'react'
import { Link, useNavigate } from 'react-router'
import { ROUTES } from '../../core/routes.ts'
import { Icon } from '../../kit/look/icon.tsx'
import { MediaButton } from '../../kit/media/media-button.tsx'
import { MediaTile } from '../../kit/media/media-tile.tsx'
import { GlassLabel } from '../../kit/player/glass-label.tsx'
import { TileBusy, TileProgress, TileQuestion } from '../../kit/tiles/tile-cover.tsx'
import { cn } from '../../lib/cn.ts'
import { showsPercent } from '../../work/jobs/job-status.ts'
import { useWorkPercent, type WorkInMaking } from '../../work/jobs/work-in-making.ts'
import { taskSourceState } from '../../work/start/task-source.ts'
import { unpickableProps } from '../grid/unpickable-props.ts'
import { LIBRARY_JUST_STARTED_MS } from '../library-constants.ts'
import { LIBRARY_COPY as COPY } from '../library-copy.ts'
import { generatingWaitOf } from './generating-wait.ts'

interface GeneratingTileProps {
  job: WorkInMaking
  /** The name of the item that is being made, if it exists already. */
  name?: string
  picture?: string | null
  ratio: number
  /** Set while the operator selects items, since only finished ones can be selected. */
  faint: boolean
  /** Highlights the button, for the first tile that is waiting for the operator. */
  isHighlighted: boolean
}

const FROM_LIBRARY = taskSourceState('library')

/** Work that is running or waiting for the operator. A click opens its chat. */
export function LibraryGeneratingTile({
  job,
  name = job.title,
  picture = job.thumbUrl,
  ratio,
  faint,
  isHighlighted,
}: GeneratingTileProps) {
  const navigate = useNavigate()
  const wait = generatingWaitOf(job)
  const glows = useStartedGlow(job)
  const to = wait?.to ?? ROUTES.task(job.id)
  return (
    <MediaTile
      media={{ kind: 'image', url: picture ?? '', name }}
      ratio={ratio}
      onOpen={() => void navigate(to, { state: FROM_LIBRARY })}
      openLabel={COPY.openChatOf(name)}
      glow={glows}
      cover={
        <>
          {!picture && <Wash waits={wait !== null} />}
          {wait ? (
            <TileQuestion title={wait.head} text={wait.text} />
          ) : (
            <LibraryGeneratingState job={job} />
          )}
        </>
      }
      label={
        wait && (
          <GlassLabel>
            <Icon
              name={wait.kind === 'question' || wait.kind === 'go' ? 'help' : 'layers'}
              className="text-amber"
            />
            {wait.flag}
          </GlassLabel>
        )
      }
      action={
        wait && (
          <MediaButton
            asChild
            look={isHighlighted ? 'amber' : 'frost'}
            className="flex-1"
            aria-label={COPY.waiting.actionLabel(wait.action, name)}
          >
            <Link to={wait.to} state={FROM_LIBRARY}>
              {wait.action}
            </Link>
          </MediaButton>
        )
      }
      title={<ChatLink to={to}>{name}</ChatLink>}
      line={[wait?.caption, COPY.from[job.source]].filter(Boolean).join(' · ')}
      {...unpickableProps(faint)}
    />
  )
}

/**
 * Work whose tile has already glowed, so that it glows only once, however often the tile is
 * mounted.
 */
const glowed = new Set<string>()

/**
 * Highlights work that was just started outside a chat, because the operator lands here and looks
 * for it.
 */
const useStartedGlow = (job: WorkInMaking) => useState(() => hasJustStarted(job))[0]

function hasJustStarted({ id, source, waiting, startedAt }: WorkInMaking) {
  const mark = `${id} ${startedAt}`
  if (source === 'chat' || waiting !== null || glowed.has(mark)) return false
  if (Date.now() - Date.parse(startedAt) >= LIBRARY_JUST_STARTED_MS) return false
  glowed.add(mark)
  return true
}

/** The background behind the text while there is no picture. */
const Wash = ({ waits }: { waits: boolean }) => (
  <span
    className={cn(
      'pointer-events-none absolute inset-0 rounded-md bg-linear-to-b',
      waits ? 'from-[#4a2a1a] to-[#1d120d]' : 'from-[#2c3038] to-[#15171b]',
    )}
  />
)

function LibraryGeneratingState({ job }: { job: WorkInMaking }) {
  const percent = useWorkPercent(job)
  return showsPercent(job.status) ? (
    <TileProgress percent={percent} text={job.stepText} />
  ) : (
    <TileBusy text={job.stepText} />
  )
}

interface ChatLinkProps {
  to: string
  children: ReactNode
}

export const ChatLink = ({ to, children }: ChatLinkProps) => (
  <Link to={to} state={FROM_LIBRARY} title={COPY.openChat} className="hover:underline">
    {children}
  </Link>
)
