import type { ComponentProps, ReactNode } from 'react'
import type { Step, StepState } from './step-strip-state.ts'

export type StepsProps = Omit<ComponentProps<'ol'>, 'children'> & {
  steps: Step[]
  /** The index of the current step, or the number of steps once all are done. */
  current?: number
}

type StepListProps<State> = StepsProps & {
  variant: string
  stateOf: (step: Step, index: number, current?: number) => State
  itemClass: string
  /** Renders one step. `place` counts from 1. */
  children: (step: Step, state: State, place: number) => ReactNode
}

/** An ordered list whose items carry their state. All step strips use it. */
export const StepList = <State extends StepState | undefined>({
  variant,
  steps,
  current,
  stateOf,
  itemClass,
  children,
  ...rest
}: StepListProps<State>) => (
  <ol data-slot="steps-strip" data-variant={variant} {...rest}>
    {steps.map((step, index) => {
      const state = stateOf(step, index, current)
      const atWork = state === 'current' || state === 'waiting'
      return (
        <li
          key={index}
          data-state={state}
          aria-current={atWork ? 'step' : undefined}
          className={itemClass}
        >
          {children(step, state, index + 1)}
        </li>
      )
    })}
  </ol>
)
