import { Button } from '../../kit/buttons/button.tsx'
import { Icon } from '../../kit/look/icon.tsx'
import { TileIcon } from '../../kit/tiles/tile-icon.tsx'
import { cn } from '../../lib/cn.ts'
import { pressKey } from '../../lib/press-key.ts'
import { FlowArt } from '../canvas/flow-art.tsx'
import { ChannelIcons, FlowStatusLabel } from '../canvas/parts.tsx'
import type { FlowRow } from '../records/flow-rows.ts'
import { RETARGETING_COPY } from '../retargeting-copy.ts'
import { HowPopover } from './how-popover.tsx'

const COPY = RETARGETING_COPY.who

/** The columns: people, flow, result and action. On a narrow page a row takes two lines. */
export const WHO_GRID = 'grid grid-cols-[minmax(0,1fr)_178px_206px_112px] items-center gap-x-4 px-5'

interface WhoRowProps {
  row: FlowRow
  /** Whether the flow was just turned on. */
  fresh: boolean
  onOpen: () => void
  onAsk: () => void
}

export const WhoRow = ({ row, fresh, onOpen, onAsk }: WhoRowProps) => {
  const { flow, live, statusLabel, who, people, ico, art, channels, action } = row
  return (
    <li className="border-t border-line-1">
      <div
        role="link"
        tabIndex={0}
        aria-label={flow.name}
        data-fresh={fresh || undefined}
        onClick={onOpen}
        onKeyDown={pressKey(onOpen)}
        className={cn(
          WHO_GRID,
          'min-h-16 cursor-pointer gap-y-1.5 py-2.5 -outline-offset-2 transition-colors duration-micro hover:bg-glass-1 @max-[860px]/page:grid-cols-[minmax(0,1fr)_auto]',
          fresh && 'animate-rise',
        )}
      >
        <div className="flex min-w-0 items-center gap-3">
          {art ? (
            <FlowArt art={art} size="tile" />
          ) : (
            <TileIcon>
              <Icon name={ico} />
            </TileIcon>
          )}
          <div className="min-w-0">
            <p className="truncate text-14 font-medium">{who}</p>
            <p className="truncate text-13 text-ink-3 tabular-nums">{people || flow.trigger}</p>
          </div>
        </div>
        <div className="min-w-0 @max-[860px]/page:order-3 @max-[860px]/page:pl-12">
          <p className="truncate text-14">{flow.name}</p>
          <p className="flex items-center gap-1.5 text-13 text-ink-3">
            <FlowStatusLabel live={live} label={statusLabel} />
            <span aria-hidden>·</span>
            <ChannelIcons channels={channels} />
          </p>
        </div>
        <div className="min-w-0 text-13 text-ink-2 @max-[860px]/page:order-4 @max-[860px]/page:text-right">
          <Result row={row} />
        </div>
        <div className="flex justify-end @max-[860px]/page:order-2">
          {action.verb === 'ask' ? (
            <Button
              size="sm"
              variant={action.primary ? 'primary' : 'secondary'}
              onClick={(event) => {
                event.stopPropagation()
                onAsk()
              }}
            >
              {action.label}
            </Button>
          ) : (
            <Button
              size="sm"
              variant="ghost"
              className="-mr-3"
              onClick={(event) => {
                event.stopPropagation()
                onOpen()
              }}
            >
              {action.label}
            </Button>
          )}
        </div>
      </div>
    </li>
  )
}

function Result({ row: { result } }: Pick<WhoRowProps, 'row'>) {
  switch (result.kind) {
    case 'recovered':
      return (
        <>
          {result.back} · <b className="font-semibold text-green-text">{result.amount}</b>
        </>
      )
    case 'ads':
      return (
        <>
          {result.text} · <b className="font-semibold text-ink-1">{result.spend}</b>
        </>
      )
    case 'estimate':
      return (
        <span className="inline-flex items-center gap-1.5">
          <span>
            {COPY.about} <b className="font-semibold text-ink-1">{result.amount}</b> {COPY.aMonth}
          </span>
          <HowPopover note={result.note} />
        </span>
      )
    case 'sends':
      return result.text
    case 'starting':
    case 'none':
      return <span className="text-ink-3">{result.text}</span>
  }
}
