import { useState } from 'react'
import { ViewBody, ViewStage } from '../../kit/layout/view-frame.tsx'
import { CdnImg } from '../../kit/media/cdn-img.tsx'
import { useViewKeys } from '../../kit/watch/view-keys.ts'
import { libraryTextPending } from '../items/text-version.ts'
import { LIBRARY_COPY } from '../library-copy.ts'
import { PendingBody } from './bodies/pending-body.tsx'
import { PictureBody } from './bodies/picture-body.tsx'
import { VideoBody } from './bodies/video-body.tsx'
import { useItemVersions } from './versions/use-item-versions.ts'
import { VIEW_COPY } from './view-copy.ts'
import type { ViewBodyProps } from './view-props.ts'

/** The file of an item with the panel beside it, whatever kind of file it is. */
export function ViewContent(props: Omit<ViewBodyProps, 'versions'>) {
  const { item, walk, onChanged } = props
  const versions = useItemVersions(item, onChanged)
  const { playing } = versions
  const pending = libraryTextPending(item)
  return (
    <>
      <TextNews name={item.name} media={item.media} pending={pending} />
      <ViewBody>
        {item.url === '' ? (
          <NoFile poster={item.posterUrl} walk={walk} />
        ) : pending ? (
          <PendingBody {...props} pending={pending} />
        ) : playing.media === 'image' ? (
          // Another file begins anew, with its own time and size.
          <PictureBody key={playing.url} {...props} versions={versions} />
        ) : (
          <VideoBody key={playing.url} {...props} versions={versions} />
        )}
      </ViewBody>
    </>
  )
}

/** A chat's result that is still being made, or was not. */
function NoFile({ poster, walk }: Pick<ViewBodyProps, 'walk'> & { poster: string | null }) {
  useViewKeys({ ...(walk && { walk }) })
  const words = <p className="text-center text-14 text-ink-3">{VIEW_COPY.noFile}</p>
  return poster ? (
    <ViewStage foot={words}>
      <CdnImg src={poster} alt="" drawn="fluid" className="max-h-full rounded-md object-contain" />
    </ViewStage>
  ) : (
    <ViewStage>{words}</ViewStage>
  )
}

interface TextNewsProps {
  name: string
  media: 'image' | 'video'
  pending: 'rendering' | 'failed' | null
}

/** Tells a screen reader how the drawing of a text goes, also that it has ended. */
function TextNews({ name, media, pending }: TextNewsProps) {
  const [hasWaited, setHasWaited] = useState(false)
  if (pending && !hasWaited) setHasWaited(true)
  const { busy, notSaved, ready } = LIBRARY_COPY.text
  const news =
    pending === 'rendering'
      ? busy[media]
      : pending === 'failed'
        ? notSaved[media]
        : hasWaited && ready(name)
  return (
    <p role="status" className="sr-only">
      {news}
    </p>
  )
}
