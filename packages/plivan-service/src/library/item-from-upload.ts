import type { ImportUploadSchema } from '@plivan/contract/records/library-actions.ts'
import type { z } from 'zod'
import { refuse } from '../http/refuse.ts'
import type { StoredUpload } from '../uploads/stored-upload.ts'
import type { StoredItem } from './stored-item.ts'

/** Creates the Library row of an uploaded file. */
export function itemFromUpload(
  { id, organizationId, file, url }: Pick<StoredUpload, 'id' | 'organizationId' | 'file' | 'url'>,
  { name, creative = false, product = '' }: z.output<typeof ImportUploadSchema>,
  createdBy: string,
): Omit<StoredItem, 'id'> {
  const [media] = file?.mime.split('/') ?? []
  if (media !== 'image' && media !== 'video') {
    return refuse('VALIDATION', 'Only pictures and videos can be kept in the Library.')
  }
  return {
    organizationId,
    chatId: null,
    ticketId: null,
    ticketTitle: '',
    runId: '',
    variantId: id,
    runName: name,
    givenName: null,
    product,
    type: media === 'video' ? 'video' : creative ? 'image_ad' : 'image',
    media,
    assetKey: media,
    version: 1,
    versions: [],
    url,
    posterUrl: null,
    width: file?.width,
    height: file?.height,
    concept: null,
    verdict: 'done',
    source: 'upload',
    kind: creative ? 'ad' : 'upload',
    createdBy,
  }
}
