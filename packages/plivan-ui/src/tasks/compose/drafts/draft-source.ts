import type { AttachmentDraft } from './attachment-draft.ts'

/** Marks the picture of a product of the account. The product's slug follows. */
const PRODUCT_SOURCE = 'product:'
const PRODUCT_UPLOAD_SOURCE = 'product-upload'
/** Marks the film of a template. The template's id follows. */
const TEMPLATE_CLIP_SOURCE = 'template-clip:'
const REQUEST_FILE_SOURCE = 'request-file'
const REQUEST_PRODUCT_SOURCE = 'request-product'

export const productSource = (slug: string) => PRODUCT_SOURCE + slug
/** A photo that the operator attached as the product. */
export const productUploadSource = () => PRODUCT_UPLOAD_SOURCE
export const templateClipSource = (templateId: string) => TEMPLATE_CLIP_SOURCE + templateId
/** A file that came with a ready-made request. */
export const requestFileSource = () => REQUEST_FILE_SOURCE
/** The product's photo that came with a ready-made request. */
export const requestProductSource = () => REQUEST_PRODUCT_SOURCE

type Sourced = Pick<AttachmentDraft, 'source'>

/** The slug of the account's product that a draft represents, or null. */
export const productSlugOf = ({ source }: Sourced) =>
  source?.startsWith(PRODUCT_SOURCE) ? source.slice(PRODUCT_SOURCE.length) : null

export const isProductDraft = (draft: Sourced) =>
  draft.source === PRODUCT_UPLOAD_SOURCE ||
  draft.source === REQUEST_PRODUCT_SOURCE ||
  productSlugOf(draft) !== null

export const isTemplateClip = ({ source }: Sourced) =>
  source?.startsWith(TEMPLATE_CLIP_SOURCE) ?? false

export const isRequestFile = ({ source }: Sourced) =>
  source === REQUEST_FILE_SOURCE || source === REQUEST_PRODUCT_SOURCE

/**
 * The film of a template is shown with the template. It gets a tile only if its upload failed, so
 * that it can be removed.
 */
export const hasTile = (draft: Pick<AttachmentDraft, 'source' | 'status'>) =>
  !isTemplateClip(draft) || draft.status === 'error'
