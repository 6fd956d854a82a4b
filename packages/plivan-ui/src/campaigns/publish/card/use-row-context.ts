import { useFreshProducts, useProducts } from '../../../brands/entry/use-products.ts'
import { useAdCopyConfig } from '../../checks/ad-copy-config.ts'
import { linkCandidates } from '../../rows/publish-words.ts'
import type { AdSetView, CampaignsData, GroupView } from '../../state/campaigns-data.ts'
import { usePublishPages } from './publish-pages.ts'
import type { RowContext } from './row-checks.ts'

/** Returns the data that the checks of all rows in an ad set share. */
export function useRowContext(
  data: CampaignsData,
  { productId }: GroupView,
  adSet: AdSetView,
): RowContext {
  const config = useAdCopyConfig()
  const pages = usePublishPages()
  useFreshProducts()
  const { products, find } = useProducts()
  const product = (productId && find(productId)?.name) || null
  return {
    config,
    pages,
    links: linkCandidates(data, adSet),
    product,
    products,
  }
}
