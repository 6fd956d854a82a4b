import { printed } from '@plivan/contract/currencies.ts'
import { Chip } from '../../kit/fields/chip.tsx'
import { PRODUCTS_COPY } from '../products-copy.ts'

/** How many currencies are offered here. The list next to the price has the others, too. */
const SHOWN_MAX = 4

interface CurrencyChoiceProps {
  sign: string
  currencies: readonly string[]
  disabled: boolean
  onChoose: (currency: string) => void
}

/** Asks for the currency when the price has a sign that several currencies share. */
export const CurrencyChoice = ({ sign, currencies, disabled, onChoose }: CurrencyChoiceProps) => (
  <>
    {PRODUCTS_COPY.fields.whichCurrency(printed(sign))}
    <div className="mt-1.5 flex flex-wrap gap-1.5">
      {currencies.slice(0, SHOWN_MAX).map((currency) => (
        <Chip key={currency} size="sm" disabled={disabled} onClick={() => onChoose(currency)}>
          {currency}
        </Chip>
      ))}
    </div>
  </>
)
