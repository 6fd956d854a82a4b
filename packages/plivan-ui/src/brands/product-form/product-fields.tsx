import { parseMoney } from '@plivan/contract/money.ts'
import { PRODUCT_DESCRIPTION_MAX, PRODUCT_NAME_MAX } from '@plivan/contract/records/product.ts'
import { type ReactNode, type Ref, useId, useRef } from 'react'
import { charactersLeft } from '../../kit/fields/characters-left.ts'
import { Combobox, type ComboboxHandle } from '../../kit/fields/combobox.tsx'
import { Field } from '../../kit/fields/field.tsx'
import { Input } from '../../kit/fields/input.tsx'
import { Textarea } from '../../kit/fields/textarea.tsx'
import { Skeleton } from '../../kit/progress/skeleton.tsx'
import { INDUSTRIES } from '../entry/industries.ts'
import { PRODUCTS_COPY } from '../products-copy.ts'
import { CurrencyChoice } from './currency-choice.tsx'
import { PageField } from './page-field.tsx'
import { PriceField } from './price-field.tsx'
import { unreadableNumbers, possibleCurrencies, withCurrency } from './product-form.ts'
import { SizesField } from './sizes-field.tsx'
import type { ProductFormHandle } from './use-product-form.ts'

const COPY = PRODUCTS_COPY.fields
const OPTIONS = INDUSTRIES.map(({ id, name }) => ({ id, title: name }))

interface ProductFieldsProps {
  fields: ProductFormHandle
  disabled: boolean
  /** Absent for a product of the shop's catalogue, which keeps its name and industry. */
  own?: OwnFields
}

interface OwnFields {
  nameRef: Ref<HTMLInputElement>
  industryRef?: Ref<ComboboxHandle>
  nameRefusal?: string | undefined
  industryMissing?: boolean
}

export function ProductFields({ fields, disabled, own }: ProductFieldsProps) {
  const { form, fromPage, page, change } = fields
  const id = useId()
  const price = useRef<HTMLInputElement>(null)
  const isReading = page.status === 'reading'
  /** The page's text would overwrite anything typed during the read. */
  const isClosed = disabled || isReading
  const priced = withCurrency(form)
  const wrong = unreadableNumbers(priced)
  const which = possibleCurrencies(priced)

  /** The chosen currency replaces a sign that was typed before. */
  const chooseCurrency = (currency: string) =>
    change({ currency, price: parseMoney(form.price).sum })

  /** The question disappears once it is answered, so the focus moves to the price. */
  function answerWhich(currency: string) {
    chooseCurrency(currency)
    price.current?.focus()
  }

  return (
    <div className="flex min-w-0 flex-1 flex-col gap-3.5">
      {own && (
        <PageField
          label={COPY.name}
          htmlFor={`${id}-name`}
          fromPage={fromPage.includes('name')}
          error={own.nameRefusal}
        >
          <AwaitedField reading={isReading} words={form.name} className="h-9">
            <Input
              ref={own.nameRef}
              id={`${id}-name`}
              value={form.name}
              maxLength={PRODUCT_NAME_MAX}
              autoComplete="off"
              disabled={isClosed}
              onChange={(event) => change({ name: event.currentTarget.value })}
            />
          </AwaitedField>
        </PageField>
      )}
      <PageField
        label={COPY.description}
        htmlFor={`${id}-description`}
        fromPage={fromPage.includes('description')}
        help={charactersLeft(form.description, PRODUCT_DESCRIPTION_MAX)}
      >
        <AwaitedField reading={isReading} words={form.description} className="h-15">
          <Textarea
            id={`${id}-description`}
            value={form.description}
            maxLength={PRODUCT_DESCRIPTION_MAX}
            placeholder={COPY.descriptionPlaceholder}
            disabled={isClosed}
            className="h-15 min-h-15"
            onChange={(event) => change({ description: event.currentTarget.value })}
          />
        </AwaitedField>
      </PageField>
      <PageField label={COPY.sizes} htmlFor={`${id}-sizes`} fromPage={fromPage.includes('sizes')}>
        {isReading && form.sizes.length === 0 && !form.sizeDraft ? (
          <div className="flex gap-2">
            <Skeleton className="h-8 w-20 rounded-pill" />
            <Skeleton className="h-8 w-20 rounded-pill" />
          </div>
        ) : (
          <SizesField
            id={`${id}-sizes`}
            sizes={form.sizes}
            draft={form.sizeDraft}
            disabled={isClosed}
            onChange={(sizes) => change({ sizes })}
            onDraftChange={(sizeDraft) => change({ sizeDraft })}
          />
        )}
      </PageField>
      <div className="grid grid-cols-2 gap-3">
        <Field
          label={COPY.price}
          htmlFor={`${id}-price`}
          error={
            which ? (
              <CurrencyChoice {...which} disabled={disabled} onChoose={answerWhich} />
            ) : (
              wrong.price && COPY.priceUnreadable
            )
          }
        >
          <PriceField
            ref={price}
            id={`${id}-price`}
            price={form.price}
            currency={priced.currency}
            disabled={disabled}
            onPrice={(price) => change({ price })}
            onLeave={() =>
              priced !== form && change({ price: priced.price, currency: priced.currency })
            }
            onCurrency={chooseCurrency}
          />
        </Field>
        <Field
          label={COPY.stock}
          htmlFor={`${id}-stock`}
          error={wrong.stock && COPY.stockUnreadable}
        >
          <Input
            id={`${id}-stock`}
            value={form.stock}
            inputMode="numeric"
            autoComplete="off"
            placeholder={COPY.stockPlaceholder}
            disabled={disabled}
            onChange={(event) => change({ stock: event.currentTarget.value })}
          />
        </Field>
      </div>
      {own && (
        <Field
          label={COPY.industry}
          htmlFor={`${id}-industry`}
          error={own.industryMissing && COPY.industryMissing}
        >
          <Combobox
            id={`${id}-industry`}
            handle={own.industryRef}
            aria-label={COPY.industry}
            options={OPTIONS}
            value={form.industry}
            placeholder={COPY.industryPlaceholder}
            disabled={disabled}
            onValueChange={(industry) => change({ industry })}
          />
        </Field>
      )}
    </div>
  )
}

interface AwaitedFieldProps {
  reading: boolean
  words: string
  /** Sets the height of the field that it replaces. */
  className: string
  children: ReactNode
}

/** A field that already has text keeps showing it while the page is read. */
const AwaitedField = ({ reading, words, className, children }: AwaitedFieldProps) =>
  reading && !words ? <Skeleton className={`rounded-10 ${className}`} /> : children
