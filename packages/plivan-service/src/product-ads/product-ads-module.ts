import { setTimeout as delay } from 'node:timers/promises'
import {
  type ProductAdRow,
  type ProductAdsCheckAnswer,
  type ProductAdsView,
} from '@plivan/contract/records/product-ads.ts'
import { z } from 'zod'
import { findAccount, type Organization } from '../accounts/account.ts'
import { DEMO_ACCOUNTS } from '../accounts/demo-accounts.ts'
import { expectLivePlan, planIsLive } from '../billing/live-plan.ts'
import { refuse } from '../http/refuse.ts'
import type { Call, ServiceModule } from '../module.ts'
import { demoProducts } from '../products/demo-products.ts'
import { isDiskFull } from '../store/journal.ts'
import type { Change } from '../store/store.ts'
import type { TicketOffice } from '../tickets/ticket-office.ts'
import { IMAGES, startAds, VIDEOS } from './ad-chats.ts'
import { CHECK_INTERVAL_MS, scheduleNextCheck, seedProductAds } from './demo-product-ads.ts'
import {
  hasApproved,
  productAdId,
  rowOf,
  type StoredMarketplace,
  type StoredProductAd,
} from './stored-product-ad.ts'

/** How long a check takes, so that the page has time to show it. */
const CHECK_MS = 1200
/** The number of products of other shops, which get no ads here. */
const OTHER_PRODUCTS = 201

const QuerySchema = z.object({
  tab: z.enum(['all', 'progress', 'review', 'known']).default('all'),
  search: z.string().default(''),
  limit: z.coerce.number().int().min(1).max(1000).default(50),
})
const KeySchema = z.object({ categoryId: z.string(), productId: z.string() })

const WhoSchema = z.object({ email: z.string().default(DEMO_ACCOUNTS[0]?.email ?? '') })
const LiveSchema = WhoSchema.extend({
  title: z.string().min(1),
  category: z.string().default('New in'),
  found: z.enum(['live', 'seen once', 'hidden']).default('live'),
})
const MarketSchema = WhoSchema.extend({
  down: z.boolean().optional(),
  auto: z.boolean().optional(),
})

const STATES: Record<'progress' | 'review' | 'known', readonly string[]> = {
  progress: ['waiting', 'making_images', 'making_videos'],
  review: ['images_review', 'videos_review'],
  known: ['known'],
}

/** The rows that one tab of the page shows, and how many each tab has. */
function tabOf(
  rows: readonly ProductAdRow[],
  { tab, search, limit }: z.output<typeof QuerySchema>,
): Pick<ProductAdsView, 'items' | 'counts'> {
  const rowsIn = (name: keyof typeof STATES) =>
    rows.filter(({ state }) => STATES[name].includes(state))
  const words = search.trim().toLowerCase()
  return {
    items: (tab === 'all' ? rows : rowsIn(tab))
      .filter(({ title }) => title.toLowerCase().includes(words))
      .slice(0, limit),
    counts: {
      all: rows.length,
      progress: rowsIn('progress').length,
      review: rowsIn('review').length,
      known: rowsIn('known').length,
    },
  }
}

/** Runs background work. Ignores a full disk, because the work is tried again later. */
function ignoreDiskFull(work: () => void) {
  try {
    work()
  } catch (error) {
    if (!isDiskFull(error)) throw error
  }
}

/** Simulates the marketplace, and makes ads for each product that goes live there. */
export function createProductAdsModule(office: TicketOffice): ServiceModule {
  const { service, work } = office
  const { store, media, now } = service
  const checks = new Map<string, Promise<ProductAdsCheckAnswer>>()

  const productsOf = (organizationId: string) =>
    store.all('productAds').filter((product) => product.organizationId === organizationId)

  const marketOf = (id: string): StoredMarketplace =>
    store.get('marketplaces', id) ?? { id, lastCheckAt: null, auto: true, downSince: null }

  const countOf = (organizationId: string) => OTHER_PRODUCTS + productsOf(organizationId).length

  function expectOffered({ organization }: Pick<Call, 'organization'>) {
    if (!organization.productAds) {
      refuse('NOT_FOUND', 'This account has no ads for new products any more.')
    }
  }

  function find(call: Call) {
    expectOffered(call)
    const { categoryId, productId } = call.body(KeySchema)
    const product = store.get(
      'productAds',
      productAdId(call.organization.id, categoryId, productId),
    )
    return product ?? refuse('NOT_FOUND', 'This product is not on the marketplace any more.')
  }

  const ownerOf = (organizationId: string) =>
    store
      .all('accounts')
      .find((account) => account.organizationId === organizationId && account.ownsOrganization)?.id

  function start(change: Change, product: StoredProductAd, kind: 'image' | 'video', by?: string) {
    const userId = by ?? product.startedByUserId ?? ownerOf(product.organizationId) ?? null
    const id = work(change, (desk) => startAds(desk, change, product, kind, userId))
    const ticket = kind === 'image' ? { imageTicketId: id } : { videoTicketId: id }
    return change.put('productAds', { ...product, ...ticket, ...(by && { startedByUserId: by }) })
  }

  /** Records the marketplace's present state, and starts the ads of new products. */
  function findNew(organization: Organization) {
    const mayStart = planIsLive(organization, now())
    const market = marketOf(organization.id)
    const found = productsOf(organization.id).filter(
      // “Make ads” may have started a product’s ads before a check finds it live.
      ({ next, standing, imageTicketId }) =>
        imageTicketId === null && (next !== null || standing === 'live'),
    )
    // One commit per product, so that every chat gets the next number.
    for (const product of found) {
      store.commit((change) => {
        const standing = product.next ?? product.standing
        const seen: StoredProductAd = {
          ...product,
          standing,
          next: standing === 'seen once' ? 'live' : null,
          liveAt: standing === 'live' ? (product.liveAt ?? change.at) : null,
        }
        if (standing === 'live' && mayStart) start(change, seen, 'image')
        else change.put('productAds', seen)
      })
    }
    store.commit((change) =>
      change.put('marketplaces', { ...market, lastCheckAt: new Date(now()).toISOString() }),
    )
    return found.flatMap(({ id }) => store.get('productAds', id) ?? [])
  }

  async function check(organization: Organization): Promise<ProductAdsCheckAnswer> {
    await delay(CHECK_MS)
    const { lastCheckAt: previousAt, downSince } = marketOf(organization.id)
    const catalogProducts = countOf(organization.id)
    const nothing = { started: [], waiting: [], hidden: [], previousAt, joined: false }
    if (downSince) {
      return { ...nothing, check: { error: 'The marketplace does not answer.', catalogProducts } }
    }
    const found = findNew(organization).map((product) => rowOf(store, product))
    const isIn = (...states: string[]) => found.filter(({ state }) => states.includes(state))
    return {
      ...nothing,
      check: { error: null, catalogProducts },
      started: found.filter(({ imageTicketId }) => imageTicketId !== null),
      waiting: isIn('waiting'),
      hidden: isIn('hidden'),
    }
  }

  /** Starts the videos of each product whose pictures were approved. */
  function filmApproved() {
    for (const product of store.all('productAds')) {
      const { imageTicketId, videoTicketId } = product
      const pictures = imageTicketId === null ? undefined : store.get('tickets', imageTicketId)
      if (videoTicketId !== null || pictures?.execution.status !== 'done') continue
      if (hasApproved(pictures)) store.commit((change) => start(change, product, 'video'))
    }
  }

  function viewOf({ organization }: Call, asked: z.output<typeof QuerySchema>): ProductAdsView {
    const { lastCheckAt, auto, downSince } = marketOf(organization.id)
    const rows = productsOf(organization.id)
      .filter(({ standing }) => standing !== null)
      .map((product) => rowOf(store, product))
      .sort((a, b) => (b.liveAt ?? '').localeCompare(a.liveAt ?? ''))
    return {
      ...tabOf(rows, asked),
      lastCheck:
        lastCheckAt === null
          ? null
          : { at: lastCheckAt, catalogProducts: countOf(organization.id) },
      intervalMs: CHECK_INTERVAL_MS,
      catalogDown: downSince === null ? null : { since: downSince },
      auto,
      ownerProblem: planIsLive(organization, now()) ? null : 'plan_ended',
      images: IMAGES,
      videos: VIDEOS,
    }
  }

  const organizationOf = (email: string) => {
    const account = findAccount(store, email) ?? refuse('NOT_FOUND', `Nobody has ${email}.`)
    return account.organizationId
  }

  return {
    name: 'product-ads',
    records: { edition: 1, tables: ['productAds', 'marketplaces'], madeFrom: ['tickets'] },
    seed: (change) => seedProductAds(office, demoProducts(media), change),
    routes: {
      'GET /api/product-ads'(call) {
        expectOffered(call)
        return viewOf(call, call.query(QuerySchema))
      },
      async 'POST /api/product-ads/check'(call) {
        expectOffered(call)
        const { organization } = call
        const running = checks.get(organization.id)
        if (running) return { ...(await running), joined: true }
        const begun = check(organization).finally(() => checks.delete(organization.id))
        checks.set(organization.id, begun)
        return begun
      },
      'POST /api/product-ads/make'(call) {
        const product = find(call)
        expectLivePlan(call.organization, now())
        if (product.imageTicketId !== null) refuse('CONFLICT', 'Its ads are being made already.')
        return rowOf(
          store,
          store.commit((change) => start(change, product, 'image', call.account.id)),
        )
      },
      'POST /api/product-ads/retry'(call) {
        const product = find(call)
        expectLivePlan(call.organization, now())
        if (rowOf(store, product).state !== 'failed') refuse('CONFLICT', 'This is at work already.')
        const kind = product.videoTicketId === null ? 'image' : 'video'
        const id = product.videoTicketId ?? product.imageTicketId ?? ''
        const stopped = store.get('tickets', id)
        const changed = store.commit((change) => {
          // A deleted chat, or one that ended without an approved result, cannot continue.
          if (!stopped || stopped.execution.status === 'done') return start(change, product, kind)
          work(change, (desk) => desk.run(id))
          return product
        })
        return rowOf(store, changed)
      },
    },
    steps: {
      'check-marketplace'(change, { subject }) {
        scheduleNextCheck(change, subject, now())
        // The step runs inside a commit, and each new chat needs a commit of its own.
        setImmediate(() => {
          const organization = store.get('organizations', subject)
          const { auto, downSince } = marketOf(subject)
          if (organization?.productAds && auto && downSince === null) {
            ignoreDiskFull(() => findNew(organization))
          }
        })
      },
    },
    start() {
      const film = () => ignoreDiskFull(filmApproved)
      film()
      const stop = store.onCommit((events) => {
        if (events.some(({ data }) => data.type === 'execution.completed')) queueMicrotask(film)
      })
      return () => void stop()
    },
    controls: {
      'product-ads/live': {
        about:
          'Puts {"title", "category"} on the marketplace of {"email"}. The next check finds it as {"found"}: live, seen once or hidden',
        run(body) {
          const { email, title, category: categoryId, found: next } = body(LiveSchema)
          const organizationId = organizationOf(email)
          const listed = demoProducts(media).find(({ name }) => name === title)
          store.commit((change) => {
            const productId = listed?.slug ?? change.newId('product')
            change.put('productAds', {
              id: productAdId(organizationId, categoryId, productId),
              organizationId,
              categoryId,
              productId,
              title,
              imageUrl: listed?.imageUrl ?? null,
              link: listed?.link ?? null,
              standing: null,
              next,
              liveAt: null,
              startedByUserId: null,
              imageTicketId: null,
              videoTicketId: null,
              followed: null,
            })
          })
        },
      },
      'product-ads/marketplace': {
        about:
          'Takes the marketplace of {"email"} {"down": true}, and switches checks by itself with {"auto"}. "standing" ends the owner’s plan',
        run(body) {
          const { email, down, auto } = body(MarketSchema)
          const market = marketOf(organizationOf(email))
          const downSince = down ? new Date(now()).toISOString() : null
          store.commit((change) =>
            change.put('marketplaces', {
              ...market,
              ...(down !== undefined && { downSince }),
              ...(auto !== undefined && { auto }),
            }),
          )
        },
      },
    },
  }
}
