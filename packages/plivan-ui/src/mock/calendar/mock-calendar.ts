import { createCalendarAdapter } from '../../calendar/month/calendar-adapter.ts'
import { createCalendarStore } from '../../calendar/month/calendar-store.ts'
import { seedCalendar } from './calendar-seed.ts'

export const useCalendarStore = createCalendarStore(seedCalendar)

export const createMockCalendarAdapter = () => createCalendarAdapter(useCalendarStore)
