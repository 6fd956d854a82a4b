import { PRODUCT_LINK_MAX } from '@plivan/contract/records/product.ts'
import type { FormEvent } from 'react'
import { Button } from '../../kit/buttons/button.tsx'
import { LoadingButton } from '../../kit/buttons/loading-button.tsx'
import { InputGroup } from '../../kit/fields/input-group.tsx'
import { Input } from '../../kit/fields/input.tsx'
import { Icon } from '../../kit/look/icon.tsx'
import { InlineError } from '../../kit/text/inline-error.tsx'
import { useSlow } from '../../kit/watch/use-slow.ts'
import { PRODUCTS_COPY } from '../products-copy.ts'

const COPY = PRODUCTS_COPY.page

interface PageAddressProps {
  link: string
  reading: boolean
  /** True if the page has already been read. */
  read: boolean
  refusal: string | undefined
  disabled: boolean
  onLink: (link: string) => void
  onRead: () => void
  onStop: () => void
}

/** The field for the address of the product's own page, which can fill most of the form. */
export function PageAddress(props: PageAddressProps) {
  const { link, reading, read, refusal, disabled, onLink, onRead, onStop } = props
  // The fields that the page fills are disabled while it is read, so a slow read can be cancelled.
  const isSlow = useSlow(reading)

  function submit(event: FormEvent) {
    event.preventDefault()
    if (isSlow) onStop()
    else if (!reading) onRead()
  }

  return (
    <form noValidate onSubmit={submit} className="flex flex-col gap-1.5">
      <div className="flex gap-2">
        <InputGroup icon={<Icon name="link" />}>
          <Input
            fieldSize="lg"
            type="url"
            value={link}
            maxLength={PRODUCT_LINK_MAX}
            aria-label={COPY.label}
            aria-invalid={refusal ? true : undefined}
            placeholder={COPY.placeholder}
            autoComplete="off"
            spellCheck={false}
            disabled={disabled}
            onChange={(event) => onLink(event.currentTarget.value)}
          />
        </InputGroup>
        <Button
          type="submit"
          size="lg"
          disabled={disabled || (reading && !isSlow)}
          className="w-37 shrink-0 px-0 disabled:opacity-100 aria-disabled:opacity-100"
        >
          <LoadingButton isLoading={reading} loadingText={isSlow ? COPY.stop : COPY.reading}>
            {read && <Icon name="refresh" />}
            {read ? COPY.readAgain : COPY.read}
          </LoadingButton>
        </Button>
      </div>
      {refusal && <InlineError>{refusal}</InlineError>}
    </form>
  )
}
