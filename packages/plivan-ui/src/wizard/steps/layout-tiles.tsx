import { Tick } from '../../kit/buttons/tick.tsx'
import { cn } from '../../lib/cn.ts'
import { PressTile } from '../parts/press-tile.tsx'
import { CREATIVE_LAYOUTS } from '../plan/options.ts'

interface LayoutTilesProps {
  layout: string
  onLayout: (layout: string) => void
}

export const LayoutTiles = ({ layout, onLayout }: LayoutTilesProps) => (
  <div className="grid grid-cols-4 gap-2 @max-[940px]/page:grid-cols-2">
    {CREATIVE_LAYOUTS.map(({ id, label, desc }) => {
      const on = id === layout
      return (
        <PressTile
          key={id}
          on={on}
          label={label}
          line={`${id} · ${desc}`}
          onPress={() => onLayout(id)}
          className="px-3 py-1.5"
        >
          <span className="flex items-center gap-2.5">
            <LayoutShape id={id} on={on} />
            <span className="min-w-0">
              <span
                className={cn(
                  'block truncate text-13 font-medium',
                  on ? 'text-ink-1' : 'text-ink-2',
                )}
              >
                {label}
              </span>
              <span className="block truncate text-11 text-ink-3">{`${id} · ${desc}`}</span>
            </span>
          </span>
          {on && <Tick size="sm" className="absolute -top-0.5 -right-1.5" />}
        </PressTile>
      )
    })}
  </div>
)

/** All shapes cover the same area, so that none looks more important. */
const SHAPE_AREA = 15 ** 2

function LayoutShape({ id, on }: { id: string; on: boolean }) {
  const [width = 1, height = 1] = id.split(':').map(Number)
  const unit = Math.sqrt(SHAPE_AREA / (width * height))
  return (
    <span aria-hidden className="grid size-5 shrink-0 place-items-center">
      <span
        style={{ width: width * unit, height: height * unit }}
        className={cn('rounded-3 border-[1.5px]', on ? 'border-blue' : 'border-ink-4')}
      />
    </span>
  )
}
