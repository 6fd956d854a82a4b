import { DATA_COPY } from '../data-copy.ts'

/** Uses the operator's local time. */
export function homeGreeting(now: Date) {
  const { morning, afternoon, evening } = DATA_COPY.home.greetings
  const hour = now.getHours()
  if (hour >= 5 && hour < 12) return morning
  return hour >= 12 && hour < 18 ? afternoon : evening
}
