import { Chip, Chips } from '../../../kit/fields/chip.tsx'
import type { WordsSubject } from '../../parts/thread-parts.ts'
import { FOLLOWUP_COPY } from './followup-copy.ts'

type QuickRepliesProps = NonNullable<WordsSubject['choices']> & { disabled: boolean }

/** Ready-made replies to choose with one press. A second press removes the choice. */
export const QuickReplies = ({ options, picked, onPick, disabled }: QuickRepliesProps) => (
  <Chips role="group" aria-label={FOLLOWUP_COPY.choices} className="pr-2">
    {options.map(({ id, label }) => (
      <Chip
        key={id}
        selected={id === picked}
        disabled={disabled}
        onSelectedChange={(on) => onPick(on ? id : undefined)}
      >
        {label}
      </Chip>
    ))}
  </Chips>
)
