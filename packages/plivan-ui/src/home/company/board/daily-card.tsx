import { Link } from 'react-router'
import { Button } from '../../../kit/buttons/button.tsx'
import { LoadingButton } from '../../../kit/buttons/loading-button.tsx'
import { Icon } from '../../../kit/look/icon.tsx'
import { LoadingSpinner } from '../../../kit/progress/spinner.tsx'
import { TileIcon } from '../../../kit/tiles/tile-icon.tsx'
import { cn } from '../../../lib/cn.ts'
import { clockTime } from '../../../lib/format-time.ts'
import type { Autonomy } from '../../../suggestions/entry/autonomy.ts'
import { COMPANY_COPY } from '../company-copy.ts'
import { HOME_CARD_CLASS, HomeArt, WillList } from '../home-parts.tsx'
import type { DailyPick, useDailyPicks } from './use-daily-picks.ts'

const COPY = COMPANY_COPY.card

const ICONS = {
  budget: 'wallet',
  campaign: 'megaphone',
  video: 'video',
  image: 'image',
  flow: 'target',
  own: 'tasks',
} as const

interface DailyCardProps {
  pick: DailyPick
  column: 'todo' | 'doing' | 'done'
  /** The log entry of the change that came from this pick. */
  entry: Autonomy['log'][number] | undefined
  /** Whether this is the next thing to do. */
  isFirst: boolean
  picks: ReturnType<typeof useDailyPicks>
}

/** One of the day's picks, with the buttons that fit its column. */
export function DailyCard({ pick, column, entry, isFirst, picks }: DailyCardProps) {
  const { id, title, sub, kind } = pick
  const isOpen = column === 'todo' && picks.openCards.has(id)
  const isOwn = kind === 'own' && !entry
  const unfolds = column === 'todo' && pick.willDo !== null
  return (
    <article
      aria-label={title}
      // A pick that is being put off keeps its place until the server responds. Its invisible
      // buttons must not be clickable.
      inert={picks.leaving.has(id)}
      className={cn(
        HOME_CARD_CLASS,
        'flex gap-3 p-3.5 transition-[opacity,scale] duration-panel ease-fast',
        picks.leaving.has(id) && 'scale-97 opacity-0',
      )}
    >
      {column === 'done' ? (
        <TileIcon tone="green">
          <Icon name="check" />
        </TileIcon>
      ) : (
        <HomeArt src={pick.picture} size="row">
          <Icon name={ICONS[kind]} />
        </HomeArt>
      )}
      <div className="min-w-0 flex-1">
        <div className="flex min-w-0 items-start gap-2">
          <div className="min-w-0 flex-1">
            <h4 className="text-14 font-medium [overflow-wrap:anywhere]">{title}</h4>
            <Line pick={pick} column={column} entry={entry} text={sub} isOpen={isOpen} />
          </div>
          {unfolds && (
            <Button
              variant="ghost"
              size="icon-xs"
              aria-expanded={isOpen}
              aria-label={COPY.more(title)}
              className="-mt-1 -mr-1"
              onClick={() => picks.toggle(pick)}
            >
              <Icon
                name="chevron-down"
                className={cn('transition-transform duration-panel', isOpen && 'rotate-180')}
              />
            </Button>
          )}
          {isOwn && column === 'todo' && <DoButton pick={pick} picks={picks} />}
        </div>
        {isOpen && pick.willDo && (
          <div className="mt-3 flex animate-fade-in flex-col gap-3">
            <WillList title={COPY.does} icon="check" lines={pick.willDo.does} />
            <WillList title={COPY.wont} icon="shield" lines={pick.willDo.wont} quiet />
          </div>
        )}
        {!isOwn && (
          <div
            className={cn(
              'mt-2.5 flex flex-wrap items-center gap-1.5 empty:hidden @max-[1140px]/page:gap-x-0.5',
              // Its margin changes with the width, so as a scroll anchor it would move the page.
              '[overflow-anchor:none]',
              // In a narrow window, three buttons fit only if they begin below the picture.
              column === 'todo' && '@max-[1140px]/page:-ml-12',
              // Aligns the labels of the quiet buttons with the text above, in every row.
              column === 'done' && '-ml-3',
            )}
          >
            {column === 'todo' && <ToDo pick={pick} picks={picks} isFirst={isFirst} />}
            {column === 'doing' && pick.waits && <Waiting pick={pick} picks={picks} />}
            {column === 'done' && entry && <Done entry={entry} pick={pick} picks={picks} />}
          </div>
        )}
        {isOwn && column === 'done' && (
          <Button
            size="sm"
            variant="ghost"
            className="mt-2 -ml-3"
            onClick={() => void picks.undo(id)}
          >
            <Icon name="undo" />
            {COPY.undo}
          </Button>
        )}
      </div>
    </article>
  )
}

type LineProps = Pick<DailyCardProps, 'pick' | 'column' | 'entry'> & {
  text: string
  isOpen: boolean
}

/** Shows why the task was picked, its progress, or when it was done. */
function Line({ pick, column, entry, text, isOpen }: LineProps) {
  if (column === 'done') {
    const done = entry?.by === 'auto' ? COPY.byItself : COPY.doneAt
    return (
      <p className="mt-0.5 text-12 text-ink-3">{entry ? done(clockTime(entry.at ?? '')) : text}</p>
    )
  }
  if (column === 'doing' && !pick.waits) {
    return (
      <p className="mt-1.5 flex items-center gap-2 text-13 text-blue-text">
        <LoadingSpinner size="sm" tone="current" />
        {pick.kind === 'video'
          ? COPY.drafting
          : pick.kind === 'flow'
            ? COPY.turningOn
            : COPY.working}
      </p>
    )
  }
  return (
    <p
      className={cn(
        // Keeps the sentence left to right, even if it begins with a name that is written right to
        // left.
        'mt-0.5 text-12 [unicode-bidi:isolate]',
        pick.waits ? 'text-amber-text' : 'text-ink-3',
        !isOpen && 'line-clamp-3',
      )}
    >
      {pick.waits ?? text}
    </p>
  )
}

type PickProps = Pick<DailyCardProps, 'pick' | 'picks'> & { isFirst?: boolean }

function DoButton({ pick, picks, isFirst = false }: PickProps) {
  const isBusy = picks.busy.has(pick.id)
  return (
    <Button
      size="sm"
      variant={isFirst ? 'primary' : 'secondary'}
      disabled={isBusy}
      aria-busy={isBusy}
      onClick={() => void picks.start(pick)}
    >
      <LoadingButton isLoading={isBusy} loadingText={pick.cta}>
        {pick.cta}
      </LoadingButton>
    </Button>
  )
}

/** Lets all three buttons fit on one line in a small window. */
const NARROW = '@max-[1140px]/page:px-2'

const ToDo = ({ pick, picks, isFirst = false }: PickProps) => (
  <>
    <DoButton pick={pick} picks={picks} isFirst={isFirst} />
    {pick.receipt && (
      <Button
        size="sm"
        variant="ghost"
        className={NARROW}
        onClick={() => picks.open({ type: 'approve', pick })}
      >
        {COPY.review}
      </Button>
    )}
    <LaterButton pick={pick} picks={picks} />
  </>
)

const LaterButton = ({ pick, picks }: PickProps) => (
  <Button
    size="sm"
    variant="ghost"
    className={NARROW}
    // An approved pick can no longer be put off.
    disabled={picks.busy.has(pick.id)}
    onClick={() => picks.later(pick)}
  >
    {COPY.tomorrow}
  </Button>
)

/** For a pick that waits for the operator: a video leads to its chat, a change is made here. */
const Waiting = ({ pick, picks }: PickProps) =>
  pick.kind === 'video' ? (
    <OpenLink pick={pick} variant="secondary" />
  ) : (
    <>
      <DoButton pick={pick} picks={picks} isFirst />
      <LaterButton pick={pick} picks={picks} />
    </>
  )

type OpenLinkProps = Pick<PickProps, 'pick'> & { variant: 'ghost' | 'secondary' }

const OpenLink = ({ pick: { doneText }, variant }: OpenLinkProps) =>
  doneText?.link && (
    <Button size="sm" variant={variant} asChild>
      <Link to={doneText.route}>{doneText.link}</Link>
    </Button>
  )

type DoneProps = PickProps & { entry: Autonomy['log'][number] }

const Done = ({ entry, pick, picks }: DoneProps) => (
  <>
    <OpenLink pick={pick} variant="ghost" />
    <Button size="sm" variant="ghost" onClick={() => picks.open({ type: 'receipt', entry })}>
      {COPY.whatChanged}
    </Button>
    <Button
      size="sm"
      variant="ghost"
      disabled={picks.busy.has(entry.id)}
      onClick={() => void picks.undo(entry.id)}
    >
      <Icon name="undo" />
      {COPY.undo}
    </Button>
  </>
)
