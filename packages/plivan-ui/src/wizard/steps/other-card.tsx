import { Icon } from '../../kit/look/icon.tsx'
import { OwnWordsField } from '../parts/own-words-field.tsx'
import { PLIVAN_COPY } from '../plivan-copy.ts'
import { TypeCard } from './type-card.tsx'

const COPY = PLIVAN_COPY.types

const DASHED = 'min-h-[60px] rounded-md border border-dashed border-line-4 px-3 py-2.5 text-left'

interface OwnTypeCardProps {
  /** The operator's saved type, if there is one. */
  own: { label: string; n: number } | undefined
  /** Whether the field is shown. */
  open: boolean
  onOpen: () => void
  onSave: (label: string) => void
  onToggle: () => void
  onMore: () => void
  onFewer: () => void
  onRemove: () => void
}

/** A type in the operator's own words. */
export function OtherCard({ own, open, onOpen, onSave, ...card }: OwnTypeCardProps) {
  if (own?.label) return <TypeCard name={own.label} line={COPY.own} count={own.n} {...card} />
  if (open) {
    return (
      <div className={DASHED}>
        <div className="mb-1 text-13 font-medium text-ink-1">{COPY.other}</div>
        <OwnWordsField label={COPY.write} placeholder={COPY.placeholder} onSave={onSave} />
      </div>
    )
  }
  return (
    <button
      type="button"
      onClick={onOpen}
      className={`${DASHED} flex flex-col transition-colors duration-micro hover:bg-glass-1`}
    >
      <span className="flex items-center gap-1.5 text-13 font-medium text-ink-1">
        <Icon name="plus" size={14} />
        {COPY.other}
      </span>
      <span className="text-12 text-ink-3">{COPY.writeOwn}</span>
    </button>
  )
}
