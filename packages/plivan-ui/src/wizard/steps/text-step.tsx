import '../../core/adapters/sale-adapter.ts'
import { useEffect, useRef } from 'react'
import { flushSync } from 'react-dom'
import { priceWords } from '../../brands/entry/price-words.ts'
import { getAdapters } from '../../core/adapters/registry.ts'
import { useAdapter, useAdapterSnapshot } from '../../core/adapters/use-adapter.ts'
import { useReadOnReturn } from '../../core/reads/use-read-on-return.ts'
import { Tick } from '../../kit/buttons/tick.tsx'
import { Field } from '../../kit/fields/field.tsx'
import { focusFieldEnd } from '../../kit/fields/focus-field-end.ts'
import { Input } from '../../kit/fields/input.tsx'
import { PressTile } from '../parts/press-tile.tsx'
import { StepCard } from '../parts/step-card.tsx'
import { CREATIVE_TEXT_IDS, type CreativeDraft, type DraftText } from '../plan/draft.ts'
import { textWords } from '../plan/picture-words.ts'
import { PLIVAN_COPY } from '../plivan-copy.ts'

const COPY = PLIVAN_COPY.text
/** More words are hard to read on a small picture. */
const TEXT_MAX = 60

interface TextStepProps {
  n: number
  draft: CreativeDraft
  /** The operator's own text, also while another option is chosen. */
  customText: string
  onText: (text: DraftText) => void
}

interface TextOption {
  name: string
  line: string
  off?: boolean
  /** The text that the plan saves for this option. */
  words?: string
}

const readSale = () => void getAdapters().sale.load()

/** The text on the pictures. */
export function TextStep({ n, draft, customText, onText }: TextStepProps) {
  const { text, product } = draft
  const { sale } = useAdapterSnapshot(useAdapter('sale'))
  useReadOnReturn(readSale)
  const words = textWords(draft)
  const saleWords = sale.text.trim()
  const isOldSale = text.id === 'sale' && saleWords !== '' && saleWords !== text.words
  useEffect(() => {
    if (isOldSale) onText({ id: 'sale', words: saleWords })
  }, [isOldSale, saleWords, onText])
  const price = priceWords(product)
  // Focused only after a press: an operator who returns to the plan may be typing elsewhere.
  const ownField = useRef<HTMLInputElement>(null)
  const options: Record<DraftText['id'], TextOption> = {
    none: { name: COPY.none, line: COPY.noneDesc },
    name: { name: COPY.name, line: COPY.quoted(product.name) },
    price: { name: COPY.price, line: price ? COPY.quoted(price) : COPY.noPrice, off: !price },
    sale: {
      name: COPY.sale,
      line: saleWords ? COPY.quoted(saleWords) : COPY.noSale,
      off: !saleWords,
      words: saleWords,
    },
    custom: { name: COPY.custom, line: COPY.customDesc, words: customText },
  }
  return (
    <StepCard
      n={n}
      title={PLIVAN_COPY.steps.text}
      meta={text.id === 'none' ? COPY.none : words && COPY.quoted(words)}
    >
      <div className="grid grid-cols-5 gap-2 @max-[1180px]/page:grid-cols-3 @max-[680px]/page:grid-cols-2">
        {CREATIVE_TEXT_IDS.map((id) => {
          const { name, line, off = false } = options[id]
          const on = text.id === id
          return (
            <PressTile
              key={id}
              on={on}
              label={name}
              line={line}
              inert={off && !on}
              onPress={() => {
                if (on) return
                flushSync(() => onText({ id, words: options[id].words ?? '' }))
                focusFieldEnd(ownField.current)
              }}
              className="px-3 py-2.5 [&[inert]]:opacity-40"
            >
              <span className="text-13 font-medium text-ink-1">{name}</span>
              <span className="truncate text-12 text-ink-3">{line}</span>
              {on && <Tick size="sm" className="absolute -top-1 -right-1.5" />}
            </PressTile>
          )
        })}
      </div>
      {text.id === 'custom' && (
        <Field label={COPY.customLabel} htmlFor="plivan-own-text" className="mt-3.5 max-w-96">
          <Input
            id="plivan-own-text"
            ref={ownField}
            placeholder={COPY.customPlaceholder}
            maxLength={TEXT_MAX}
            value={text.words}
            onChange={({ currentTarget }) => onText({ id: 'custom', words: currentTarget.value })}
          />
        </Field>
      )}
    </StepCard>
  )
}
