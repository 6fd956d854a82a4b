import { Chip } from '../../kit/fields/chip.tsx'
import { Icon } from '../../kit/look/icon.tsx'
import { OwnWordsField } from '../parts/own-words-field.tsx'
import { RadioChip, RadioChips } from '../parts/radio-chip.tsx'
import { StepCard } from '../parts/step-card.tsx'
import { type CreativeDraft, hasTheme } from '../plan/draft.ts'
import { CREATIVE_THEMES } from '../plan/options.ts'
import { orderByLabel } from '../plan/theme-days.ts'
import { PLIVAN_COPY } from '../plivan-copy.ts'

const COPY = PLIVAN_COPY.theme
const NONE = 'none'
const OWN = 'own'

interface ThemeStepProps {
  n: number
  draft: CreativeDraft
  /** The operator's saved theme. */
  customTheme: string
  customOpen: boolean
  /** Choosing the same theme again clears it. */
  onChoose: (id: string) => void
  onChooseCustom: () => void
  onOpenCustom: () => void
  onSaveCustom: (words: string) => void
  onRemoveCustom: () => void
}

/** The day or season that the ads are for. */
export function ThemeStep({ n, draft, customTheme, customOpen, ...on }: ThemeStepProps) {
  const { theme } = draft
  const chosen = !hasTheme(draft) ? NONE : theme.custom ? OWN : theme.id

  function choose(id: string) {
    if (id === OWN || (id === NONE && chosen === OWN)) on.onChooseCustom()
    else on.onChoose(id === NONE ? theme.id : id)
  }

  return (
    <StepCard n={n} title={PLIVAN_COPY.steps.theme} meta={COPY.optional}>
      <RadioChips aria-label={PLIVAN_COPY.steps.theme} value={chosen} onValueChange={choose}>
        <RadioChip value={NONE} selected={chosen === NONE}>
          {COPY.noneChip}
        </RadioChip>
        {CREATIVE_THEMES.map(({ id, name }) => (
          <RadioChip key={id} value={id} selected={chosen === id}>
            {name}
          </RadioChip>
        ))}
        {customTheme && (
          <span className="relative inline-flex max-w-full">
            <RadioChip
              value={OWN}
              selected={chosen === OWN}
              icon={<Icon name="edit" />}
              className="pr-7"
            >
              {customTheme}
            </RadioChip>
            <button
              type="button"
              aria-label={COPY.remove}
              title={COPY.remove}
              onClick={on.onRemoveCustom}
              className="absolute top-1 right-1 grid size-5 place-items-center rounded-pill text-ink-3 hover:bg-glass-3 hover:text-ink-1"
            >
              <Icon name="x" size={12} />
            </button>
          </span>
        )}
        {!customTheme && customOpen && (
          <OwnWordsField
            label={COPY.write}
            placeholder={COPY.placeholder}
            onSave={on.onSaveCustom}
            className="h-7 w-40"
          />
        )}
        {!customTheme && !customOpen && (
          <Chip size="sm" dashed icon={<Icon name="plus" />} onClick={on.onOpenCustom}>
            {COPY.other}
          </Chip>
        )}
      </RadioChips>
      <p className="mt-auto pt-4 text-12 text-ink-3">
        <ThemeLine draft={draft} />
      </p>
    </StepCard>
  )
}

function ThemeLine({ draft }: { draft: CreativeDraft }) {
  if (!hasTheme(draft)) return COPY.none
  const day = draft.kind === 'video' ? orderByLabel(draft.theme) : undefined
  return (
    <>
      <b className="font-semibold text-ink-1">{draft.theme.label}</b>
      {[COPY.frames, day && COPY.orderBy(day)].map((words) => words && ` · ${words}`)}
    </>
  )
}
