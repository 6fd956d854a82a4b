import { printed } from '@plivan/contract/currencies.ts'
import { Chip } from '../../kit/fields/chip.tsx'
import { PRODUCTS_COPY } from '../products-copy.ts'

/** The list of currencies beside the price holds the others too. */
const SHOWN_MAX = 4

interface WhichCurrencyProps {
  sign: string
  currencies: readonly string[]
  disabled: boolean
  onChoose: (currency: string) => void
}

/** Asks what a price is in whose sign several countries have. */
export const WhichCurrency = ({ sign, currencies, disabled, onChoose }: WhichCurrencyProps) => (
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
