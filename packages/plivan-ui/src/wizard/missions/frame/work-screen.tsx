import { Badge } from '../../../kit/look/badge.tsx'
import { Icon } from '../../../kit/look/icon.tsx'
import { IndeterminateProgressBar } from '../../../kit/progress/progress-indeterminate.tsx'
import { cn } from '../../../lib/cn.ts'
import { Art } from './art.tsx'
import type { MissionWork } from './mission-step.ts'
import { DEFAULT_WORK_MS } from './use-mission-flow.ts'
import './work-screen.css'

/** What a step shows while it works. */
export const WorkScreen = ({ work }: { work: MissionWork }) => (
  <div role="status" className="m-auto flex w-full flex-col items-center py-6 text-center">
    <span
      aria-hidden
      className="mb-6 flex size-16 animate-float items-center justify-center rounded-lg bg-blue-tint text-blue-text shadow-[0_12px_32px_-4px_color-mix(in_srgb,var(--color-blue)_35%,transparent)]"
    >
      <Icon name="sparkle" size={28} />
    </span>
    <h3 className="text-22 font-medium">{work.title}</h3>
    {work.sub && <p className="mt-1 max-w-[380px] text-14 text-balance text-ink-3">{work.sub}</p>}
    {work.run ? (
      <IndeterminateProgressBar label={work.title} className="mt-6 w-70" />
    ) : (
      <span className="mt-6 h-1 w-70 overflow-hidden rounded-pill bg-glass-3">
        <span
          style={{ animationDuration: `${work.ms ?? DEFAULT_WORK_MS}ms` }}
          className="block h-full animate-[mission-wait_linear_both] rounded-pill bg-blue"
        />
      </span>
    )}
    {work.skeleton && <Tiles {...work.skeleton} />}
  </div>
)

const Tiles = ({ n, cols, art, shape, name }: NonNullable<MissionWork['skeleton']>) => (
  <div className={cn('mt-8 grid gap-3', cols === 2 ? 'grid-cols-2' : 'grid-cols-4')}>
    {Array.from({ length: n }, (_, at) => (
      <div key={at} className="animate-blink">
        <Art art={art} size={shape} dim>
          <Badge tone="overlay" className="absolute bottom-1.5 left-1.5">
            {`${name} ${at + 1}`}
          </Badge>
        </Art>
      </div>
    ))}
  </div>
)
