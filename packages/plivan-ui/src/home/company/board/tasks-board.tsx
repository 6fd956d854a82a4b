import type { ReactNode, Ref } from 'react'
import { Button } from '../../../kit/buttons/button.tsx'
import { PressGuard } from '../../../kit/layers/press-guard.tsx'
import { Icon } from '../../../kit/look/icon.tsx'
import { TaskGlyph, type TaskGlyphKind } from '../../../kit/progress/progress-task-glyph.tsx'
import { InlineError } from '../../../kit/text/inline-error.tsx'
import type { Autonomy } from '../../../suggestions/entry/autonomy.ts'
import { COMPANY_COPY } from '../company-copy.ts'
import { HomeSectionHead } from '../home-parts.tsx'
import { DailyCard } from './daily-card.tsx'
import type { useDailyPicks } from './use-daily-picks.ts'

const COPY = COMPANY_COPY.board

const COLUMNS = ['todo', 'doing', 'done'] as const
type ColumnId = (typeof COLUMNS)[number]
const GLYPH: Record<ColumnId, TaskGlyphKind> = { todo: 'todo', doing: 'run', done: 'done' }
const NOTHING_TO_DO = { loading: COPY.reading, error: COPY.failed, ready: COPY.empty.todo }

interface TasksBoardProps {
  ref: Ref<HTMLElement>
  autonomy: Autonomy
  picks: ReturnType<typeof useDailyPicks>
  /** Whether Meta is connected. Without it, there is no data about the ads. */
  hasMeta: boolean
  /** The loading state of the ads. */
  reading: keyof typeof NOTHING_TO_DO
  /** Shown instead of the columns until the picks are loaded. */
  instead?: ReactNode
}

/** The day's picks: to do, being changed, and done. */
export function TasksBoard({ ref, autonomy, picks, hasMeta, reading, instead }: TasksBoardProps) {
  const { daily, done, started, label, putOffCount } = autonomy
  const { boardOpen, setBoardOpen, open } = picks

  function columnOf({ id }: Autonomy['daily'][number]): ColumnId {
    if (done[id]) return 'done'
    return started[id] ? 'doing' : 'todo'
  }
  const inColumn = (column: ColumnId) => daily.filter((pick) => columnOf(pick) === column)
  const [first] = inColumn('todo')
  const nothingToDo = hasMeta ? NOTHING_TO_DO[reading] : COPY.emptyWithoutMeta

  return (
    <section ref={ref} className="scroll-mt-6">
      <HomeSectionHead title={COPY.title}>
        {boardOpen && <span className="text-13 text-ink-3">{COPY.line}</span>}
        <span className="ml-auto flex flex-wrap items-center gap-1.5">
          {boardOpen && (
            <Button
              size="sm"
              variant="ghost"
              title={COPY.whyTitle}
              onClick={() => open({ type: 'why' })}
            >
              <Icon name="info" />
              {COPY.why}
            </Button>
          )}
          {/* One button for both states, so that it keeps the keyboard focus. */}
          <Button size="sm" variant="ghost" onClick={() => setBoardOpen(!boardOpen)}>
            {boardOpen ? COPY.hide : COPY.show}
          </Button>
          {boardOpen && (
            <Button size="sm" title={COPY.autonomy} onClick={() => open({ type: 'autonomy' })}>
              <Icon name="sliders" />
              {label}
            </Button>
          )}
        </span>
      </HomeSectionHead>
      {boardOpen && autonomy.error && <InlineError className="mb-3">{autonomy.error}</InlineError>}
      {boardOpen &&
        (instead || (
          <div className="grid grid-cols-3 items-start gap-4 @max-[932px]:grid-cols-1">
            {COLUMNS.map((id) => (
              <Column
                key={id}
                id={id}
                picks={inColumn(id)}
                empty={id === 'todo' ? nothingToDo : COPY.empty[id]}
                footer={
                  id === 'todo' && (
                    <Button
                      size="sm"
                      variant="ghost"
                      title={COPY.addTitle}
                      className="-ml-1 self-start"
                      onClick={() => open({ type: 'add' })}
                    >
                      <Icon name="plus" />
                      {COPY.add}
                      {putOffCount > 0 && (
                        <span className="font-normal text-ink-3">{COPY.putOff(putOffCount)}</span>
                      )}
                    </Button>
                  )
                }
              >
                {inColumn(id).map((pick) => (
                  <DailyCard
                    key={pick.id}
                    pick={pick}
                    column={id}
                    entry={autonomy.log.find(
                      ({ id: entryId, rule, undone }) =>
                        !undone && (entryId === pick.id || rule === pick.id),
                    )}
                    isFirst={pick === first}
                    picks={picks}
                  />
                ))}
              </Column>
            ))}
          </div>
        ))}
    </section>
  )
}

interface ColumnProps {
  id: ColumnId
  picks: Autonomy['daily']
  empty: string
  footer: ReactNode
  children: ReactNode
}

const Column = ({ id, picks, empty, footer, children }: ColumnProps) => (
  <section aria-label={COPY.columns[id]} className="flex min-w-0 flex-col gap-2">
    <h3 className="flex items-center gap-2 px-1 text-14 font-medium">
      <TaskGlyph quiet kind={GLYPH[id]} fraction={0} />
      {COPY.columns[id]}
      <span className="font-normal text-ink-3 tabular-nums">{picks.length}</span>
    </h3>
    {/* Another card may have moved up under the pointer, or the same card may be about other ads
        now. */}
    <PressGuard
      meaning={picks
        .flatMap(({ id, title, willDo }) => [id, title, ...(willDo?.does ?? [])])
        .join()}
    >
      {picks.length === 0 ? (
        <p className="rounded-14 px-4 py-4 text-13 text-ink-3 inset-ring inset-ring-line-1">
          {empty}
        </p>
      ) : (
        children
      )}
      {footer}
    </PressGuard>
  </section>
)
