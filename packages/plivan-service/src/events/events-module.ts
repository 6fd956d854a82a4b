import { z } from 'zod'
import type { Service, ServiceModule } from '../module.ts'
import { eventStream } from './event-stream.ts'

const CursorSchema = z.object({ cursor: z.coerce.number().catch(0) })

export function createEventsModule(service: Service): ServiceModule {
  return {
    name: 'events',
    routes: {
      'GET /api/events/stream'({ query, session, organization }) {
        const { cursor } = query(CursorSchema)
        return eventStream(service, { session, organizationId: organization.id, cursor })
      },
    },
  }
}
