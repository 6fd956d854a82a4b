import { type ComponentProps, type SyntheticEvent, useState } from 'react'
import { CDN_IMG_FLUID_FALLBACK, cdnFixedSources, cdnFluidSources } from './cdn-address.ts'

type CdnImgProps = Omit<ComponentProps<'img'>, 'src' | 'srcSet' | 'sizes' | 'loading' | 'ref'> & {
  src: string
  alt: string
  /** The width in CSS pixels, or "fluid" when the caller's classes decide it. */
  drawn: number | 'fluid'
  loading?: 'lazy' | 'eager'
}

/** A picture in about the size at which it is drawn; when that copy fails, the file itself. */
export function CdnImg({ src, alt, drawn, loading = 'lazy', onError, ...rest }: CdnImgProps) {
  const [failedCopyOf, setFailedCopyOf] = useState<string>()
  const sources = failedCopyOf === src ? { src } : sourcesOf(src, drawn)

  function fail(event: SyntheticEvent<HTMLImageElement>) {
    if (sources.src === src) onError?.(event)
    else setFailedCopyOf(src)
  }

  return (
    <img
      ref={letGo}
      alt={alt}
      decoding="async"
      {...rest}
      loading={drawn === 'fluid' ? 'lazy' : loading}
      sizes={drawn === 'fluid' && sources.srcSet ? `auto, ${CDN_IMG_FLUID_FALLBACK}px` : undefined}
      {...sources}
      onError={fail}
    />
  )
}

/** The browser keeps a removed picture for ever while it could still choose another size of it. */
const letGo = (picture: HTMLImageElement) => () => picture.removeAttribute('srcset')

const sourcesOf = (src: string, drawn: number | 'fluid') =>
  drawn === 'fluid' ? cdnFluidSources(src) : cdnFixedSources(src, drawn)
