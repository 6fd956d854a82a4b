import { Button } from '../../kit/buttons/button.tsx'
import { Card } from '../../kit/layout/card.tsx'
import { Icon } from '../../kit/look/icon.tsx'
import { BoldRichText } from '../ask/bold-text.tsx'
import { DATA_COPY } from '../data-copy.ts'
import { BoardChartView, type BoardNumbers } from './board-chart-view.tsx'
import type { BoardItem } from './catalogue.ts'

const COPY = DATA_COPY.board

interface BoardProps {
  items: readonly BoardItem[]
  numbers: BoardNumbers
  onRemove: (index: number) => void
  /** Opens the dialog that adds charts. */
  onAdd: () => void
}

/** The operator's own collection of charts. */
export function Board({ items, numbers, onRemove, onAdd }: BoardProps) {
  if (items.length === 0) {
    return (
      <Card className="flex-row flex-wrap items-center gap-3 px-5 py-4 print:hidden">
        <Icon name="chart" className="text-ink-3" />
        <span className="min-w-60 flex-1 text-ink-2">{COPY.empty}</span>
        <Button size="sm" onClick={onAdd}>
          <Icon name="plus" />
          {COPY.add}
        </Button>
      </Card>
    )
  }
  return (
    <ul className="grid grid-cols-2 gap-3 @max-[1092px]:grid-cols-1 print:grid-cols-1">
      {items.map((item) => (
        <BoardCard
          key={`${item.title} ${item.index}`}
          item={item}
          numbers={numbers}
          onRemove={() => onRemove(item.index)}
        />
      ))}
    </ul>
  )
}

interface BoardCardProps {
  item: BoardItem
  numbers: BoardNumbers
  onRemove: () => void
}

/**
 * Returns the days that a chart covers. The breakdown may cover fewer than the page, and the
 * performance chart also names its figure.
 */
function daysOf({ chart, sub }: BoardItem, { dashboard, meta }: BoardNumbers) {
  if (chart.kind !== 'ads' || meta !== 'on') return sub
  if (chart.part === 'chart') return dashboard.chart.sub
  return (chart.part === 'brk' && dashboard.breakdown.meta) || sub
}

function BoardCard({ item, numbers, onRemove }: BoardCardProps) {
  const days = daysOf(item, numbers)
  return (
    <li className="flex min-w-0 break-inside-avoid *:flex-1">
      <Card>
        <div className="flex h-11 items-center gap-2.5 pt-1 pr-2 pl-(--card-pad)">
          <h3 className="max-w-full truncate text-14 font-semibold" title={item.title}>
            {item.title}
          </h3>
          {days && (
            <span className="min-w-0 flex-1 truncate text-12 text-ink-3 first-letter:uppercase">
              {days}
            </span>
          )}
          <Button
            size="icon-sm"
            variant="ghost"
            title={COPY.remove}
            aria-label={COPY.removeNamed(item.title)}
            onClick={onRemove}
            className="ml-auto print:hidden"
          >
            <Icon name="x" />
          </Button>
        </div>
        <div className="flex min-h-35 flex-1 flex-col justify-center px-(--card-pad) pt-2 pb-5">
          <BoardChartView item={item} numbers={numbers} />
        </div>
        {item.bullets.length > 0 && (
          <ul className="mx-(--card-pad) flex list-disc flex-col gap-1 py-3.5 pl-4 text-13 text-ink-2 shadow-hairline-t marker:text-ink-4">
            {item.bullets.map((bullet) => (
              <li key={bullet}>
                <BoldRichText text={bullet} />
              </li>
            ))}
          </ul>
        )}
      </Card>
    </li>
  )
}
