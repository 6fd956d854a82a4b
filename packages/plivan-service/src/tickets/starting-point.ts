import type { CreateTicketSchema } from '@plivan/contract/records/ticket-create.ts'
import { type Variant, VariantSchema } from '@plivan/contract/records/variant.ts'
import { z } from 'zod'
import { refuse } from '../http/refuse.ts'
import type { Store } from '../store/store.ts'
import type { TicketFile } from './ticket-file.ts'

type Asked = Pick<z.output<typeof CreateTicketSchema>, 'referenceAssetId' | 'recreate'>

/** What a chat knows from the start when it changes a Library item, or follows it for a product. */
export function startingPoint(
  store: Store,
  organizationId: string,
  { referenceAssetId, recreate }: Asked,
): Partial<TicketFile> {
  if (!referenceAssetId) return {}
  const found = findResult(
    store,
    organizationId,
    ({ saved }) => saved?.assetId === referenceAssetId,
  )
  if (!found) return refuse('NOT_FOUND', 'This is not in the Library any more.')
  const { result, file } = found
  const product = recreate && {
    key: null,
    number: null,
    product: recreate.product,
    productName: recreate.productName,
    at: file.updatedAt,
  }
  return {
    referenceAsset: {
      assetId: referenceAssetId,
      name: result.saved?.name ?? result.name,
      media: result.media,
      url: result.url,
      posterUrl: result.keyframeUrl ?? null,
      recreate: recreate !== undefined,
    },
    photoProducts: product ? [product] : (file.photoProducts ?? []),
  }
}

/** A result of any run of the organisation, also of an earlier round. */
export function findResult(
  store: Store,
  organizationId: string,
  fits: (result: Variant) => boolean,
) {
  for (const file of store.all('tickets')) {
    if (file.organizationId !== organizationId) continue
    const result = [...file.variants, ...earlierResults(file)].find(fits)
    if (result) return { file, result }
  }
  return undefined
}

const earlierResults = ({ results }: TicketFile) =>
  results.flatMap(({ result }) => z.array(VariantSchema).safeParse(result.variants).data ?? [])
