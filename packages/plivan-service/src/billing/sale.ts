import { type PlanSale, SaleResponseSchema } from '@plivan/contract/records/content.ts'
import { z } from 'zod'
import type { Service, ServiceModule } from '../module.ts'
import { pricedPlans, SALE } from './catalogue.ts'

export type RunningSale = PlanSale & { endsAt: string }

const DAY_MS = 24 * 60 * 60_000

const saleNow = ({ store, now }: Service) =>
  store.all('sales').find(({ endsAt }) => Date.parse(endsAt) > now())

export const offersNow = (service: Service) => pricedPlans(saleNow(service) !== undefined)

/** Lowers the prices of the plans for a few days. */
export function createSaleModule(service: Service): ServiceModule {
  const { store, now } = service
  return {
    name: 'sale',
    records: { edition: 1, tables: ['sales'] },
    openRoutes: {
      'GET /api/content/sale': () => SaleResponseSchema.parse({ sale: saleNow(service) ?? null }),
    },
    controls: {
      sale: {
        about: 'Starts a sale on the plans, {"days": 3}, or ends it, {"days": 0}',
        run(body) {
          const { days } = body(z.object({ days: z.number().default(3) }))
          const endsAt = new Date(now() + days * DAY_MS).toISOString()
          store.commit((change) => change.put('sales', { ...SALE, endsAt }))
        },
      },
    },
  }
}
