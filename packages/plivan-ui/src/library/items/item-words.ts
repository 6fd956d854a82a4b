import { formatLength } from '../../lib/format-time.ts'

const DAY: Intl.DateTimeFormatOptions = { month: 'short', day: 'numeric' }
const TIME: Intl.DateTimeFormatOptions = { hour: 'numeric', minute: '2-digit' }

/** "Nov 5", and "Nov 5, 2025" in another year. Empty for what is no date. */
export const cardDate = (iso: string, now = Date.now()) => written(iso, now, DAY)

/** "Nov 5, 3:07 PM" */
export const cardDateTime = (iso: string, now = Date.now()) =>
  written(iso, now, { ...DAY, ...TIME }).replaceAll('\u202F', ' ')

function written(iso: string, now: number, form: Intl.DateTimeFormatOptions) {
  const date = new Date(iso)
  if (Number.isNaN(date.getTime())) return ''
  const isThisYear = date.getFullYear() === new Date(now).getFullYear()
  return date.toLocaleString('en-US', isThisYear ? form : { ...form, year: 'numeric' })
}

/** "0:09" */
export const cardLength = (seconds: number) => formatLength(seconds)
