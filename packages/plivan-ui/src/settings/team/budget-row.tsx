import { useQuery } from '@tanstack/react-query'
import { type ComponentProps, type ReactNode, useState } from 'react'
import { adAccount } from '../../core/reads/ad-account.ts'
import { queryClient } from '../../core/reads/query-client.ts'
import { hasLeftField } from '../../kit/fields/has-left-field.ts'
import { InputGroup } from '../../kit/fields/input-group.tsx'
import { Input } from '../../kit/fields/input.tsx'
import { InlineError } from '../../kit/text/inline-error.tsx'
import { affixOf } from '../../lib/affixes.ts'
import { SettingsRow } from '../parts/settings-row.tsx'
import { useFieldText } from '../parts/use-field-text.ts'
import { POLICY_COPY } from './team-copy.ts'
import { parseThreshold, thresholdError } from './threshold.ts'

const COPY = POLICY_COPY.budget

interface BudgetRowProps {
  row: Pick<ComponentProps<typeof SettingsRow>, 'icon' | 'title' | 'sub' | 'className'>
  /**
   * The largest budget increase that needs no approval. Null if every change needs one, undefined
   * while the rule is off.
   */
  threshold: number | null | undefined
  locked: boolean
  onChange: (threshold: number | null) => void
  /** The switch of the rule. */
  children: ReactNode
}

/** The rule for budgets. Its amount is edited inside the sentence. */
export function BudgetRow({ row, threshold, locked, onChange, children }: BudgetRowProps) {
  const stored = threshold?.toString() ?? ''
  const [typed, setTyped] = useFieldText(stored)
  const [error, setError] = useState<string | null>(null)
  const { data } = useQuery(adAccount, queryClient)
  const { pre, post } = affixOf(data?.currency)

  function type(text: string) {
    setTyped(text)
    setError(null)
  }

  function save() {
    const mistake = thresholdError(typed, data?.currency)
    setError(mistake)
    if (mistake) return
    const amount = parseThreshold(typed, data?.currency)
    if (amount !== (threshold ?? null)) onChange(amount)
    else setTyped(stored)
  }

  const isOn = threshold !== undefined
  const sub = isOn && threshold === null ? COPY.every : row.sub
  return (
    <SettingsRow {...row} sub={isOn && error ? <InlineError>{error}</InlineError> : sub}>
      {isOn && (
        <span className="mr-3 flex animate-fade-in items-center gap-2">
          {COPY.before}
          <InputGroup
            className="w-24"
            {...(pre.trim() && { prefix: pre.trim() })}
            {...(post.trim() && { suffix: post.trim() })}
          >
            <Input
              fieldSize="sm"
              aria-label={COPY.label}
              aria-invalid={error !== null}
              disabled={locked}
              inputMode="decimal"
              value={typed}
              onChange={({ target }) => type(target.value)}
              onBlur={(event) => hasLeftField(event) && save()}
              onKeyDown={(event) => {
                if (event.key === 'Enter') save()
                if (event.key === 'Escape') type(stored)
              }}
            />
          </InputGroup>
          {COPY.after}
        </span>
      )}
      {children}
    </SettingsRow>
  )
}
