import { type FormEvent, useState } from 'react'
import { useFreshProducts, useProducts } from '../../brands/entry/use-products.ts'
import { track } from '../../core/analytics/track.ts'
import { Button } from '../../kit/buttons/button.tsx'
import { Field } from '../../kit/fields/field.tsx'
import { RadioGroup } from '../../kit/fields/radio-group.tsx'
import { DialogFooter } from '../../kit/layers/dialog.tsx'
import { toast } from '../../kit/layers/toast.tsx'
import { Spinner } from '../../kit/progress/spinner.tsx'
import { showResult } from '../../work/answers/show-result.ts'
import { BudgetField } from '../entry/budget-field.tsx'
import { defaultBudget } from '../entry/budget-limit.ts'
import { BudgetNote } from '../entry/budget-note.tsx'
import { parseBudget } from '../entry/budget.ts'
import { campaigns, useCampaigns } from '../entry/campaigns.ts'
import type { NewCampaignRequest } from '../entry/new-campaign.ts'
import { isUnfinished } from '../operations/create-campaign.ts'
import { OPERATIONS_COPY } from '../operations/operations-copy.ts'
import type { CampaignView, GroupView } from '../state/campaigns-data.ts'
import { writeErrorCode } from '../state/refusals.ts'
import { sendOnEnter } from './form-keys.ts'
import { FORMS_COPY } from './forms-copy.ts'
import { PickCard } from './pick-card.tsx'
import { placementsOfChoice } from './placements.ts'
import { SubjectSelect } from './subject-select.tsx'
import { groupOf, type Subject, subjectFor, subjectsOf } from './what-it-sells.ts'
import { META_CHOOSES, WhereField } from './where-field.tsx'

const COPY = FORMS_COPY.campaign

interface NewCampaignFormProps {
  request: NewCampaignRequest
  /** Called when the campaign is requested, so that the dialog can close. */
  onSent: () => void
  onCancel: () => void
}

export function NewCampaignForm({ request, onSent, onCancel }: NewCampaignFormProps) {
  const { data } = useCampaigns()
  useFreshProducts()
  const { products } = useProducts()
  const [chosenId, setChosenId] = useState<string>()
  const [goal, setGoal] = useState<string>(COPY.goals[0].value)
  const [typedBudget, setTypedBudget] = useState<string>()
  const [where, setWhere] = useState<string>(META_CHOOSES)
  const [checked, setChecked] = useState(false)

  const { campaigns: there = [], adSets = [] } = data ?? {}
  const hasAdSet = ({ id }: CampaignView) => adSets.some(({ campaignId }) => campaignId === id)
  const isTaken = (name: string) =>
    there.some((one) => one.name === name && (hasAdSet(one) || !isUnfinished(name)))
  const subjects = subjectsOf(products, data)
  const subject =
    subjects.find(({ id }) => id === chosenId) ?? subjectFor(subjects, request, isTaken)
  const opened = data?.groups.find(({ id }) => id === request.groupId)
  const group = subject && groupOf(subject, opened)
  const currency = data?.currency
  const suggested = defaultBudget(currency)
  const budget = typedBudget ?? String(suggested ?? '')

  function create(event: FormEvent) {
    event.preventDefault()
    setChecked(true)
    const dailyBudget = parseBudget(budget)
    if (!subject || isTaken(subject.name) || dailyBudget === undefined) return

    const input = {
      name: subject.name,
      dailyBudget,
      productId: subject.product?.slug,
      groupId: group?.id,
      objective: goal,
      placements: placementsOfChoice(where),
    }
    const answer = campaigns().createCampaign(input)
    onSent()
    request.onCreate?.(answer)
    // Meta may take a while, and the operator may have opened another page by then.
    const waiting = toast(OPERATIONS_COPY.campaign.creating(subject.name), {
      icon: <Spinner />,
      duration: Infinity,
    })
    void answer.then((result) => {
      // A toast appears one task after the call. If it were dismissed before that, it would never
      // disappear.
      setTimeout(() => toast.dismiss(waiting))
      track('campaign_created', {
        ok: result.ok,
        hold: !result.ok && result.why === 'held',
        error_code: writeErrorCode(result),
        objective: goal,
        daily_budget: dailyBudget,
        placement_choice: where,
        budget_changed_from_default: dailyBudget !== suggested,
      })
      showResult(result, 'campaign_create', {
        what: OPERATIONS_COPY.campaign.what(subject.name),
        async again() {
          const made = await campaigns().createCampaign(input)
          if (made.ok) request.onApproved?.(made)
          return made
        },
      })
    })
  }

  return (
    <form onSubmit={create} noValidate className="flex flex-col gap-5">
      <Field
        label={COPY.what}
        help={subject && nameWords(subject.name, group)}
        error={subjectError(subject, isTaken, checked)}
      >
        <SubjectSelect subjects={subjects} chosen={subject} onChoose={setChosenId} />
      </Field>
      <Field label={COPY.goal}>
        <RadioGroup
          aria-label={COPY.goal}
          value={goal}
          onValueChange={setGoal}
          onKeyDown={sendOnEnter}
          className="grid grid-cols-3"
        >
          {COPY.goals.map((one) => (
            <PickCard key={one.value} {...one} />
          ))}
        </RadioGroup>
      </Field>
      <div className="flex flex-col gap-3">
        <div className="grid grid-cols-[212px_1fr] items-start gap-4 max-sm:grid-cols-1">
          <BudgetField
            value={budget}
            onChange={setTypedBudget}
            currency={currency}
            checked={checked}
          />
          <WhereField value={where} onChange={setWhere} />
        </div>
        <BudgetNote dailyBudget={parseBudget(budget)} data={data} />
      </div>
      <DialogFooter>
        <Button type="button" variant="ghost" onClick={onCancel}>
          {FORMS_COPY.cancel}
        </Button>
        <Button type="submit" variant="primary">
          {COPY.create}
        </Button>
      </DialogFooter>
    </form>
  )
}

function subjectError(
  subject: Subject | undefined,
  isTaken: (name: string) => boolean,
  checked: boolean,
) {
  if (subject) return isTaken(subject.name) && COPY.exists(subject.name)
  return checked && COPY.missing
}

const nameWords = (name: string, group: GroupView | undefined) =>
  group ? COPY.namedIn(name, group.name) : COPY.named(name)
