import { TOUR_ANCHORS } from '../../frame/tour-anchors.ts'
import { Icon, type IconName } from '../../kit/look/icon.tsx'
import { cn } from '../../lib/cn.ts'
import { PLIVAN_COPY } from '../plivan-copy.ts'

const COPY = PLIVAN_COPY.first.visual

const TINTS = [
  'bg-amber-tint text-amber-text',
  'bg-purple-tint text-purple-text',
  'bg-green-tint text-green-text',
]

/** Shows a newcomer how one product becomes several ads. */
export const ExamplePlan = () => (
  <figure
    aria-label={COPY.label}
    data-tour-anchor={TOUR_ANCHORS.plivanFirstVisual}
    className="flex flex-col gap-5 rounded-lg bg-bg-3 p-5 shadow-card select-none"
  >
    <div className="flex items-center gap-3">
      <Part icon="package" title={COPY.photo} text={COPY.product} tint="bg-glass-2 text-ink-2" />
      <Icon name="arrow-right" size={16} className="shrink-0 text-ink-4" />
      <Part
        icon="sparkle"
        title={COPY.pick}
        text={COPY.picked}
        tint="bg-purple-tint text-purple-text"
      />
    </div>
    <div className="grid grid-cols-3 gap-3">
      {COPY.videos.map(({ type, opening }, at) => (
        <div key={type} className="min-w-0">
          <div className={cn('flex aspect-3/4 items-center justify-center rounded-md', TINTS[at])}>
            <Icon name="play" size={20} />
          </div>
          <div className="mt-2 truncate text-13 font-medium">{type}</div>
          <div className="truncate text-12 text-ink-3">{opening}</div>
        </div>
      ))}
    </div>
  </figure>
)

interface PartProps {
  icon: IconName
  title: string
  text: string
  tint: string
}

const Part = ({ icon, title, text, tint }: PartProps) => (
  <div className="flex min-w-0 flex-1 items-center gap-3 rounded-md bg-glass-1 p-2.5">
    <span className={cn('grid size-9 shrink-0 place-items-center rounded-sm', tint)}>
      <Icon name={icon} size={18} />
    </span>
    <span className="min-w-0">
      <span className="block truncate text-12 text-ink-3">{title}</span>
      <span className="block truncate text-13 font-medium">{text}</span>
    </span>
  </div>
)
