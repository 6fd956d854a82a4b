import type { MetaStatus } from '@plivan/contract/records/meta-write.ts'

interface Step {
  /** The ad, ad set or campaign. */
  id: string
  name: string
}

export interface StatusStep extends Step {
  from: MetaStatus
  to: MetaStatus
}

/** Money a day, in the account's currency. */
export interface BudgetStep extends Step {
  from: number
  to: number
}

interface CopyStep extends Step {
  adsetId: string
  /** What the new ad is called. */
  copyName: string
}

/** What a proposal changes at Meta, one step for each object. */
export type SuggestionChange =
  | { kind: 'status'; steps: StatusStep[] }
  | { kind: 'budget'; steps: BudgetStep[] }
  | { kind: 'copy'; steps: CopyStep[] }

export type ChangeStep =
  | ({ kind: 'status' } & StatusStep)
  | ({ kind: 'budget' } & BudgetStep)
  | ({ kind: 'copy' } & CopyStep)

/** The steps of a change, each of which says its kind. */
export function stepsOf({ kind, steps }: SuggestionChange): ChangeStep[] {
  switch (kind) {
    case 'status':
      return steps.map((step) => ({ kind, ...step }))
    case 'budget':
      return steps.map((step) => ({ kind, ...step }))
    case 'copy':
      return steps.map((step) => ({ kind, ...step }))
  }
}

/** The change that takes another one back. A copy stays at Meta, so it comes back as it is. */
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

const inverted = <One extends { from: unknown; to: unknown }>(step: One): One => ({
  ...step,
  from: step.to,
  to: step.from,
})

/** The same change with some of its steps, or undefined without any. */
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
