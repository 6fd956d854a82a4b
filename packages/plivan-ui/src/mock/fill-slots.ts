import { type Adapters, setAdapters } from '../core/adapters/registry.ts'
import '../calendar/entry/calendar.ts'

/** How the sample shop's form of each feature is made. */
const SAMPLES: { [Slot in keyof Adapters]?: () => Promise<Adapters[Slot]> } = {
  calendar: async () => (await import('./calendar/mock-calendar.ts')).createMockCalendarAdapter(),
}

/** Puts the sample shop in the place of the named features, or of all. */
export async function fillSlots(features: readonly string[]) {
  const wanted = Object.entries(SAMPLES).filter(
    ([slot]) => features.includes('all') || features.includes(slot),
  )
  const filled = await Promise.all(wanted.map(async ([slot, make]) => [slot, await make()]))
  setAdapters(Object.fromEntries(filled))
}
