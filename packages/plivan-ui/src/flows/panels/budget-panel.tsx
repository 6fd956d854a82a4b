import type { FlowAdsPatch } from '@plivan/contract/records/flow.ts'
import { useEffect, useId, useState } from 'react'
import { budgetError } from '../../campaigns/entry/budget.ts'
import { Field } from '../../kit/fields/field.tsx'
import { hasLeftField } from '../../kit/fields/has-left-field.ts'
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
import { moneyText } from '../../lib/figures.ts'
import { typedAmount } from '../../lib/typed-amount.ts'
import { Bench, Panel } from '../canvas/parts.tsx'
import { retargeting } from '../entry/retargeting.ts'
import { notifyResult } from '../notify.tsx'
import type { PageFlow } from '../records/page-flow.ts'
import { RETARGETING_COPY } from '../retargeting-copy.ts'
import { useRetargeting } from '../use-retargeting.ts'
import { MadeOnMeta } from './made-on-meta.tsx'

const COPY = RETARGETING_COPY.side.budget
const LEAST_A_DAY = 1

/** Sets the daily budget of the ads and the campaign that they run in. */
export function BudgetPanel({ flow }: { flow: PageFlow }) {
  const { ads: sources } = useRetargeting()
  const amountId = useId()
  const campaignId = useId()
  const { dailyBudget = null, adsetId, campaignId: chosen, frequencyCap } = flow.ads ?? {}
  const [changed, setChanged] = useState<string>()
  const typed = changed ?? (dailyBudget === null ? '' : String(dailyBudget))
  const [tried, setTried] = useState(false)
  useEffect(() => void retargeting().loadAdsSources(), [])
  const { campaigns = [], campaignsStatus, currency, runs = {} } = sources ?? {}
  const campaign = campaigns.find(({ id }) => id === chosen)
  const { pre, post } = affixOf(currency)
  const notes = runs[flow.id]?.notes ?? []

  const write = async (ads: FlowAdsPatch) =>
    notifyResult(await retargeting().setAds(flow.id, ads), 'flow_budget')

  const problem = problemOf(typed, currency)
  async function commit() {
    const amount = typedAmount(typed)
    setTried(changed !== undefined)
    if (problem !== undefined || changed === undefined) return
    if (amount !== dailyBudget) await write({ dailyBudget: amount })
    // Shows the stored budget again, unless the operator has continued typing.
    setChanged((now) => (now === changed ? undefined : now))
  }

  return (
    <Panel title={COPY.title} kind="budget">
      <Field label={COPY.campaign} htmlFor={campaignId}>
        <Select
          value={chosen ?? ''}
          disabled={Boolean(adsetId) || campaigns.length === 0}
          onValueChange={(id) => void write({ campaignId: id })}
        >
          <SelectTrigger id={campaignId}>
            <SelectValue placeholder={placeholderOf(campaignsStatus, campaigns.length)} />
          </SelectTrigger>
          <SelectContent>
            {campaigns.map(({ id, name }) => (
              <SelectItem key={id} value={id}>
                {name}
              </SelectItem>
            ))}
          </SelectContent>
        </Select>
      </Field>
      <Field label={COPY.amount} htmlFor={amountId} error={tried && problem}>
        <InputGroup prefix={(pre || post).trim()}>
          <Input
            id={amountId}
            inputMode="decimal"
            autoComplete="off"
            placeholder="5"
            disabled={Boolean(adsetId)}
            value={typed}
            onChange={({ target }) => setChanged(target.value)}
            onBlur={(event) => void (hasLeftField(event) && commit())}
            onKeyDown={({ key, currentTarget }) => key === 'Enter' && currentTarget.blur()}
          />
        </InputGroup>
      </Field>
      {campaign?.holdsBudget && <Bench icon="info">{COPY.holdsBudget}</Bench>}
      {frequencyCap && <Bench icon="info">{COPY.cap}</Bench>}
      {notes.map((note) => (
        <Bench key={note} icon="check">
          {note}
        </Bench>
      ))}
      {adsetId && <MadeOnMeta route={campaign?.route} />}
    </Panel>
  )
}

/** Explains why the typed text is not a valid daily budget; undefined if it is valid. */
function problemOf(typed: string, currency?: string) {
  const amount = typedAmount(typed)
  return amount !== undefined && amount < LEAST_A_DAY
    ? COPY.amountHelp(moneyText(LEAST_A_DAY, currency))
    : budgetError(typed, currency)
}

function placeholderOf(status: string | undefined, count: number) {
  if (status === 'error') return COPY.campaignsFailed
  return status === 'ready' && count === 0 ? COPY.noCampaigns : COPY.pickCampaign
}
