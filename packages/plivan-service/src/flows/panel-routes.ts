import type { PanelEvents, PanelPeopleCount } from '@plivan/contract/records/panel.ts'
import { z } from 'zod'
import type { Service, ServiceModule } from '../module.ts'
import { SHOP_PROJECT } from './first-flows.ts'
import { openFlowBooks, RANGE_DAYS } from './flow-books.ts'
import { seededRandom } from './seeded-random.ts'
import { SHOP_EVENTS } from './shop-events.ts'

const HOUR_MS = 60 * 60_000

const EventsQuery = z.object({
  projectId: z.string(),
  search: z.string().default(''),
  limit: z.coerce.number().int().min(1).max(100),
  offset: z.coerce.number().int().min(0).default(0),
})
const CountQuery = z.object({
  projectId: z.string(),
  event: z.string(),
  days: z.coerce.number().int().min(1).max(90),
})

/** The shop's website analytics: the events and how many people trigger them. */
export const panelRoutes = (service: Service): ServiceModule['routes'] => ({
  'GET /api/panel/projects': () => ({ projects: [SHOP_PROJECT] }),

  'GET /api/panel/events'(call): PanelEvents {
    const { projectId, search, limit, offset } = call.query(EventsQuery)
    const { crowd, countTimes, spansOf } = openFlowBooks(service, call)
    const words = search.toLowerCase()
    const found = SHOP_EVENTS.filter(
      ({ name, words: title }) =>
        projectId === SHOP_PROJECT.id && `${name} ${title}`.toLowerCase().includes(words),
    )
    return {
      total: found.length,
      days: RANGE_DAYS,
      events: found
        .slice(offset, offset + limit)
        .map(({ name, words: description, times, people }) => ({
          name,
          description,
          volume: Math.round(countTimes(name, spansOf().now) * times),
          firstSeen: new Date(crowd.origin).toISOString(),
          lastSeen: new Date(
            crowd.until - (seededRandom(name) * 12 * HOUR_MS) / people,
          ).toISOString(),
          hidden: false,
          verified: true,
        })),
    }
  },

  'GET /api/panel/people-count'(call): PanelPeopleCount {
    const { event, days } = call.query(CountQuery)
    const { countPeople, spansOf } = openFlowBooks(service, call)
    const count = countPeople(event, spansOf(`last_${days}d`).now)
    return { count, days, computedAt: new Date(service.now()).toISOString() }
  },
})
