import {
  type AccountStep,
  type BudgetStep as AccountBudgetStep,
  type CopyStep as AccountCopyStep,
  inverted,
  type StatusStep as AccountStatusStep,
} from '../../campaigns/entry/account-steps.ts'

export type StatusStep = Omit<AccountStatusStep, 'kind'>
export type BudgetStep = Omit<AccountBudgetStep, 'kind'>
type CopyStep = Omit<AccountCopyStep, 'kind'>
type Step = Pick<AccountStep, 'id' | 'name'>

/** What a proposal changes at Meta, one step for each object. */
export type SuggestionChange =
  | { kind: 'status'; steps: StatusStep[] }
  | { kind: 'budget'; steps: BudgetStep[] }
  | { kind: 'copy'; steps: CopyStep[] }

/** The steps of a change, each with its kind. */
export function stepsOf({ kind, steps }: SuggestionChange): AccountStep[] {
  switch (kind) {
    case 'status':
      return steps.map((step) => ({ kind, ...step }))
    case 'budget':
      return steps.map((step) => ({ kind, ...step }))
    case 'copy':
      return steps.map((step) => ({ kind, ...step }))
  }
}

/** The change that undoes another one. A copy stays at Meta, so its change is returned as it is. */
export function invertChange(change: SuggestionChange): SuggestionChange {
  switch (change.kind) {
    case 'status':
      return { ...change, steps: change.steps.map(inverted) }
    case 'budget':
      return { ...change, steps: change.steps.map(inverted) }
    case 'copy':
      return change
  }
}

/** The same change with only some of its steps, or undefined if none is left. */
export function changeOfSteps(
  change: SuggestionChange,
  keep: (step: Step, position: number) => boolean,
): SuggestionChange | undefined {
  const kept = withSteps(change, keep)
  return kept.steps.length > 0 ? kept : undefined
}

function withSteps(
  change: SuggestionChange,
  keep: (step: Step, position: number) => boolean,
): SuggestionChange {
  switch (change.kind) {
    case 'status':
      return { ...change, steps: change.steps.filter(keep) }
    case 'budget':
      return { ...change, steps: change.steps.filter(keep) }
    case 'copy':
      return { ...change, steps: change.steps.filter(keep) }
  }
}

/** The ids of what a change touches. They tell two proposals of one rule apart. */
export const objectsOf = ({ steps }: SuggestionChange) => steps.map(({ id }) => id).toSorted()

export const sameObjects = (a: readonly string[] | undefined, b: readonly string[] | undefined) =>
  a !== undefined && b !== undefined && a.length === b.length && a.every((id) => b.includes(id))
