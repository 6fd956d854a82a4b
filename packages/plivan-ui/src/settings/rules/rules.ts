import type { Rule } from '@plivan/contract/records/account.ts'
import { queryOptions } from '@tanstack/react-query'
import { api } from '../../core/api/api.ts'
import { queryClient } from '../../core/reads/query-client.ts'

export const standingRules = queryOptions({
  queryKey: ['rules'],
  queryFn: async ({ signal }) => (await api.rules.list(signal)).rules,
  // A later answer would replace what is being typed, so the rules are only read again on a new
  // visit.
  gcTime: 0,
  staleTime: Infinity,
})

/** A product is recognised whatever the case of its name and the spaces around it. */
export const keyOf = (product: string | null) => product?.trim().toLowerCase() ?? ''

/** Reads the current rule from the server. If there is none, the text is empty. */
export async function readRule(product: string | null): Promise<Rule> {
  const { rules } = await api.rules.list()
  return rules.find((rule) => keyOf(rule.product) === keyOf(product)) ?? { product, text: '' }
}

/**
 * Replaces a rule with its saved version. If the operator has left the page, there is nothing to
 * replace: the next visit reads all rules.
 */
export const rememberRule = (saved: Rule) =>
  queryClient.setQueryData(
    standingRules.queryKey,
    (rules) =>
      rules && [...rules.filter(({ product }) => keyOf(product) !== keyOf(saved.product)), saved],
  )

/** The rules of single products by name, after those that were just opened. */
export function productRules(rules: readonly Rule[], opened: readonly string[]) {
  const stored = rules.flatMap((rule) => (rule.product === null ? [] : [rule.product]))
  const isOpened = (product: string) => opened.some((name) => keyOf(name) === keyOf(product))
  const others = stored.filter((product) => !isOpened(product))
  return [...opened, ...others.toSorted((a, b) => a.localeCompare(b))].map((product) => ({
    product,
    rule: rules.find((rule) => rule.product !== null && keyOf(rule.product) === keyOf(product)),
  }))
}
