import { createCalendarAdapter } from '../../calendar/month/calendar-adapter.ts'
import { createCalendarStore } from '../../calendar/month/calendar-store.ts'
import { onSignOut } from '../../core/sign-out.ts'
import { seedCalendar } from './calendar-seed.ts'

const useCalendarStore = createCalendarStore(seedCalendar)
onSignOut(() => useCalendarStore.reset())

export const createMockCalendarAdapter = () => createCalendarAdapter(useCalendarStore)
