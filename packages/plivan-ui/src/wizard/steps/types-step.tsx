import { INDUSTRIES } from '../../brands/entry/industries.ts'
import { FEATURE_LATER } from '../../core/feature-later.ts'
import {
  Select,
  SelectContent,
  SelectItem,
  SelectTrigger,
  SelectValue,
} from '../../kit/fields/select.tsx'
import { Badge } from '../../kit/look/badge.tsx'
import { StepCard } from '../parts/step-card.tsx'
import { AI_PICK_TYPE, type CreativeDraft, CUSTOM_TYPE } from '../plan/draft.ts'
import { productTypesFor } from '../plan/product-types.ts'
import { customTypeOf, sumTypes } from '../plan/type-rows.ts'
import { PLIVAN_COPY } from '../plivan-copy.ts'
import type { WizardActions } from '../state/wizard-state.ts'
import { AiPickCard } from './ai-pick-card.tsx'
import { OtherCard } from './other-card.tsx'
import { TypeCard } from './type-card.tsx'

const COPY = PLIVAN_COPY.types

type TypesStepProps = Pick<
  WizardActions,
  | 'toggleType'
  | 'oneMore'
  | 'oneFewer'
  | 'openCustomType'
  | 'saveCustomType'
  | 'removeCustomType'
  | 'setIndustry'
> & { n: number; draft: CreativeDraft; customTypeOpen: boolean }

/** Which types of video or picture to make, and how many of each. */
export function TypesStep({ n, draft, customTypeOpen, ...actions }: TypesStepProps) {
  const { product, kind, aiPick, types, count } = draft
  const chosen = sumTypes(types)
  const countOf = (id: string) => types.find((row) => row.id === id)?.n ?? 0
  const wired = (id: string) => ({
    onToggle: () => actions.toggleType(id),
    onMore: () => actions.oneMore(id),
    onFewer: () => actions.oneFewer(id),
  })
  return (
    <StepCard
      n={n}
      title={PLIVAN_COPY.steps.types}
      meta={COPY.meta(chosen, count)}
      metaTone={chosen === count ? 'default' : 'amber'}
      trailing={
        kind === 'video' && (
          <IndustryChoice industry={product.industry} onChange={actions.setIndustry} />
        )
      }
      tourAnchor="plivanTypesStep"
    >
      <div className="grid grid-cols-3 gap-2 @max-[940px]/page:grid-cols-2">
        {productTypesFor(product, kind, { aiPick }).map((option) => {
          const { id, label, desc } = option
          return id === AI_PICK_TYPE ? (
            <AiPickCard key={id} draft={draft} option={option} {...wired(id)} />
          ) : (
            <TypeCard key={id} name={label} line={desc} count={countOf(id)} {...wired(id)} />
          )
        })}
        <OtherCard
          own={customTypeOf(types)}
          open={customTypeOpen}
          onOpen={actions.openCustomType}
          onSave={actions.saveCustomType}
          onRemove={actions.removeCustomType}
          {...wired(CUSTOM_TYPE)}
        />
      </div>
    </StepCard>
  )
}

/** The value for "no industry", because every item of a select needs one. */
const NO_INDUSTRY = 'none'

interface IndustryChoiceProps {
  industry: string | null | undefined
  onChange: (industry: string) => void
}

const IndustryChoice = ({ industry, onChange }: IndustryChoiceProps) => (
  <Select
    value={industry ?? NO_INDUSTRY}
    onValueChange={(id) => onChange(id === NO_INDUSTRY ? '' : id)}
  >
    <SelectTrigger
      size="sm"
      variant="ghost"
      aria-label={COPY.industry}
      className="-mr-2.5 w-auto text-12 font-medium text-ink-2"
    >
      <SelectValue />
    </SelectTrigger>
    <SelectContent align="end">
      <SelectItem value={NO_INDUSTRY}>{COPY.noIndustry}</SelectItem>
      {INDUSTRIES.map(({ id, name }) => {
        const soon = id === 'places' && !FEATURE_LATER.coursesAndPlaces
        return (
          <SelectItem key={id} value={id} disabled={soon} tag={soon && <Badge>{COPY.soon}</Badge>}>
            {name}
          </SelectItem>
        )
      })}
    </SelectContent>
  </Select>
)
