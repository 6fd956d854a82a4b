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

/** The changes that a proposal makes at Meta, one step for each object. */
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

/**
 * Returns the change that undoes another one. Copies stay at Meta, so a copy change is returned
 * unchanged.
 */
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

/** Returns the change with only some of its steps, or undefined if none are left. */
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

/** The ids of the objects that a change affects. They distinguish proposals of the same rule. */
export const objectsOf = ({ steps }: SuggestionChange) => steps.map(({ id }) => id).toSorted()

export const sameObjects = (a: readonly string[] | undefined, b: readonly string[] | undefined) =>
  a !== undefined && b !== undefined && a.length === b.length && a.every((id) => b.includes(id))
