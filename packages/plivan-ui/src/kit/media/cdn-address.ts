import { MEDIA_ORIGIN } from '@plivan/contract/media-host.ts'

/** The width of posters and pictures in tiles. */
export const CDN_TILE_WIDTH = 320
/** The width assumed for a fluid picture until it has been laid out. */
export const CDN_IMG_FLUID_FALLBACK = 320

const FLUID_WIDTHS = [160, 320, 480, 640, 960, 1280, 1920]

export interface PictureSources {
  src: string
  srcSet?: string
}

/**
 * The address of a copy for a picture drawn `width` CSS pixels wide. Addresses on other hosts are
 * returned unchanged.
 */
export const cdnThumbUrl = (src: string, width: number) =>
  isResizable(src) ? copyOf(src, Math.round(width * pixelDensity())) : src

export const cdnFixedSources = (src: string, width: number): PictureSources =>
  isResizable(src)
    ? { src: copyOf(src, width), srcSet: `${copyOf(src, width)} 1x, ${copyOf(src, 2 * width)} 2x` }
    : { src }

/** Lets the browser pick the copy that fits the box. */
export const cdnFluidSources = (src: string): PictureSources =>
  isResizable(src)
    ? {
        src: copyOf(src, CDN_IMG_FLUID_FALLBACK),
        srcSet: FLUID_WIDTHS.map((width) => `${copyOf(src, width)} ${width}w`).join(', '),
      }
    : { src }

/** This host serves a picture in any width given by the `width` parameter. */
const isResizable = (src: string) => URL.canParse(src) && new URL(src).origin === MEDIA_ORIGIN

function copyOf(src: string, width: number) {
  const address = new URL(src)
  address.searchParams.set('width', String(width))
  return address.href
}

/** A pixel density above 2 makes no visible difference. */
const pixelDensity = () => Math.min(Math.max(globalThis.devicePixelRatio ?? 1, 1), 2)
