import type { Board } from '@plivan/contract/records/ticket.ts'
import type { Service, ServiceModule } from '../module.ts'

/** A board without chats. The module of the tickets takes its place. */
export function createBoardModule({ store }: Service): ServiceModule {
  const board = (): Board => ({ tickets: [], cursor: store.newestEventId() })
  return {
    name: 'board',
    routes: { 'GET /api/tickets': board, 'GET /api/events/snapshot': board },
  }
}
