import { cn } from '../../lib/cn.ts'
import { Icon } from '../look/icon.tsx'
import { CdnImg } from '../media/cdn-img.tsx'
import { useFailedFiles } from '../media/failed-files.ts'

type TilePictureProps = {
  src: string
  alt: string
  /** Replaces the default classes. The picture is then loaded at the size at which it is drawn. */
  className?: string
  onError?: () => void
}

/** A picture that fills its tile, or a muted icon if the picture cannot be loaded. */
export function TilePicture({ src, alt, className, onError }: TilePictureProps) {
  const files = useFailedFiles()

  function fail() {
    files.fail(src)
    onError?.()
  }

  if (files.hasFailed(src)) {
    return (
      <span
        className={cn(
          'flex size-full min-h-6 items-center justify-center bg-glass-1 text-ink-4',
          className,
        )}
      >
        <Icon name="image" />
      </span>
    )
  }
  return className ? (
    <CdnImg src={src} drawn="fluid" alt={alt} className={className} onError={fail} />
  ) : (
    <img
      src={src}
      alt={alt}
      loading="lazy"
      className="block size-full object-cover"
      onError={fail}
    />
  )
}
