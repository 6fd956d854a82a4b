import type { Rule } from '@plivan/contract/records/account.ts'
import { queryOptions } from '@tanstack/react-query'
import { api } from '../../core/api/api.ts'
import { queryClient } from '../../core/reads/query-client.ts'

export const standingRules = queryOptions({
  queryKey: ['rules'],
  queryFn: async ({ signal }) => (await api.rules.list(signal)).rules,
  // The rules are only loaded when the page opens, because a later response would replace text that
  // is being typed.
  gcTime: 0,
  staleTime: Infinity,
})

/** Product names are compared without regard to case and surrounding spaces. */
export const keyOf = (product: string | null) => product?.trim().toLowerCase() ?? ''

/** Loads the current rule from the server. The text is empty if there is none. */
export async function readRule(product: string | null): Promise<Rule> {
  const { rules } = await api.rules.list()
  return rules.find((rule) => keyOf(rule.product) === keyOf(product)) ?? { product, text: '' }
}

/**
 * Replaces a rule in the cache with its saved version. If the operator has left the page, the cache
 * is empty and the next visit loads all rules.
 */
export const rememberRule = (saved: Rule) =>
  queryClient.setQueryData(
    standingRules.queryKey,
    (rules) =>
      rules && [...rules.filter(({ product }) => keyOf(product) !== keyOf(saved.product)), saved],
  )

/** The rules of single products: those just opened first, then the others by name. */
export function productRules(rules: readonly Rule[], opened: readonly string[]) {
  const stored = rules.flatMap((rule) => (rule.product === null ? [] : [rule.product]))
  const isOpened = (product: string) => opened.some((name) => keyOf(name) === keyOf(product))
  const others = stored.filter((product) => !isOpened(product))
  return [...opened, ...others.toSorted((a, b) => a.localeCompare(b))].map((product) => ({
    product,
    rule: rules.find((rule) => rule.product !== null && keyOf(rule.product) === keyOf(product)),
  }))
}
