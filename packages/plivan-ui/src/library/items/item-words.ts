import { formatLength } from '../../lib/format-time.ts'

/** Created once, because creating a formatter takes longer than rendering a tile. */
const formOf = (parts: Intl.DateTimeFormatOptions) => ({
  thisYear: new Intl.DateTimeFormat('en-US', parts),
  otherYear: new Intl.DateTimeFormat('en-US', { ...parts, year: 'numeric' }),
})

const DAY = formOf({ month: 'short', day: 'numeric' })
const TIME = formOf({ month: 'short', day: 'numeric', hour: 'numeric', minute: '2-digit' })

/** "Nov 5", or "Nov 5, 2025" for another year. Empty if the text is not a date. */
export const cardDate = (iso: string, now = Date.now()) => written(iso, now, DAY)

/** For example "Nov 5, 3:07 PM". */
export const cardDateTime = (iso: string, now = Date.now()) =>
  written(iso, now, TIME).replaceAll('\u202F', ' ')

function written(iso: string, now: number, { thisYear, otherYear }: ReturnType<typeof formOf>) {
  const date = new Date(iso)
  if (Number.isNaN(date.getTime())) return ''
  const isThisYear = date.getFullYear() === new Date(now).getFullYear()
  return (isThisYear ? thisYear : otherYear).format(date)
}

/** For example "0:09". */
export const cardLength = (seconds: number) => formatLength(seconds)
