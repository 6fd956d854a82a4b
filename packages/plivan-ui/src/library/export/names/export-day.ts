import { pad2 } from '../../../lib/words.ts'
import { librarySlug } from '../../items/item-product.ts'

const MONTHS = [
  'January',
  'February',
  'March',
  'April',
  'May',
  'June',
  'July',
  'August',
  'September',
  'October',
  'November',
  'December',
]

interface Day {
  year: number
  /** 1 to 12. */
  month: number
  day: number
}

/**
 * The calendar day of a timestamp in the given time zone, or else in the operator's. Null if the
 * text is not a date.
 */
export function libraryExportDay(iso: string, timeZone?: string): Day | null {
  const date = new Date(iso)
  if (Number.isNaN(date.getTime())) return null
  return (
    (timeZone && dayInZone(date, timeZone)) || {
      year: date.getFullYear(),
      month: date.getMonth() + 1,
      day: date.getDate(),
    }
  )
}

function dayInZone(date: Date, timeZone: string): Day | null {
  try {
    const written = new Intl.DateTimeFormat('en-CA', { timeZone }).format(date)
    const [year, month, day] = written.split('-').map(Number)
    return year && month && day ? { year, month, day } : null
  } catch {
    // The system does not know this time zone.
    return null
  }
}

/** "Nov 4", or empty if the text is not a date. */
export function libraryExportDate(iso: string, timeZone?: string) {
  const day = libraryExportDay(iso, timeZone)
  return day ? `${shortMonth(day)} ${day.day}` : ''
}

const monthName = ({ month }: Day) => MONTHS[month - 1] ?? ''
const shortMonth = (day: Day) => monthName(day).slice(0, 3)

/** Whether a name already contains the day in one of the usual notations. */
export function exportNameSaysDay(name: string, iso: string, timeZone?: string) {
  const day = libraryExportDay(iso, timeZone)
  if (!day) return false
  const months = [monthName(day), shortMonth(day)].map((month) => month.toLowerCase())
  const numbers = [String(day.day), pad2(day.day)]
  const forms = months.flatMap((month) =>
    numbers.flatMap((number) => [
      `${month}-${number}`,
      `${month}${number}`,
      `${number}-${month}`,
      `${number}${month}`,
    ]),
  )
  const isoForm = `${day.year}-${pad2(day.month)}-${pad2(day.day)}`
  return [isoForm, ...forms].some((form) => saysWords(name, form))
}

/** Whether a name already contains a text, compared word by word. */
export const exportNameSays = (name: string, text: string) => saysWords(name, librarySlug(text))

const saysWords = (name: string, slug: string) => `-${librarySlug(name)}-`.includes(`-${slug}-`)
