import { AdPicture } from '../../ad-picture.tsx'
import { useHeldMedia } from '../list/creative-media.ts'
import type { PublishedRow } from './published-rows.ts'

/** Until the account is read again, a new ad has only the picture of its creative. */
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
