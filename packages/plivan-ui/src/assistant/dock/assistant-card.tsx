import { Link, useNavigate } from 'react-router'
import { ROUTES } from '../../core/routes.ts'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { pageAt } from '../../frame/pages.ts'
import { useChatPageName } from '../../frame/use-face.ts'
import { Button } from '../../kit/buttons/button.tsx'
import { usePressGuard } from '../../kit/layers/press-guard.tsx'
import { Icon } from '../../kit/look/icon.tsx'
import { Spinner } from '../../kit/progress/spinner.tsx'
import { TileIcon } from '../../kit/tiles/tile-icon.tsx'
import { cn } from '../../lib/cn.ts'
import { HeldNotices } from '../../work/answers/held-notices.tsx'
import { stageAction, stageNote, taskStage } from '../../work/reading/task-stage.ts'
import { taskSourceState } from '../../work/start/task-source.ts'
import { ASSISTANT_COPY } from '../assistant-copy.ts'
import { pressButton } from '../conversation/card-actions.ts'
import { cardsAtWork } from '../conversation/card-outcomes.ts'
import type { ItemOf } from '../skills/conversation-items.ts'
import { changeOf, type ReplyCard } from '../skills/reply-card.ts'
import { RichText } from './rich-text.tsx'

interface AssistantCardProps {
  item: ItemOf<'card'>
  /** Called with the option that the operator chose. */
  onPick: (option: string) => void
}

/** A card below an answer. One of its buttons may make a real change. */
export function AssistantCard({ item, onPick }: AssistantCardProps) {
  const { id, card, applied, task } = item
  const { head, kv, diff, bars, note, options } = card
  const isBare = !head && !kv
  // A new card may appear where the operator is about to press.
  const { region } = usePressGuard()
  return (
    <section
      aria-label={head?.title}
      data-testid="assistant-card"
      {...region}
      className={cn('flex flex-col gap-3', !isBare && 'rounded-14 bg-bg-3 p-4 shadow-card')}
    >
      {head && <CardHead head={head} />}
      {kv && kv.length > 0 && <Rows rows={kv} />}
      {diff && <ValueChange {...diff} />}
      {bars?.map(({ label, text }) => (
        <p key={label} className="flex justify-between gap-3 text-13">
          <span className="text-ink-3">{label}</span>
          {text}
        </p>
      ))}
      {note && (
        <p dir="auto" className="text-13 wrap-anywhere text-ink-3">
          {note}
        </p>
      )}
      {options?.map(({ n, label }) => (
        <Button key={n} size="sm" className="justify-start" onClick={() => onPick(label)}>
          <span className="text-ink-3">{n}</span>
          {label}
        </Button>
      ))}
      {applied ? <Done card={card} /> : <Buttons id={id} card={card} />}
      {!applied && head && <HeldNotices what={changeOf(card)} />}
      {task && <TaskLine {...task} />}
    </section>
  )
}

export const CardHead = ({ head }: { head: NonNullable<ReplyCard['head']> }) => (
  <div className="flex items-center gap-2.5">
    <TileIcon size={32}>
      <Icon name={head.ico} />
    </TileIcon>
    <div className="min-w-0">
      <h3 title={head.title} className="truncate text-14 font-semibold">
        {head.title}
      </h3>
      {head.meta && <p className="truncate text-12 text-ink-3">{head.meta}</p>}
    </div>
  </div>
)

const Rows = ({ rows }: { rows: NonNullable<ReplyCard['kv']> }) => (
  <dl>
    {rows.map(({ k, v, strong, mono }) => (
      <div
        key={k}
        className="flex min-h-8 items-center justify-between gap-4 py-1.5 text-13 not-last:shadow-hairline-b"
      >
        <dt className="shrink-0 text-ink-3">{k}</dt>
        <dd
          dir="auto"
          className={cn(
            'text-right wrap-anywhere tabular-nums',
            strong && 'font-semibold',
            mono && 'font-mono',
          )}
        >
          {v}
        </dd>
      </div>
    ))}
  </dl>
)

function ValueChange({ now, after }: NonNullable<ReplyCard['diff']>) {
  const { labels } = ASSISTANT_COPY
  const label = 'text-11 tracking-wide text-ink-3 uppercase'
  return (
    <div className="flex items-center gap-3 rounded-10 bg-glass-1 px-3.5 py-2.5">
      <div className="min-w-0 flex-1">
        <p className={label}>{labels.now}</p>
        <p className="text-15 text-ink-2">{now}</p>
      </div>
      <Icon name="arrow-right" size={16} className="text-ink-3" />
      <div className="min-w-0 flex-1">
        <p className={label}>{labels.after}</p>
        <p className="text-15 font-semibold">{after}</p>
      </div>
    </div>
  )
}

const Done = ({ card }: { card: ReplyCard }) =>
  card.applied && (
    <p role="status" className="flex min-h-[30px] items-center gap-2 text-13 text-green-text">
      <Icon name="check-circle" size={16} />
      <span className="min-w-0 wrap-anywhere">
        <RichText line={card.applied.done} />
      </span>
    </p>
  )

function Buttons({ id, card }: { id: number; card: ReplyCard }) {
  const navigate = useNavigate()
  const busy = cardsAtWork.useIsRunning(String(id))
  // Hides buttons that lead to pages which do not exist yet.
  const buttons = (card.buttons ?? []).filter(({ route }) => !route || pageAt(route))
  if (buttons.length === 0) return null
  return (
    <div className="flex flex-wrap items-center gap-2 [&>[data-variant=ghost]:first-child]:-ml-3">
      {buttons.map((button) => (
        <Button
          key={button.label}
          size="sm"
          variant={button.style}
          aria-disabled={busy}
          className={cn(button.style === 'primary' && buttons.length > 1 && 'ml-auto')}
          onClick={() => pressButton(id, card, button, navigate)}
        >
          {busy && button.style === 'primary' && <Spinner size="sm" tone="current" />}
          {button.label}
        </Button>
      ))}
    </div>
  )
}

/** Links to the chat that does the card's work. */
function TaskLine({ id, number }: { id: string; number: number }) {
  const stage = usePlivan(({ tickets }) => taskStage(tickets[id]))
  const page = useChatPageName()
  const { ofCard } = ASSISTANT_COPY.task
  return (
    <p className="flex items-center gap-1.5 text-13 text-ink-3">
      <Icon name="tasks" size={14} />
      {ofCard(number, stageNote(stage, 'own', page))}
      <Link
        to={ROUTES.task(id)}
        state={taskSourceState('assistant')}
        className="font-medium text-blue-text hover:underline"
      >
        {stageAction(stage, 'own')}
      </Link>
    </p>
  )
}
