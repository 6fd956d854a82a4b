import type { PlanChange } from '@plivan/contract/records/plan.ts'

/** What a plan changes about a finished result, split so that the new value can be emphasised. */
export interface ChangeSaid {
  lead: string
  value: string | null
  tail: string
  keeps: string | null
}

/** Splits a sentence such as "The light becomes warm and low." around its new value. */
const BECOMES = /^(.+?\s(?:becomes?|turns? into|changes? to|is now)\s+)(.+?)([.!]*)$/is

/** Null when the plan is for something new. */
export function changeSaid(change: PlanChange | null): ChangeSaid | null {
  const text = change?.changes.trim()
  if (!text) return null
  const keeps = change?.keeps?.trim() || null
  const [, lead, value, tail = ''] = BECOMES.exec(text) ?? []
  return lead && value ? { lead, value, tail, keeps } : { lead: text, value: null, tail: '', keeps }
}
