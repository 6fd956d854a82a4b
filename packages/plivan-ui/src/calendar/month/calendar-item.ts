/** A day in the operator's time zone, such as "2026-11-30". Days compare as strings. */
export type DateKey = string

export interface CalendarItem {
  id: string
  d: DateKey
  kind: 'send' | 'post' | 'deadline' | 'holiday'
  /** "email" or "sms" for a send, "instagram" for a post. */
  ch: string
  title: string
  /** The purpose and the audience of a send, or the channels of a post. */
  sub: string
  status: 'scheduled' | 'sent' | 'posted' | 'draft' | 'planned'
  /** The time of day, optionally with a note: "6:00 pm · your best slot". */
  time: string
  result: string
  /** The occasion that a send is for. */
  tentpole?: string
}

/** The days on which a campaign runs. */
export interface CampaignSpan {
  id: string
  name: string
  from: DateKey
  /** Null while the campaign still runs. */
  to: DateKey | null
  route?: string
}

/** An occasion of the year to plan for. */
export interface Tentpole {
  id: string
  name: string
  d: DateKey
  status: string
  /** What has to be prepared, and by when. */
  lead?: string
  why: string
}

/** The percentage of sends at one time of the week that were opened. */
export interface BestTime {
  label: string
  opened: number
}

export interface CalendarSeed {
  items: CalendarItem[]
  campaigns: CampaignSpan[]
  tentpoles: Tentpole[]
  bestTimes: BestTime[]
}

export const EMPTY_CALENDAR: CalendarSeed = {
  items: [],
  campaigns: [],
  tentpoles: [],
  bestTimes: [],
}
