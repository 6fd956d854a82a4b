import {
  APPROVAL_RULES,
  type ApprovalPolicy,
  TEAM_ROLES,
} from '@plivan/contract/records/approval.ts'
import { useQuery } from '@tanstack/react-query'
import { useId } from 'react'
import { errorMessage } from '../../core/errors/api-error.ts'
import { adAccount } from '../../core/reads/ad-account.ts'
import { queryClient } from '../../core/reads/query-client.ts'
import {
  Select,
  SelectContent,
  SelectItem,
  SelectTrigger,
  SelectValue,
} from '../../kit/fields/select.tsx'
import { Switch } from '../../kit/fields/switch.tsx'
import { toast } from '../../kit/layers/toast.tsx'
import { Card, CardFooter, CardHeader, CardMeta, CardTitle } from '../../kit/layout/card.tsx'
import type { IconName } from '../../kit/look/icon.tsx'
import { List } from '../../kit/tables/list.tsx'
import { useCanApprove } from '../../work/answers/membership.ts'
import { useApprovalPolicy } from '../entry/approval-policy.ts'
import { LoadError } from '../parts/load-error.tsx'
import { SettingsRow } from '../parts/settings-row.tsx'
import { BudgetRow } from './budget-row.tsx'
import { POLICY_COPY as COPY } from './team-copy.ts'
import { defaultThreshold } from './threshold.ts'

type Rule = (typeof APPROVAL_RULES)[number]

const ICONS = {
  publish: 'upload',
  campaign: 'megaphone',
  flow: 'target',
  budget: 'dollar',
} as const satisfies Record<Rule, IconName>

/** Shows which changes at Meta need an approval, and lets approvers change this. */
export function ApprovalPolicyCard() {
  const { policy, status, error, errorCode, reload, save } = useApprovalPolicy()
  const { data: account } = useQuery(adAccount, queryClient)
  const mayChange = useCanApprove(policy?.approverRole)
  const whoId = useId()
  const isOn = (rule: Rule) => policy?.[`${rule}NeedsApproval`] === true
  const locked = !policy || mayChange !== true

  const change = (changes: Partial<ApprovalPolicy>) =>
    void save(changes).catch((failure: unknown) => {
      const text = errorMessage(failure, COPY.saveFailed)
      toast.error(text, { source: 'approval_policy_save', error: failure })
    })

  function turn(rule: Rule, on: boolean) {
    // When the rule is first switched on, small increases still need no approval.
    const isFirst = rule === 'budget' && on && policy?.budgetThreshold === undefined
    change({
      [`${rule}NeedsApproval`]: on,
      ...(isFirst && { budgetThreshold: defaultThreshold(account?.currency) }),
    })
  }

  return (
    <>
      {status === 'error' && error && (
        <LoadError
          title={COPY.loadFailed}
          message={error}
          code={errorCode}
          onRetry={() => void reload()}
        />
      )}
      <Card data-testid="approval-policy">
        <CardHeader>
          <CardTitle>{COPY.title}</CardTitle>
          <CardMeta className="ml-0 shrink truncate">{COPY.meta}</CardMeta>
        </CardHeader>
        <List className="pb-0">
          {APPROVAL_RULES.map((rule) => {
            const toggle = (
              <Switch
                aria-label={COPY.rules[rule].title}
                checked={isOn(rule)}
                disabled={locked}
                onCheckedChange={(on) => turn(rule, on)}
              />
            )
            const row = { icon: ICONS[rule], ...COPY.rules[rule], className: 'min-h-13' }
            return rule === 'budget' ? (
              <BudgetRow
                key={rule}
                row={row}
                threshold={isOn(rule) ? (policy?.budgetThreshold ?? null) : undefined}
                locked={locked}
                onChange={(budgetThreshold) => change({ budgetThreshold })}
              >
                {toggle}
              </BudgetRow>
            ) : (
              <SettingsRow key={rule} {...row}>
                {toggle}
              </SettingsRow>
            )
          })}
        </List>
        <CardFooter className="mx-(--card-pad) gap-3 border-t border-line-1 px-0 pt-3 pb-4">
          <span id={whoId} className="text-13 text-ink-2">
            {COPY.who}
          </span>
          <Select
            value={policy?.approverRole ?? ''}
            disabled={locked || !APPROVAL_RULES.some(isOn)}
            onValueChange={(approverRole) => change({ approverRole })}
          >
            <SelectTrigger size="sm" aria-labelledby={whoId} className="w-52">
              <SelectValue />
            </SelectTrigger>
            <SelectContent>
              {TEAM_ROLES.map((role) => (
                <SelectItem key={role} value={role}>
                  {COPY.whoMay[role]}
                </SelectItem>
              ))}
            </SelectContent>
          </Select>
          {policy && mayChange === false && (
            <span className="text-12 text-ink-3">{lockedWords(policy)}</span>
          )}
        </CardFooter>
      </Card>
    </>
  )
}

const lockedWords = ({ approverRole }: ApprovalPolicy) =>
  approverRole === 'owner' ? COPY.locked.owner : COPY.locked.admin
