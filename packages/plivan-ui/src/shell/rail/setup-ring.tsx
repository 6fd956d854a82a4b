import { useState } from 'react'
import { useLocation } from 'react-router'
import { SHELL_COPY } from '../../frame/shell-copy.ts'
import { Popover, PopoverContent, PopoverTrigger } from '../../kit/layers/popover.tsx'
import { Icon } from '../../kit/look/icon.tsx'
import { Progress } from '../../kit/progress/progress.tsx'
import { TileIcon } from '../../kit/tiles/tile-icon.tsx'
import { cn } from '../../lib/cn.ts'
import type { SetupRow } from '../../settings/entry/setup-rows.ts'
import { useSetup } from '../../settings/entry/use-setup.ts'
import { ConnectAction } from './connect-action.tsx'
import { railCellClass } from './rail-item.tsx'

const { setup: COPY } = SHELL_COPY

/** Shows how many of the shop's connections are set up. Hidden once all of them are. */
export function SetupRing() {
  const setup = useSetup()
  const { pathname } = useLocation()
  // The page on which the menu was opened. The menu closes on any other page and stays closed on
  // return.
  const [openAt, setOpenAt] = useState<string>()
  if (openAt !== undefined && openAt !== pathname) setOpenAt(undefined)
  if (!setup || setup.on >= setup.n) return null

  const { rows, on, n, next } = setup
  const head = COPY.head(on, n)
  const close = () => setOpenAt(undefined)
  return (
    <Popover
      open={openAt === pathname}
      onOpenChange={(open) => (open ? setOpenAt(pathname) : close())}
    >
      <PopoverTrigger
        title={head}
        aria-label={head}
        data-testid="nav-setup"
        className={cn(
          railCellClass,
          'gap-px pt-0.5 transition-colors duration-micro hover:text-ink-1',
        )}
      >
        <Ring share={on / n} />
        <span className="tabular-nums low:sr-only">{COPY.label(on, n)}</span>
      </PopoverTrigger>
      <PopoverContent
        side="right"
        align="end"
        sideOffset={10}
        aria-label={head}
        data-testid="setup-pop"
        className="w-nav-pop"
      >
        <div className="text-14 font-semibold">{head}</div>
        {next && (
          <div data-testid="setup-next" className="text-13 text-ink-3">
            {COPY.next(next.name)}
          </div>
        )}
        <Progress value={on} max={n} label={head} className="my-3" />
        {rows.map((row) => (
          <SetupLine key={row.id} row={row} primary={row === next} onPick={close} />
        ))}
      </PopoverContent>
    </Popover>
  )
}

interface SetupLineProps {
  row: SetupRow
  primary: boolean
  onPick: () => void
}

const SetupLine = ({ row, primary, onPick }: SetupLineProps) => (
  <div
    data-testid={`setup-row-${row.id}`}
    data-on={row.on ? 1 : 0}
    className="flex min-h-12 items-center gap-2.5 py-1"
  >
    <TileIcon tone={row.tone} size={28}>
      {row.letter}
    </TileIcon>
    <div className="min-w-0 flex-1">
      <div className="truncate text-13 font-semibold">{row.name}</div>
      <div className="text-12 text-balance wrap-break-word text-ink-3">{row.sub}</div>
    </div>
    {row.on ? (
      <span className="flex items-center gap-1 text-12 font-medium text-green-text">
        <Icon name="check" size={14} />
        {COPY.on}
      </span>
    ) : (
      <ConnectAction row={row} primary={primary} onPick={onPick} />
    )}
  </div>
)

const RADIUS = 12
const ROUND = 2 * Math.PI * RADIUS

const Ring = ({ share }: { share: number }) => (
  <svg viewBox="0 0 30 30" width={30} height={30} fill="none" strokeWidth={2.5} aria-hidden>
    <circle cx={15} cy={15} r={RADIUS} className="stroke-line-3" />
    <circle
      cx={15}
      cy={15}
      r={RADIUS}
      strokeDasharray={ROUND}
      strokeDashoffset={ROUND * (1 - share)}
      transform="rotate(-90 15 15)"
      className="stroke-blue transition-[stroke-dashoffset] duration-container ease-fast"
    />
  </svg>
)
