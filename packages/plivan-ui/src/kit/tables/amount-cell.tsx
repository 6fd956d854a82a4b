import { type FocusEvent, type KeyboardEvent, useRef, useState } from 'react'
import { flushSync } from 'react-dom'
import { affixOf } from '../../lib/affixes.ts'
import { cn } from '../../lib/cn.ts'
import { usdShort } from '../../lib/figures.ts'
import { typedAmount } from '../../lib/typed-amount.ts'
import { PIECES_COPY } from '../copy/pieces-copy.ts'
import { hasLeftField } from '../fields/has-left-field.ts'
import { InputGroup } from '../fields/input-group.tsx'
import { Input } from '../fields/input.tsx'
import { Tooltip, TooltipContent, TooltipTrigger } from '../layers/tooltip.tsx'
import { Icon } from '../look/icon.tsx'
import { Spinner } from '../progress/spinner.tsx'

type AmountCellProps = {
  /** Names the amount and its owner, such as "Daily budget of Gift boxes". */
  label: string
  amount: number
  currency?: string | null
  /** The new amount while it is being saved. */
  saving?: number
  /** Why the last change was rejected. */
  refusal?: string
  disabled?: boolean
  /** `from` is the amount that was shown when the field was opened. */
  onSave: (amount: number, from: number) => void
}

/**
 * An amount of money that becomes an editable field when pressed. Enter and leaving the field save
 * the typed amount, Escape discards it.
 */
export function AmountCell({
  label,
  amount,
  currency,
  saving,
  refusal,
  disabled,
  onSave,
}: AmountCellProps) {
  const button = useRef<HTMLButtonElement>(null)
  const [typed, setTyped] = useState<string>()
  // The field's initial text. Leaving it unchanged saves nothing, even if a colleague has changed
  // the amount in the meantime.
  const [opened, setOpened] = useState('')
  const isNew = (next: number) => typed !== opened && next !== amount

  function leave() {
    flushSync(() => setTyped(undefined))
    button.current?.focus()
  }

  function onKeyDown(event: KeyboardEvent) {
    const next = amountOf(typed)
    if (event.key !== 'Escape' && (event.key !== 'Enter' || Number.isNaN(next))) return
    // Otherwise the same key press would activate the amount's button, which is focused by then.
    event.preventDefault()
    leave()
    if (event.key === 'Enter' && isNew(next)) onSave(next, Number(opened))
  }

  function onBlur(event: FocusEvent) {
    if (!hasLeftField(event)) return
    const next = amountOf(typed)
    // An invalid amount stays in the field and is marked until it is corrected or discarded.
    if (typed?.trim() && Number.isNaN(next)) return
    setTyped(undefined)
    if (isNew(next) && !Number.isNaN(next)) onSave(next, Number(opened))
  }

  if (typed !== undefined) {
    const isUnclear = typed !== '' && Number.isNaN(amountOf(typed))
    return (
      <InputGroup prefix={signOf(currency)} className={FIELD_PLACE}>
        <Input
          // oxlint-disable-next-line jsx-a11y/no-autofocus -- the operator has pressed the amount
          autoFocus
          inputMode="decimal"
          fieldSize="sm"
          aria-label={label}
          aria-invalid={isUnclear}
          title={isUnclear ? PIECES_COPY.table.notAnAmount : undefined}
          value={typed}
          // A ref selects the text only once. `onFocus` would also fire when the operator returns
          // to the window while typing.
          ref={selectAll}
          onChange={({ currentTarget }) => setTyped(currentTarget.value)}
          onKeyDown={onKeyDown}
          onBlur={onBlur}
          className="px-2.5 text-right text-14 tabular-nums"
        />
      </InputGroup>
    )
  }
  return (
    <div data-slot="amount-cell" className="flex flex-col items-end">
      <button
        ref={button}
        type="button"
        aria-label={`${label}: ${usdShort(saving ?? amount, currency)}`}
        aria-busy={saving !== undefined}
        disabled={disabled}
        onClick={() => {
          if (saving !== undefined) return
          setTyped(String(amount))
          setOpened(String(amount))
        }}
        className={cn(
          'tabular-nums',
          saving === undefined
            ? '-mx-1.5 rounded-6 px-1.5 transition-colors duration-micro enabled:hover:bg-glass-2'
            : `${FIELD_PLACE} flex h-[30px] cursor-progress! items-center justify-between rounded-sm bg-field px-2.5 inset-shadow-field`,
        )}
      >
        {saving === undefined ? (
          usdShort(amount, currency)
        ) : (
          <>
            <Spinner size="sm" /> {saving}
          </>
        )}
      </button>
      {refusal && saving === undefined && (
        <Tooltip>
          <TooltipTrigger className="flex items-center gap-1 text-11 leading-[14px] whitespace-nowrap text-red-text">
            <Icon name="alert" size={11} />
            {PIECES_COPY.table.notChanged}
          </TooltipTrigger>
          <TooltipContent>{refusal}</TooltipContent>
        </Tooltip>
      )}
    </div>
  )
}

const selectAll = (field: HTMLInputElement | null) => field?.select()

/** Extends past the column's edge, so that the figure does not shift when it becomes a field. */
const FIELD_PLACE = '-mr-2.5 ml-auto w-23'

const signOf = (currency?: string | null) => {
  const { pre, post } = affixOf(currency)
  return (pre || post).trim()
}

const amountOf = (typed = '') => typedAmount(typed) ?? Number.NaN
