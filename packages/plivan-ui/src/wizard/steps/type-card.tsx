import { Tick } from '../../kit/buttons/tick.tsx'
import { Icon } from '../../kit/look/icon.tsx'
import { cn } from '../../lib/cn.ts'
import { MiniStepper } from '../parts/mini-stepper.tsx'
import { PressTile } from '../parts/press-tile.tsx'
import { PLIVAN_COPY } from '../plivan-copy.ts'

interface TypeCardProps {
  name: string
  line?: string | undefined
  count: number
  /** True for the card of types that the service picks. */
  ai?: boolean
  title?: string
  onToggle: () => void
  onMore: () => void
  onFewer: () => void
  /** Only for the operator's own type. */
  onRemove?: () => void
}

/** One type of video or picture, and how many of it. */
export function TypeCard(props: TypeCardProps) {
  const { name, line, count, ai = false, title, onToggle, onMore, onFewer, onRemove } = props
  const on = count > 0
  const tick = <Tick tone={ai ? 'purple' : 'blue'} />
  return (
    <PressTile
      on={on}
      ai={ai}
      label={name}
      line={line}
      title={title}
      onPress={onToggle}
      className="min-h-[60px] px-3 py-2.5"
    >
      <span
        className={cn(
          'flex items-center gap-1.5 text-13 text-ink-1',
          on ? 'font-semibold' : 'font-medium',
          ai && 'text-purple-text',
        )}
      >
        {ai && <Icon name="sparkle" size={14} />}
        <span className="truncate">{name}</span>
        {on && onRemove && <span className="ml-auto">{tick}</span>}
      </span>
      {line && <span className="line-clamp-2 text-12 text-ink-3">{line}</span>}
      {(on || onRemove) && (
        <span className="mt-auto flex animate-fade-in items-center justify-between gap-2 pt-2">
          {on && <MiniStepper value={count} label={name} onMore={onMore} onFewer={onFewer} />}
          {onRemove ? (
            <button
              type="button"
              onClick={onRemove}
              className="pointer-events-auto ml-auto text-12 font-medium text-ink-3 hover:text-ink-1"
            >
              {PLIVAN_COPY.types.remove}
            </button>
          ) : (
            tick
          )}
        </span>
      )}
    </PressTile>
  )
}
