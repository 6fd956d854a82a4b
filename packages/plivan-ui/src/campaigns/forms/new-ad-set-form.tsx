import { type FormEvent, useId, useState } from 'react'
import { useNavigate } from 'react-router'
import { track } from '../../core/analytics/track.ts'
import { Button } from '../../kit/buttons/button.tsx'
import { LoadingButton } from '../../kit/buttons/loading-button.tsx'
import { Field } from '../../kit/fields/field.tsx'
import { Input } from '../../kit/fields/input.tsx'
import { DialogFooter } from '../../kit/layers/dialog.tsx'
import { useMountedRef } from '../../kit/watch/mounted-ref.ts'
import { showResult } from '../../work/answers/show-result.ts'
import { BudgetField } from '../entry/budget-field.tsx'
import { defaultBudget } from '../entry/budget-limit.ts'
import { parseBudget } from '../entry/budget.ts'
import { campaigns } from '../entry/campaigns.ts'
import { OPERATIONS_COPY } from '../operations/operations-copy.ts'
import type { CampaignsData, CampaignView } from '../state/campaigns-data.ts'
import { writeErrorCode } from '../state/refusals.ts'
import { AgesField } from './ages-field.tsx'
import { parseAges } from './ages.ts'
import { AudienceField } from './audience-field.tsx'
import { CountriesField } from './countries-field.tsx'
import { countryChoices } from './countries.ts'
import { FORMS_COPY } from './forms-copy.ts'
import { placementsOfChoice } from './placements.ts'
import { useBrandMarkets } from './use-brand-markets.ts'
import { META_CHOOSES, WhereField } from './where-field.tsx'

const COPY = FORMS_COPY.adSet

interface NewAdSetFormProps {
  campaign: CampaignView
  data: CampaignsData
  /** True if the campaign has the budget, so that its ad sets have none. */
  holdsBudget: boolean
  onClose: () => void
}

/** Keeps all input if Meta refuses the ad set. */
export function NewAdSetForm({ campaign, data, holdsBudget, onClose }: NewAdSetFormProps) {
  const navigate = useNavigate()
  const isShown = useMountedRef()
  const nameId = useId()
  const choices = countryChoices(data.adSets, campaign.id, useBrandMarkets())
  const [name, setName] = useState('')
  const [typedBudget, setTypedBudget] = useState<string>()
  const budget = typedBudget ?? String(defaultBudget(data.currency) ?? '')
  const [countries, setCountries] = useState<readonly string[]>(() =>
    choices.flatMap(({ code, from }) => (from === 'campaign' ? [code] : [])),
  )
  const [otherCountry, setOtherCountry] = useState('')
  const [ages, setAges] = useState({ min: '', max: '' })
  const [where, setWhere] = useState<string>(META_CHOOSES)
  const [audienceId, setAudienceId] = useState('')
  const [checked, setChecked] = useState(false)
  const [creating, setCreating] = useState(false)

  async function create(event: FormEvent) {
    event.preventDefault()
    setChecked(true)
    const dailyBudget = holdsBudget ? undefined : parseBudget(budget)
    const limits = parseAges(ages.min, ages.max)
    const isWhole = name.trim() && (holdsBudget || dailyBudget !== undefined)
    // The country field shows its own error for text that is not a country.
    if (!isWhole || typeof limits === 'string' || otherCountry.trim() || creating) return

    const input = {
      campaignId: campaign.id,
      name: name.trim(),
      dailyBudget,
      ...(countries.length > 0 && { countries: [...countries] }),
      ...limits,
      placements: placementsOfChoice(where),
      ...(audienceId && { audienceId }),
    }
    setCreating(true)
    const result = await campaigns().createAdSet(input)
    setCreating(false)
    track('ad_set_created', {
      ok: result.ok,
      budget_holder: holdsBudget ? 'campaign' : 'adsets',
      daily_budget: dailyBudget,
      countries_count: countries.length,
      age_min: limits.ageMin,
      age_max: limits.ageMax,
      placement_choice: where,
      audience: audienceId ? 'custom_audience' : 'meta_choose',
      error_code: writeErrorCode(result),
    })
    showResult(result, 'ad_set_create', {
      what: OPERATIONS_COPY.adSet.what(input.name, campaign.name),
      again: () => campaigns().createAdSet(input),
    })
    // The form may have been closed, or even reopened, since.
    if (!isShown.current) return
    if (result.ok || result.why === 'held') onClose()
    if (result.ok && result.route) void navigate(result.route)
  }

  return (
    <form onSubmit={(event) => void create(event)} noValidate className="flex flex-col gap-5">
      <div className="flex items-start gap-4">
        <Field
          label={COPY.name}
          htmlFor={nameId}
          error={checked && !name.trim() && COPY.nameMissing}
          className="flex-1"
        >
          <Input id={nameId} value={name} onChange={({ target }) => setName(target.value)} />
        </Field>
        {!holdsBudget && (
          <BudgetField
            value={budget}
            onChange={setTypedBudget}
            currency={data.currency}
            checked={checked}
            className="w-48"
          />
        )}
      </div>
      <CountriesField
        choices={choices}
        chosen={countries}
        onChange={setCountries}
        typed={otherCountry}
        onType={setOtherCountry}
      />
      <div className="grid grid-cols-[192px_1fr] items-start gap-4 max-sm:grid-cols-1">
        <AgesField value={ages} onChange={setAges} checked={checked} />
        <WhereField value={where} onChange={setWhere} />
      </div>
      <AudienceField value={audienceId} onChange={setAudienceId} currency={data.currency} />
      <DialogFooter>
        <Button type="button" variant="ghost" onClick={onClose}>
          {FORMS_COPY.cancel}
        </Button>
        <Button type="submit" variant="primary" disabled={creating} aria-busy={creating}>
          <LoadingButton isLoading={creating} loadingText={COPY.creating}>
            {COPY.create}
          </LoadingButton>
        </Button>
      </DialogFooter>
    </form>
  )
}
