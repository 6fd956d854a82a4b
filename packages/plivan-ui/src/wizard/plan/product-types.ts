import type { CreativeProduct } from '../../brands/entry/creative-product.ts'
import { creativeCopy } from '../creative-copy.ts'
import { industryVideoTypes } from '../entry/industry-types.ts'
import { videoKindById, videoKindCardLine } from '../entry/video-kinds.ts'
import { AI_PICK_TYPE, type CreativeKind } from './draft.ts'
import { IMAGE_SCENES } from './image-scenes.ts'

/** A type as its card shows it. */
export interface TypeOption {
  id: string
  label: string
  desc: string
}

/** The types of video or picture that are offered for a product, in order. */
export function productTypesFor(
  product: CreativeProduct,
  kind: CreativeKind,
  { aiPick }: { aiPick: boolean },
): TypeOption[] {
  if (kind === 'image') {
    return IMAGE_SCENES.map(({ id, name, short }) => ({ id, label: name, desc: short }))
  }
  const { label, desc } = creativeCopy.aiPick
  return [...(aiPick ? [{ id: AI_PICK_TYPE, label, desc }] : []), ...ownTypeOptions(product)]
}

/** The types of the product's industry or, without one, those that the shop's catalogue names. */
function ownTypeOptions({ industry, formats = [] }: CreativeProduct): TypeOption[] {
  if (!industry && formats.length > 0) {
    return formats.map(({ id, label, description }) => ({ id, label, desc: description }))
  }
  return industryVideoTypes(industry).flatMap((id) => {
    const kind = videoKindById(id)
    return kind ? [{ id, label: kind.name, desc: videoKindCardLine(id) ?? '' }] : []
  })
}

const formatNamed = ({ formats = [] }: CreativeProduct, type: string) =>
  formats.find(({ id }) => id === type)

export const isOwnFormat = (product: CreativeProduct, type: string) =>
  formatNamed(product, type) !== undefined

/** The name of a video type as this product's cards show it. */
export const typeLabelOf = (product: CreativeProduct, type: string) =>
  formatNamed(product, type)?.label ?? videoKindById(type)?.name ?? type
