import type {
  ProductAdRow,
  ProductAdsCheckAnswer,
  ProductAdsView,
} from '@plivan/contract/records/product-ads.ts'
import { create } from 'zustand'
import { api } from '../../core/api/api.ts'
import { isAbortError } from '../../core/errors/abort.ts'
import { createStoreRead, type ReadState, UNREAD } from '../../core/reads/store-read.ts'
import { onSignOut } from '../../core/sign-out.ts'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { untilSignOut } from '../../core/until-sign-out.ts'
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

/** While another tab or search is loading, `view` still holds the previous rows. */
interface ProductAdsState extends ReadState {
  view: ProductAdsView | null
  filter: ProductAdsFilter
  /** The running requests, by row key. */
  busy: Readonly<Record<string, Write>>
  checking: boolean
}

export const useProductAdsStore = create<ProductAdsState>(() => ({
  ...UNREAD,
  view: null,
  filter: { tab: 'all', search: '', limit: PRODUCT_ADS_PAGE },
  busy: {},
  checking: false,
}))
const { getState, setState } = useProductAdsStore

const { refresh, change } = createStoreRead(useProductAdsStore, async () => {
  const { tab, search, limit } = getState().filter
  const words = search.trim()
  try {
    return { view: await api.productAds.list({ tab, ...(words && { search: words }), limit }) }
  } catch (failure) {
    // The page disappears once the session says that the account no longer has it.
    if (pageGone(failure)) void usePlivan.getState().refreshSession()
    throw failure
  }
})

/** Reads the list for the current filter. */
export const loadProductAds = refresh

/** Retries after a failure, and hides the error during the retry. */
export function readProductAdsAnew() {
  change(() => ({ status: 'loading', error: null, errorCode: undefined }))
  return refresh()
}

const filterKey = ({ tab, search, limit }: ProductAdsFilter) =>
  JSON.stringify([tab, search.trim(), limit])

/** Shows another tab, search or number of rows. */
export function showProductAds(filter: ProductAdsFilter) {
  const isSame = filterKey(getState().filter) === filterKey(filter)
  change(() => ({ filter, ...(!isSame && { status: 'loading' }) }))
  return refresh()
}

let checkRun: Promise<ProductAdsCheckAnswer> | undefined
onSignOut(() => {
  checkRun = undefined
})

/** Asks the server to look for new products now. */
export const checkProductAds = () => (checkRun ??= runCheck())

async function runCheck() {
  setState({ checking: true })
  return landed(api.productAds.check(), () => {
    checkRun = undefined
    return { checking: false }
  })
}

export const makeProductAds = (row: ProductAdRow) => begin(row, 'make')
export const retryProductAds = (row: ProductAdRow) => begin(row, 'retry')

async function begin(row: ProductAdRow, kind: Write) {
  const key = productAdKey(row)
  if (getState().busy[key]) throw new Error(COPY.alreadyRunning)
  setState(({ busy }) => ({ busy: { ...busy, [key]: kind } }))
  return landed(
    api.productAds[kind](row),
    ({ view, busy: { [key]: _ended, ...busy } }, answer) => ({
      busy,
      view: view && answer ? withRow(view, answer) : view,
    }),
  )
}

/** Stores the outcome of a write, and reloads the list. */
async function landed<Answer>(
  write: Promise<Answer>,
  land: (state: ProductAdsState, answer?: Answer) => Partial<ProductAdsState>,
) {
  const end = (answer?: Answer) => {
    change((state) => land(state, answer))
    void refresh()
  }
  try {
    const answer = await untilSignOut(write)
    end(answer)
    return answer
  } catch (error) {
    // After a sign-out, the list may belong to another account.
    if (!isAbortError(error)) end()
    throw error
  }
}

const withRow = (view: ProductAdsView, row: ProductAdRow): ProductAdsView => ({
  ...view,
  items: view.items.map((held) => (productAdKey(held) === productAdKey(row) ? row : held)),
})
