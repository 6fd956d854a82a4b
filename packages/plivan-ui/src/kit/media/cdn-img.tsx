import { type ComponentProps, type SyntheticEvent, useCallback, useState } from 'react'
import {
  CDN_IMG_FLUID_FALLBACK,
  cdnFixedSources,
  cdnFluidSources,
  type PictureSources,
} from './cdn-address.ts'

type CdnImgProps = Omit<ComponentProps<'img'>, 'src' | 'srcSet' | 'sizes' | 'loading' | 'ref'> & {
  src: string
  alt: string
  /** The width in CSS pixels, or "fluid" when the caller's classes decide it. */
  drawn: number | 'fluid'
  loading?: 'lazy' | 'eager'
}

/** Loads a copy of a picture close to its drawn size, or the file itself if the copy fails. */
export function CdnImg({ src, alt, drawn, loading = 'lazy', onError, ...rest }: CdnImgProps) {
  const [failedCopyOf, setFailedCopyOf] = useState<string>()
  const { src: address, srcSet }: PictureSources =
    failedCopyOf === src ? { src } : sourcesOf(src, drawn)
  /**
   * The browser never frees a picture with a `srcset`, even one from a discarded render that was
   * never shown. So the attribute is set only while the picture is on the page.
   */
  const offerSizes = useCallback(
    (picture: HTMLImageElement) => {
      if (srcSet) picture.srcset = srcSet
      return () => picture.removeAttribute('srcset')
    },
    [srcSet],
  )

  function fail(event: SyntheticEvent<HTMLImageElement>) {
    if (address === src) onError?.(event)
    else setFailedCopyOf(src)
  }

  return (
    <img
      ref={offerSizes}
      alt={alt}
      decoding="async"
      {...rest}
      loading={drawn === 'fluid' ? 'lazy' : loading}
      sizes={drawn === 'fluid' && srcSet ? `auto, ${CDN_IMG_FLUID_FALLBACK}px` : undefined}
      src={address}
      onError={fail}
    />
  )
}

const sourcesOf = (src: string, drawn: number | 'fluid') =>
  drawn === 'fluid' ? cdnFluidSources(src) : cdnFixedSources(src, drawn)
