import { AdPicture } from '../../ad-picture.tsx'
import { useHeldMedia } from '../list/creative-media.ts'
import type { PublishedRow } from './published-rows.ts'

/**
 * The picture of a published ad. Until the account is read again, it is the picture of the
 * creative.
 */
export function PublishedPicture({ row: { ad, entry } }: { row: PublishedRow }) {
  const media = useHeldMedia(entry.creativeId)
  return (
    <AdPicture
      ad={{
        picture: ad?.picture ?? media?.src ?? null,
        kind: ad?.kind ?? media?.kind ?? 'image',
      }}
    />
  )
}
