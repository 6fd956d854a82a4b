import { create } from 'zustand'
import { useProductsStore } from '../../../brands/entry/products-store.ts'
import { type ActionResult, NOTHING, refusalOf } from '../../../core/actions/action-result.ts'
import { trackFailure } from '../../../core/analytics/track.ts'
import { api } from '../../../core/api/api.ts'
import { onSignOut } from '../../../core/sign-out.ts'
import { productNamed } from '../../checks/product-pages.ts'
import type { AdSetView, CampaignsData } from '../../state/campaigns-data.ts'
import { loadCampaigns } from '../../state/campaigns-now.ts'
import { PUBLISH_COPY } from '../publish-copy.ts'
import { addPending } from './add-pending.ts'

/** A file that is being uploaded to the Library and then added to the publish list. */
export interface UploadRow {
  id: string
  adSetId: string
  name: string
  kind: 'video' | 'image'
  file: File
  /** A local URL of the picture, or null for a video. */
  picture: string | null
  state:
    | { phase: 'uploading'; percent: number }
    | { phase: 'saving' }
    | { phase: 'failed'; reason: string }
}

export const useUploads = create<{ files: readonly UploadRow[] }>(() => ({ files: [] }))
onSignOut(() => {
  for (const { id } of useUploads.getState().files) removeUpload(id)
})

/** Returns null for a file that cannot become an ad. */
export function creativeKindOf({ type }: File) {
  const [kind] = type.split('/')
  return kind === 'video' || kind === 'image' ? kind : null
}

/** "autumn_mug-final.mp4" becomes "autumn mug final". */
export const titleOf = (fileName: string) =>
  fileName
    .normalize()
    .replace(/\.[^.]+$/, '')
    .replace(/[_\s-]+/g, ' ')
    .trim() || fileName

/** Uploads a file to the Library and adds it to the publish list of an ad set. */
export async function uploadFile(adSetId: string, file: File): Promise<ActionResult> {
  const kind = creativeKindOf(file)
  if (!kind) return NOTHING
  const upload: UploadRow = {
    id: crypto.randomUUID(),
    adSetId,
    name: titleOf(file.name),
    kind,
    file,
    picture: kind === 'image' ? URL.createObjectURL(file) : null,
    state: { phase: 'uploading', percent: 0 },
  }
  useUploads.setState(({ files }) => ({ files: [...files, upload] }))
  return send(upload)
}

async function send({ id, adSetId, name, file, kind }: UploadRow): Promise<ActionResult> {
  try {
    const uploaded = await api.uploads.file(file, (percent) =>
      setState(id, { phase: 'uploading', percent }),
    )
    setState(id, { phase: 'saving' })
    const data = await loadCampaigns()
    const adSet = data?.adSets.find((one) => one.id === adSetId)
    if (!data || !adSet) throw new Error(PUBLISH_COPY.section.noAdSet)
    const product = await productOf(data, adSet)
    const item = await api.uploads.library(uploaded.id, {
      name,
      creative: true,
      ...(product && { product }),
    })
    await addPending(data, adSet, [item])
    removeUpload(id)
    return { ok: true }
  } catch (error) {
    const result = refusalOf(error)
    if (result.why === 'nothing') return result
    trackFailure('ad_upload_failed', { kind, size: file.size })
    setState(id, { phase: 'failed', reason: result.message })
    return {
      ...result,
      message: `“${name}” · ${PUBLISH_COPY.section.uploadFailed(result.message)}`,
    }
  }
}

const setState = (id: string, state: UploadRow['state']) =>
  useUploads.setState(({ files }) => ({
    files: files.map((upload) => (upload.id === id ? { ...upload, state } : upload)),
  }))

export function removeUpload(id: string) {
  const { files } = useUploads.getState()
  const picture = files.find((upload) => upload.id === id)?.picture
  if (picture) URL.revokeObjectURL(picture)
  useUploads.setState({ files: files.filter((upload) => upload.id !== id) })
}

async function productOf({ campaigns, groups }: CampaignsData, { campaignId }: AdSetView) {
  const campaign = campaigns.find(({ id }) => id === campaignId)
  const group = groups.find(({ id }) => id === campaign?.groupId)
  if (group?.productId) return group.productId
  // A campaign for a product has the product's name, even if it is in no group.
  await useProductsStore.getState().load()
  return productNamed(useProductsStore.getState().real, campaign?.name)?.slug
}
