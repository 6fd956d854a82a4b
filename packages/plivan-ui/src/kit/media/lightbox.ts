import { useState } from 'react'

export interface LightboxMedia {
  kind: 'image' | 'video'
  url: string
  name: string
  /** A still image of the video. */
  poster?: string | null
}

/** Use one per page: pass `open` to the tiles, `media` and `close` to the `MediaLightbox`. */
export function useLightbox() {
  const [media, setMedia] = useState<LightboxMedia | null>(null)
  return { media, open: setMedia, close: () => setMedia(null) }
}
