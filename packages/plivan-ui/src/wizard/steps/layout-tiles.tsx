import { Tick } from '../../kit/tick.tsx'
import { cn } from '../../lib/cn.ts'
import { PressTile } from '../parts/press-tile.tsx'
import { CREATIVE_LAYOUTS } from '../plan/options.ts'

interface LayoutTilesProps {
  layout: string
  onLayout: (layout: string) => void
}

export const LayoutTiles = ({ layout, onLayout }: LayoutTilesProps) => (
  <div className="grid grid-cols-4 gap-2 max-lg:grid-cols-2">
    {CREATIVE_LAYOUTS.map(({ id, label, desc }) => {
      const on = id === layout
      return (
        <PressTile
          key={id}
          on={on}
          label={label}
          line={`${id} · ${desc}`}
          onPress={() => onLayout(id)}
          className="px-3 py-2"
        >
          <span className="flex items-center gap-2.5">
            <LayoutShape id={id} on={on} />
            <span className="min-w-0">
              <span className="block truncate text-13 font-medium text-ink-1">{label}</span>
              <span className="block truncate text-11 text-ink-3">{`${id} · ${desc}`}</span>
            </span>
          </span>
          {on && <Tick size="sm" className="absolute -top-0.5 -right-1.5" />}
        </PressTile>
      )
    })}
  </div>
)

/** As high as the tall shape, or as wide as the wide one. */
const SHAPE_SIZE = 20

function LayoutShape({ id, on }: { id: string; on: boolean }) {
  const [width = 1, height = 1] = id.split(':').map(Number)
  const unit = SHAPE_SIZE / Math.max(width, height)
  return (
    <span aria-hidden className="grid size-5 shrink-0 place-items-center">
      <span
        style={{ width: width * unit, height: height * unit }}
        className={cn('rounded-3 border-[1.5px]', on ? 'border-blue' : 'border-ink-4')}
      />
    </span>
  )
}
