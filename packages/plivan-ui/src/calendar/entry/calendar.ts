import { registerAdapter } from '../../core/adapters/registry.ts'
import type { CalendarAdapter } from '../month/calendar-adapter.ts'
import { createRealCalendarAdapter } from '../real-calendar-adapter.ts'

declare module '../../core/adapters/registry.ts' {
  interface Adapters {
    calendar: CalendarAdapter
  }
}
registerAdapter('calendar', createRealCalendarAdapter)
