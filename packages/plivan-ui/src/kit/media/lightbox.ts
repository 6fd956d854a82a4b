import { useState } from 'react'

export interface LightboxMedia {
  kind: 'image' | 'video'
  url: string
  name: string
  /** A still of a video. */
  poster?: string | null
}

/** Use one per page: `open` goes to its tiles, `media` and `close` to its `MediaLightbox`. */
export function useLightbox() {
  const [media, setMedia] = useState<LightboxMedia | null>(null)
  return { media, open: setMedia, close: () => setMedia(null) }
}
