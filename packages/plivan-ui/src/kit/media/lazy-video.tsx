import {
  type ComponentProps,
  type SyntheticEvent,
  useEffect,
  useEffectEvent,
  useRef,
  useState,
} from 'react'
import { stopClip, tryPlay } from '../player/clip-player.ts'
import { watchNearViewport } from '../watch/near-viewport.ts'

type VideoAttributes = Pick<
  ComponentProps<'video'>,
  'className' | 'title' | 'aria-label' | 'tabIndex' | 'muted' | 'onError'
>

export type LazyVideoProps = VideoAttributes & {
  src: string
  poster?: string | null
  /** Plays the video while the pointer is over it. */
  hoverPlay?: boolean
  /**
   * When the file is loaded: as soon as the video is near the visible part of the page, or only
   * when the pointer is over it.
   */
  attach?: 'near' | 'hover'
  onNear?: () => void
  onLoaded?: () => void
  onDuration?: ((seconds: number) => void) | undefined
  onSize?: ((width: number, height: number) => void) | undefined
}

/** A video whose file is loaded only while it is near the visible part of the page. */
export function LazyVideo({
  src,
  poster,
  hoverPlay = false,
  attach = 'near',
  onNear,
  onLoaded,
  onDuration,
  onSize,
  muted = true,
  ...rest
}: LazyVideoProps) {
  const video = useRef<HTMLVideoElement>(null)
  const [near, setNear] = useState(false)

  useEffect(() => {
    const element = video.current
    if (!element) return
    const leave = watchNearViewport(element, (isNear) => {
      if (!isNear) return dropFile(element)
      if (attach === 'near') takeFile(element, src)
      setNear(true)
    })
    return () => {
      leave()
      dropFile(element)
    }
  }, [src, attach])

  const reportNear = useEffectEvent(() => onNear?.())
  useEffect(() => {
    if (near) reportNear()
  }, [near])

  function start(element: HTMLVideoElement) {
    takeFile(element, src)
    setNear(true)
    tryPlay(element)
  }

  function reportFile({ currentTarget: file }: SyntheticEvent<HTMLVideoElement>) {
    onLoaded?.()
    if (Number.isFinite(file.duration) && file.duration > 0) onDuration?.(file.duration)
    if (file.videoWidth > 0 && file.videoHeight > 0) onSize?.(file.videoWidth, file.videoHeight)
  }

  return (
    // oxlint-disable-next-line jsx-a11y/media-has-caption
    <video
      ref={video}
      data-slot="lazy-video"
      preload="metadata"
      playsInline
      muted={muted}
      poster={near && poster ? poster : undefined}
      onPointerEnter={hoverPlay ? (event) => start(event.currentTarget) : undefined}
      onPointerLeave={hoverPlay ? (event) => stopClip(event.currentTarget, true) : undefined}
      onLoadedMetadata={reportFile}
      {...rest}
    />
  )
}

function takeFile(video: HTMLVideoElement, src: string) {
  if (video.getAttribute('src') !== src) video.src = src
}

/** Calling `load` without a file stops the download and frees the buffered data. */
function dropFile(video: HTMLVideoElement) {
  if (!video.hasAttribute('src')) return
  video.removeAttribute('src')
  video.load()
}
