import { useState } from 'react'
import { Link } from 'react-router'
import { useProducts } from '../../../brands/entry/use-products.ts'
import { ROUTES } from '../../../core/routes.ts'
import { TOUR_ANCHORS } from '../../../frame/tour-anchors.ts'
import { useUiStore } from '../../../frame/ui-store.ts'
import { Button } from '../../../kit/buttons/button.tsx'
import { Badge } from '../../../kit/look/badge.tsx'
import { Icon, type IconName } from '../../../kit/look/icon.tsx'
import { Progress } from '../../../kit/progress/progress.tsx'
import { cn } from '../../../lib/cn.ts'
import { num } from '../../../lib/figures.ts'
import type { FirstRun } from '../../entry/first-run.ts'
import { START_COPY as COPY } from '../company-copy.ts'
import { HOME_CARD_CLASS } from '../home-parts.tsx'
import { StartTemplates } from './start-templates.tsx'
import { StepVisual } from './step-visual.tsx'

type Step = FirstRun['steps'][number]

const ACTIONS: Record<Exclude<Step['id'], 'product'>, { icon: IconName; to: string }> = {
  video: { icon: 'video', to: ROUTES.plivan },
  chat: { icon: 'ai-create', to: ROUTES.tasksNew },
  meta: { icon: 'meta', to: ROUTES.settingsMetaConnect },
}

interface StartHereProps {
  firstRun: FirstRun
  creditsBalance: number | null
  onAddProduct: () => void
}

/** Leads a new company to its first video, instead of showing figures that it does not have yet. */
export function StartHere({ firstRun, creditsBalance, onAddProduct }: StartHereProps) {
  const { steps, done } = firstRun
  const [chosen, setChosen] = useState<Step['id'] | null>(null)
  const open = steps.find(({ id }) => id === chosen) ?? steps.find((step) => !step.done)
  const product = useProducts().products[0]?.name
  const startTour = useUiStore((ui) => ui.startTour)
  return (
    <>
      <section
        aria-labelledby="start-here"
        data-tour-anchor={TOUR_ANCHORS.homeStartHere}
        className={cn(
          HOME_CARD_CLASS,
          'mt-6 grid grid-cols-[minmax(0,1fr)_minmax(0,1.6fr)] overflow-hidden @max-[812px]:grid-cols-1',
        )}
      >
        <div className="px-3 py-5">
          <div className="flex items-center gap-2.5 px-2">
            <h2 id="start-here" className="text-16 font-semibold">
              {COPY.title}
            </h2>
            <span className="text-13 text-ink-3">
              <b className="text-ink-1">{done}</b> {COPY.done(steps.length)}
            </span>
            <Button
              size="sm"
              variant="ghost"
              className="-mr-3 ml-auto"
              onClick={() => startTour('home')}
            >
              <Icon name="flag" />
              {COPY.tour}
            </Button>
          </div>
          <Progress
            aria-label={COPY.progress}
            value={(done / steps.length) * 100}
            className="mx-2 my-3 w-auto"
          />
          <ol className="flex flex-col gap-1">
            {steps.map((step, place) => (
              <StepRow
                key={step.id}
                step={step}
                place={place + 1}
                product={product}
                isOpen={step === open}
                onOpen={() => setChosen(step.id)}
              />
            ))}
          </ol>
        </div>
        {open && (
          <StepStage
            step={open}
            product={product}
            creditsBalance={creditsBalance}
            onAddProduct={onAddProduct}
          />
        )}
      </section>
      <StartTemplates />
    </>
  )
}

interface StepRowProps {
  step: Step
  place: number
  product: string | undefined
  isOpen: boolean
  onOpen: () => void
}

const StepRow = ({
  step: { id, done, optional },
  place,
  product,
  isOpen,
  onOpen,
}: StepRowProps) => (
  <li>
    <button
      type="button"
      aria-current={isOpen ? 'step' : undefined}
      onClick={onOpen}
      className={cn(
        'flex w-full items-center gap-3.5 rounded-10 px-3 py-2.5 text-left transition-colors duration-micro hover:bg-glass-1',
        isOpen && 'bg-glass-3 hover:bg-glass-3',
      )}
    >
      <span
        className={cn(
          'flex size-6 shrink-0 items-center justify-center rounded-pill text-12 font-semibold',
          done && 'bg-green-tint text-green-text',
          !done && (isOpen ? 'bg-accent text-white' : 'text-ink-3 inset-ring-2 inset-ring-line-3'),
        )}
      >
        {done ? <Icon name="check" size={14} /> : place}
      </span>
      <span className="min-w-0 flex-1">
        <span className={cn('flex items-center gap-2 text-14 font-medium', done && 'text-ink-2')}>
          {COPY.steps[id].title}
          {optional && <Badge>{COPY.optional}</Badge>}
        </span>
        <span className="block truncate text-12 text-ink-3">
          {done ? doneLine(id, product) : COPY.steps[id].line}
        </span>
      </span>
      <Icon name="chevron-right" size={14} className="text-ink-3" />
    </button>
  </li>
)

const doneLine = (id: Step['id'], product: string | undefined) =>
  id === 'product' && product ? COPY.productIn(product) : COPY.steps[id].done

interface StepStageProps {
  step: Step
  product: string | undefined
  creditsBalance: number | null
  onAddProduct: () => void
}

/** The description of the open step, with its picture and its action. */
function StepStage({ step: { id }, product, creditsBalance, onAddProduct }: StepStageProps) {
  const { head, about, action } = COPY.steps[id]
  return (
    <div className="flex min-w-0 items-center gap-6 bg-glass-1 px-9 py-6 @max-[1052px]:gap-3 @max-[1052px]:px-6 @max-[812px]:flex-wrap @max-[812px]:px-5">
      <div className="min-w-[210px] flex-1">
        <h3 className="line-clamp-4 max-w-[300px] text-20 font-semibold text-balance wrap-anywhere">
          {id === 'video' && product ? COPY.videoOf(product) : head}
        </h3>
        <p className="mt-1 max-w-[300px] text-14 text-ink-2">{about}</p>
        {id === 'product' ? (
          <Button size="lg" variant="primary" className="mt-6" onClick={onAddProduct}>
            <Icon name="package" />
            {action}
          </Button>
        ) : (
          <Button size="lg" variant="primary" className="mt-6" asChild>
            <Link to={ACTIONS[id].to} state={id === 'meta' ? { returnTo: ROUTES.home } : null}>
              <Icon name={ACTIONS[id].icon} />
              {action}
            </Link>
          </Button>
        )}
        {id === 'video' && creditsBalance !== null && (
          <p className="mt-3 text-12 text-ink-3">{COPY.credits(num(creditsBalance))}</p>
        )}
      </div>
      <StepVisual id={id} />
    </div>
  )
}
