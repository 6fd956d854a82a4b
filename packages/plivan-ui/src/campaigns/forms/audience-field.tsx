import type { MetaAudience } from '@plivan/contract/records/meta-account.ts'
import { Button } from '../../kit/buttons/button.tsx'
import { Field } from '../../kit/fields/field.tsx'
import { RadioGroup } from '../../kit/fields/radio-group.tsx'
import { usd } from '../../lib/figures.ts'
import { useMetaAudiences } from '../entry/audiences.ts'
import { sendOnEnter } from './form-keys.ts'
import { FORMS_COPY } from './forms-copy.ts'
import { PickCard } from './pick-card.tsx'

const COPY = FORMS_COPY.adSet.audience

interface AudienceFieldProps {
  /** Empty if Meta chooses the audience. */
  value: string
  onChange: (audienceId: string) => void
  currency: string
}

/** Lets Meta choose the audience, or offers the account's own audiences. */
export function AudienceField({ value, onChange, currency }: AudienceFieldProps) {
  const { usable, best, status, reload } = useMetaAudiences()
  const isBest = ({ id }: MetaAudience) => id === best?.id
  return (
    <Field
      label={COPY.label}
      error={
        status === 'error' && (
          <>
            {COPY.failed}{' '}
            <Button variant="link" onClick={() => void reload()} className="text-12">
              {COPY.tryAgain}
            </Button>
          </>
        )
      }
    >
      <RadioGroup
        aria-label={COPY.label}
        value={value}
        onValueChange={onChange}
        onKeyDown={sendOnEnter}
        className="-m-1 grid max-h-38 grid-cols-2 overflow-y-auto p-1"
      >
        <PickCard value="" title={COPY.meta} sub={COPY.metaSub} />
        {usable
          .toSorted((a, b) => Number(isBest(b)) - Number(isBest(a)))
          .map((audience) => (
            <PickCard
              key={audience.id}
              value={audience.id}
              title={audience.name}
              sub={
                best && isBest(audience) ? COPY.best(usd(best.cpo, currency)) : sizeWords(audience)
              }
            />
          ))}
      </RadioGroup>
    </Field>
  )
}

const sizeWords = ({ sizeUpper }: MetaAudience) =>
  sizeUpper ? COPY.people(sizeUpper.toLocaleString('en-US')) : COPY.yours
