import { isolateRtlDate, isoDate, monthDay } from './dates.ts'
import { DAY, HOUR, MINUTE } from './times.ts'
import { pad2 } from './words.ts'

export function formatRelativeTime(iso: string, now = Date.now()) {
  const time = Date.parse(iso)
  if (Number.isNaN(time)) return ''
  const past = now - time
  if (past < MINUTE) return 'just now'
  if (past < HOUR) return `${Math.floor(past / MINUTE)}m ago`
  if (past < DAY) return `${Math.floor(past / HOUR)}h ago`
  if (past < 2 * DAY) return 'yesterday'
  if (past < 7 * DAY) return `${Math.floor(past / DAY)}d ago`
  return formatDate(iso)
}

export function formatAge(iso: string, now = Date.now()) {
  const time = Date.parse(iso)
  if (Number.isNaN(time)) return ''
  const past = now - time
  const days = Math.floor(past / DAY)
  if (past < MINUTE) return 'Now'
  if (past < HOUR) return `${Math.floor(past / MINUTE)}m`
  if (past < DAY) return `${Math.floor(past / HOUR)}h`
  if (days < 7) return `${days}d`
  if (days < 30) return `${Math.floor(days / 7)}w`
  if (days < 365) return `${Math.floor(days / 30)}mo`
  return `${Math.floor(days / 365)}yr`
}

const DATE: Intl.DateTimeFormatOptions = { year: 'numeric', month: 'short', day: 'numeric' }
const DATE_TIME: Intl.DateTimeFormatOptions = { ...DATE, hour: 'numeric', minute: '2-digit' }

/** Dates use the operator's locale. Numbers are always written in the English form. */
export const formatDate = (iso: string) => inLocale(iso, DATE)
export const formatDateTime = (iso: string) => inLocale(iso, DATE_TIME)

/** The local time of day: "9:05", "14:30". */
export function clockTime(at: string | number) {
  const date = new Date(at)
  return Number.isNaN(date.getTime()) ? '' : `${date.getHours()}:${pad2(date.getMinutes())}`
}

/** Like `clockTime`, but with the date if it is not today. */
export function clockWords(at: string | number, now = Date.now()) {
  const time = clockTime(at)
  const date = new Date(at)
  const isToday = isoDate(date) === isoDate(new Date(now))
  return time && !isToday ? `${monthDay(date)}, ${time}` : time
}

function inLocale(iso: string, form: Intl.DateTimeFormatOptions) {
  const time = Date.parse(iso)
  return Number.isNaN(time) ? '' : isolateRtlDate(new Date(time).toLocaleString(undefined, form))
}

export function formatDuration(ms: number) {
  if (!Number.isFinite(ms) || ms < 0) return ''
  const seconds = Math.floor(ms / 1000)
  const minutes = Math.floor(seconds / 60)
  const hours = Math.floor(minutes / 60)
  if (seconds < 60) return `${seconds}s`
  if (minutes < 60) return `${minutes}m ${pad2(seconds % 60)}s`
  if (hours < 24) return `${hours}h ${pad2(minutes % 60)}m`
  return `${Math.floor(hours / 24)}d ${hours % 24}h`
}

/** The length of a video, or a position in it: "0:09", "1:02:05". */
export function formatLength(seconds: number) {
  const whole = Number.isFinite(seconds) ? Math.max(Math.round(seconds), 0) : 0
  const minutes = Math.floor(whole / 60)
  const rest = pad2(whole % 60)
  if (minutes < 60) return `${minutes}:${rest}`
  return `${Math.floor(minutes / 60)}:${pad2(minutes % 60)}:${rest}`
}
