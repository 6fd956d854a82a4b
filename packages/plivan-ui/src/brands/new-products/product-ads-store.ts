import type {
  ProductAdRow,
  ProductAdsCheckAnswer,
  ProductAdsView,
} from '@plivan/contract/records/product-ads.ts'
import { create } from 'zustand'
import { api } from '../../core/api/api.ts'
import { errorMessage, isPlivanApiError } from '../../core/errors/api-error.ts'
import { onSignOut } from '../../core/sign-out.ts'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { onServerBack } from '../../core/transport/server-news.ts'
import { productAdKey } from './product-ad-row.ts'
import { PRODUCT_ADS_COPY as COPY } from './product-ads-copy.ts'
import { pageGone } from './product-ads-news.ts'

/** How many rows are shown at first, and how many more with each press on "Show more". */
export const PRODUCT_ADS_PAGE = 50

export const PRODUCT_ADS_TABS = ['all', 'progress', 'review', 'known'] as const

export interface ProductAdsFilter {
  tab: (typeof PRODUCT_ADS_TABS)[number]
  search: string
  limit: number
}

type Write = 'make' | 'retry'

interface ProductAdsState {
  status: 'loading' | 'ready' | 'error'
  view: ProductAdsView | null
  filter: ProductAdsFilter
  error: string | null
  errorCode: string | null
  /** Another tab or search is being read, while the rows of the last one still show. */
  reading: boolean
  /** The shown list could not be read again. */
  stale: boolean
  /** By row key. */
  busy: Readonly<Record<string, Write>>
  checking: boolean
}

const EMPTY: ProductAdsState = {
  status: 'loading',
  view: null,
  filter: { tab: 'all', search: '', limit: PRODUCT_ADS_PAGE },
  error: null,
  errorCode: null,
  reading: false,
  stale: false,
  busy: {},
  checking: false,
}

export const useProductAdsStore = create<ProductAdsState>(() => EMPTY)
const { getState, setState } = useProductAdsStore

/** Grows at each sign-out. What was asked before it is somebody else's. */
let generation = 0
let readsStarted = 0
/** A list that was asked for before a write is too old when it comes. */
let writesLanded = 0
let listRead: { key: string; done: Promise<void> } | undefined
let checkRun: Promise<ProductAdsCheckAnswer> | undefined

const filterKey = ({ tab, search, limit }: ProductAdsFilter) =>
  JSON.stringify([tab, search.trim(), limit])

/** Reads the list of the present filter. Never fails; a quiet read shows nothing of itself. */
export function loadProductAds({ quiet = false } = {}): Promise<void> {
  const { filter, view } = getState()
  const key = filterKey(filter)
  if (listRead?.key === key) return listRead.done
  if (!view) setState({ status: 'loading', error: null, errorCode: null })
  else if (!quiet) setState({ reading: true })
  const asked = generation
  const done = readList(filter, quiet).then((isTooOld) => {
    if (listRead?.done === done) listRead = undefined
    return isTooOld && asked === generation ? loadProductAds({ quiet: true }) : undefined
  })
  listRead = { key, done }
  return done
}

/** True when a write has overtaken the answer. */
async function readList({ tab, search, limit }: ProductAdsFilter, quiet: boolean) {
  const [asked, number, writes] = [generation, ++readsStarted, writesLanded]
  const isCurrent = () => asked === generation && number === readsStarted
  const words = search.trim()
  try {
    const view = await api.productAds.list({ tab, ...(words && { search: words }), limit })
    if (!isCurrent()) return false
    if (writes !== writesLanded) return true
    setState({ ...FRESH, status: 'ready', view })
  } catch (failure) {
    if (isCurrent()) takeFailure(failure, quiet)
  }
  return false
}

const FRESH = { error: null, errorCode: null, reading: false, stale: false }

function takeFailure(failure: unknown, quiet: boolean) {
  const isGone = pageGone(failure)
  // The page disappears once the session says that the account has it no more.
  if (isGone) void usePlivan.getState().refreshSession()
  const { view } = getState()
  if (quiet && view && !isGone) return setState({ reading: false, stale: true })
  setState({
    status: 'error',
    view: isGone ? null : view,
    error: errorMessage(failure, COPY.loadFailed),
    errorCode: isPlivanApiError(failure) ? failure.code : null,
    reading: false,
  })
}

/** Shows another tab, search or number of rows. */
export function showProductAds(filter: ProductAdsFilter) {
  const { filter: before, status } = getState()
  const isSame = filterKey(before) === filterKey(filter)
  setState({ filter })
  return loadProductAds({ quiet: isSame && status === 'ready' })
}

/** Asks the server to look for new products now. */
export const checkProductAds = () => (checkRun ??= runCheck())

async function runCheck() {
  const asked = generation
  setState({ checking: true })
  try {
    const answer = await api.productAds.check()
    if (asked === generation) writesLanded += 1
    return answer
  } finally {
    if (asked === generation) {
      checkRun = undefined
      setState({ checking: false })
      void loadProductAds({ quiet: true })
    }
  }
}

export const makeProductAds = (row: ProductAdRow) => write(row, 'make')
export const retryProductAds = (row: ProductAdRow) => write(row, 'retry')

async function write(row: ProductAdRow, kind: Write) {
  const key = productAdKey(row)
  if (getState().busy[key]) throw new Error(COPY.alreadyRunning)
  const asked = generation
  setState(({ busy }) => ({ busy: { ...busy, [key]: kind } }))
  try {
    const answer = await api.productAds[kind](row)
    if (asked === generation) {
      writesLanded += 1
      setState(({ view }) => ({ view: view && withRow(view, answer) }))
    }
    return answer
  } finally {
    if (asked === generation) {
      setState(({ busy: { [key]: _ended, ...busy } }) => ({ busy }))
      void loadProductAds({ quiet: true })
    }
  }
}

const withRow = (view: ProductAdsView, row: ProductAdRow): ProductAdsView => ({
  ...view,
  items: view.items.map((held) => (productAdKey(held) === productAdKey(row) ? row : held)),
})

function resetProductAds() {
  generation += 1
  listRead = undefined
  checkRun = undefined
  setState(EMPTY, true)
}
onSignOut(resetProductAds)
onServerBack(() => {
  if (getState().status === 'error') void loadProductAds()
})
