import type { Message, QuestionOption } from '@plivan/contract/records/message.ts'
import type { Plan } from '@plivan/contract/records/plan.ts'
import { isStateObject } from '../../core/slots/state-object.ts'
import { jobProductOf, type ListedProduct } from '../../work/jobs/job-title.ts'
import { listOf } from '../../work/results/json-fields.ts'

/** The names of the products in a plan, without duplicates. */
export function planProductNames({ planSteps }: Pick<Plan, 'planSteps'>) {
  const names = planSteps.flatMap(({ args }) => [
    ...listOf(args.products),
    args.product,
    ...listOf(args.new_products).map((product) =>
      isStateObject(product) ? product.saved_product || product.name : null,
    ),
  ])
  const found = new Map<string, string>()
  for (const name of names) {
    const key = typeof name === 'string' ? name.trim().toLowerCase() : ''
    if (key && typeof name === 'string' && !found.has(key)) found.set(key, name)
  }
  return [...found.values()]
}

/** The listed products with these names, without duplicates. */
export const matchProducts = <Product extends ListedProduct>(
  names: readonly string[],
  products: readonly Product[],
) => [...new Set(names.flatMap((name) => jobProductOf(name, products) ?? []))]

/** The presenters whom the operator chose in the chat. */
export function planPeople(
  { planSteps }: Pick<Plan, 'planSteps'>,
  messages: readonly Message[],
): QuestionOption[] {
  const options = new Map(
    messages
      .flatMap(({ question }) => [
        ...(question?.options ?? []),
        ...(question?.questions ?? []).flatMap((step) => step.options),
      ])
      .map((option) => [option.id, option]),
  )
  const cast = planSteps.flatMap(({ args }) =>
    listOf(args.cast).flatMap((role) => {
      const id = isStateObject(role) ? role.presenter : null
      return (typeof id === 'string' && options.get(id)) || []
    }),
  )
  return [...new Set(cast)]
}
