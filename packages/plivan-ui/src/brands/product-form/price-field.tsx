import { USUAL_CURRENCIES } from '@plivan/contract/currencies.ts'
import type { Ref } from 'react'
import { InputGroup } from '../../kit/fields/input-group.tsx'
import { Input } from '../../kit/fields/input.tsx'
import {
  Select,
  SelectContent,
  SelectItem,
  SelectTrigger,
  SelectValue,
} from '../../kit/fields/select.tsx'
import { affixOf } from '../../lib/affixes.ts'
import { PRODUCTS_COPY } from '../products-copy.ts'

const COPY = PRODUCTS_COPY.fields

interface PriceFieldProps {
  id: string
  ref: Ref<HTMLInputElement>
  price: string
  currency: string
  disabled: boolean
  onPrice: (price: string) => void
  onLeave: () => void
  onCurrency: (currency: string) => void
}

/** An amount with its currency inside the field. */
export function PriceField({
  id,
  ref,
  price,
  currency,
  disabled,
  onPrice,
  onLeave,
  onCurrency,
}: PriceFieldProps) {
  const { pre, post } = affixOf(currency)
  const currencies = USUAL_CURRENCIES.includes(currency)
    ? USUAL_CURRENCIES
    : [currency, ...USUAL_CURRENCIES]
  return (
    <InputGroup
      prefix={(pre || post).trim()}
      className="[&_input]:pr-22"
      action={
        <Select value={currency} onValueChange={onCurrency} disabled={disabled}>
          <SelectTrigger
            size="sm"
            variant="ghost"
            aria-label={COPY.currency}
            aria-invalid={undefined}
            className="h-7 w-auto gap-1 px-2"
          >
            <SelectValue />
          </SelectTrigger>
          <SelectContent align="end">
            {currencies.map((code) => (
              <SelectItem key={code} value={code}>
                {code}
              </SelectItem>
            ))}
          </SelectContent>
        </Select>
      }
    >
      <Input
        ref={ref}
        id={id}
        value={price}
        inputMode="decimal"
        autoComplete="off"
        placeholder={COPY.pricePlaceholder}
        disabled={disabled}
        onChange={(event) => onPrice(event.currentTarget.value)}
        onBlur={onLeave}
      />
    </InputGroup>
  )
}
