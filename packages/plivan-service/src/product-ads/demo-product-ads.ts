import { demoId } from '../accounts/demo-accounts.ts'
import type { demoProducts } from '../products/demo-products.ts'
import type { Change } from '../store/store.ts'
import { bringInto, type TicketState } from '../tickets/states.ts'
import type { TicketOffice } from '../tickets/ticket-office.ts'
import { startAds } from './ad-chats.ts'
import { productAdId, type ProductStanding } from './stored-product-ad.ts'

const HOUR_MS = 60 * 60_000
export const CHECK_INTERVAL_MS = HOUR_MS
const CHECKED_AGO_MS = HOUR_MS / 5

interface DemoProductAd {
  slug: string
  standing: ProductStanding
  hoursAgo?: number
  /** The states of the chats that make the product's ads. */
  pictures?: TicketState
  videos?: TicketState
  followed?: { own: number; competitor: number }
}

const LIVE_BEFORE: DemoProductAd[] = [
  { slug: 'rosemary-hand-wash', standing: 'known' },
  { slug: 'dusk-lamp', standing: 'known' },
  { slug: 'soap-trio', standing: 'hidden' },
]

/** One product in each state. */
const COMPANY: DemoProductAd[] = [
  {
    slug: 'fig-reed-diffuser',
    standing: 'live',
    hoursAgo: 3,
    pictures: 'results',
    followed: { own: 3, competitor: 14 },
  },
  { slug: 'stone-teapot', standing: 'live', hoursAgo: 0.2, pictures: 'running' },
  {
    slug: 'garden-balm',
    standing: 'live',
    hoursAgo: 26,
    pictures: 'done',
    videos: 'running',
    followed: { own: 6, competitor: 9 },
  },
  { slug: 'sunrise-print', standing: 'live', hoursAgo: 27, pictures: 'service-error' },
  { slug: 'speckle-mug', standing: 'live', hoursAgo: 30, pictures: 'done', videos: 'results' },
  {
    slug: 'potted-fern',
    standing: 'live',
    hoursAgo: 24 * 12,
    pictures: 'done',
    videos: 'done',
    followed: { own: 12, competitor: 20 },
  },
  { slug: 'pebble-diffuser', standing: 'seen once' },
  ...LIVE_BEFORE,
]

const SHOPS = [
  { owner: 'paying@mail.example', products: LIVE_BEFORE },
  { owner: 'company@fernandember.example', products: COMPANY },
]

export function seedProductAds(
  office: TicketOffice,
  pack: ReturnType<typeof demoProducts>,
  change: Change,
) {
  const now = Date.parse(change.at)
  const ago = (ms: number) => new Date(now - ms).toISOString()
  for (const { owner, products } of SHOPS) {
    const organizationId = demoId('organization', owner)
    const userId = demoId('account', owner)
    const lastCheckAt = ago(CHECKED_AGO_MS)
    change.put('marketplaces', { id: organizationId, lastCheckAt, auto: true, downSince: null })
    scheduleNextCheck(change, organizationId, now - CHECKED_AGO_MS)
    office.work(
      change,
      (desk) => {
        for (const { slug, standing, hoursAgo, pictures, videos, followed = null } of products) {
          const product = pack.find((listed) => listed.slug === slug)
          if (!product) continue
          const { name: title, category, imageUrl, link } = product
          const chat = (media: 'image' | 'video', state: TicketState | undefined) => {
            if (!state) return null
            const id = startAds(desk, change, { organizationId, title }, media, userId)
            bringInto(desk, id, state)
            return id
          }
          const categoryId = category ?? 'Home'
          change.put('productAds', {
            id: productAdId(organizationId, categoryId, slug),
            organizationId,
            categoryId,
            productId: slug,
            title,
            imageUrl,
            link,
            standing,
            // The page says that its ads start when the next check finds it again.
            next: standing === 'seen once' ? 'live' : null,
            liveAt: hoursAgo === undefined ? null : ago(hoursAgo * HOUR_MS),
            startedByUserId: null,
            imageTicketId: chat('image', pictures),
            videoTicketId: chat('video', videos),
            followed,
          })
        }
      },
      { at: ago(3 * HOUR_MS), asleep: true },
    )
  }
}

/** Schedules the next check of the marketplace, one interval after `from`. */
export function scheduleNextCheck(change: Change, organizationId: string, from: number) {
  const dueAt = new Date(from + CHECK_INTERVAL_MS).toISOString()
  const id = `marketplace ${organizationId}`
  change.put('steps', { id, kind: 'check-marketplace', subject: organizationId, dueAt })
}
