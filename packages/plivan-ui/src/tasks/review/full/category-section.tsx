import {
  OTHER_CATEGORY_LABEL_MAX,
  OTHER_CATEGORY_PREFIX,
} from '@plivan/contract/records/variant.ts'
import { useRef } from 'react'
import { flushSync } from 'react-dom'
import { Chip, Chips } from '../../../kit/fields/chip.tsx'
import { Input } from '../../../kit/fields/input.tsx'
import { SideSection } from '../../../kit/layout/view-frame.tsx'
import { REVIEW_COPY } from '../review-copy.ts'
import type { categoryOf } from '../verdicts/verdict-rights.ts'

const COPY = REVIEW_COPY.full_view

interface CategorySectionProps {
  category: ReturnType<typeof categoryOf>
  disabled: boolean
  onChoose: (category: string) => void
}

/** Asks for the category of a new product, with options and a text field. */
export function CategorySection({ category, disabled, onChoose }: CategorySectionProps) {
  const { choices, selected, otherPicked } = category
  const field = useRef<HTMLInputElement>(null)
  if (!choices) return null

  function chooseOther() {
    // The field exists only once "Other" is chosen. Choosing it again keeps the typed text.
    if (!otherPicked) flushSync(() => onChoose(OTHER_CATEGORY_PREFIX))
    field.current?.focus()
  }

  const chosen = (isChosen: boolean) => ({
    role: 'radio',
    'aria-checked': isChosen,
    selected: isChosen,
    disabled,
  })
  return (
    <SideSection title={choices.label || COPY.category}>
      <Chips role="radiogroup" aria-label={choices.label || COPY.category}>
        {choices.options.map(({ id, label }) => (
          <Chip key={id} {...chosen(id === selected)} onClick={() => onChoose(id)}>
            {label}
          </Chip>
        ))}
        <Chip {...chosen(otherPicked)} onClick={chooseOther}>
          {COPY.other}
        </Chip>
      </Chips>
      {otherPicked && (
        <Input
          ref={field}
          className="h-[30px]"
          aria-label={COPY.otherLabel}
          placeholder={COPY.otherLabel}
          maxLength={OTHER_CATEGORY_LABEL_MAX}
          disabled={disabled}
          value={selected?.slice(OTHER_CATEGORY_PREFIX.length) ?? ''}
          onChange={({ target }) => onChoose(OTHER_CATEGORY_PREFIX + target.value)}
        />
      )}
      <p className="text-12 text-ink-3">{COPY.categoryHint}</p>
    </SideSection>
  )
}
