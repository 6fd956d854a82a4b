import { Icon } from '../../kit/look/icon.tsx'
import { CdnImg } from '../../kit/media/cdn-img.tsx'
import { sanitizeUrl } from '../../kit/media/sanitize-url.ts'

/** A small picture of a product or of a photo. */
export function ProductThumb({ url }: { url: string | null | undefined }) {
  const src = sanitizeUrl(url)
  return src ? (
    <CdnImg
      src={src}
      alt=""
      drawn={20}
      loading="eager"
      className="size-5 shrink-0 rounded-4 bg-glass-2 object-cover"
    />
  ) : (
    <Icon name="tag" size={14} className="shrink-0 text-ink-3" />
  )
}
