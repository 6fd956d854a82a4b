import {
  type OnboardingContent,
  type OnboardingMedia,
  type PlanSale,
  SaleResponseSchema,
} from '@plivan/contract/records/content.ts'
import { z } from 'zod'
import type { Service, ServiceModule } from '../module.ts'
import { ONBOARDING_CLIPS } from './onboarding-clips.ts'

const DAY_MS = 24 * 60 * 60_000
const SALE: Omit<PlanSale, 'endsAt'> = {
  id: 'quiet-season',
  name: 'Quiet season sale',
  line: 'A fifth off every plan, for as long as you keep it',
  tag: '20% off',
  before: { creator: 3625, plivan: 12_375, agency: 37_375 },
}

/** What the maker's people choose to show: clips of the first pages, and a sale at times. */
export function createContentModule({ store, media, now }: Service): ServiceModule {
  const clip = ([place, name]: [string, string]): OnboardingMedia => ({
    place,
    kind: 'video',
    video: media.publicAddress(`videos/${name}.mp4`),
    poster: media.publicAddress(`videos/${name}.webp`),
    label: media.catalogue.find(({ file }) => file === `videos/${name}.mp4`)?.title ?? null,
  })

  return {
    name: 'content',
    openRoutes: {
      'GET /api/content/onboarding': (): OnboardingContent => ({
        media: Object.entries(ONBOARDING_CLIPS).map(clip),
      }),
      'GET /api/content/sale'() {
        const sale = store.all('sales').find(({ endsAt }) => Date.parse(endsAt) > now())
        return SaleResponseSchema.parse({ sale: sale ?? null })
      },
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

export type RunningSale = PlanSale & { endsAt: string }
