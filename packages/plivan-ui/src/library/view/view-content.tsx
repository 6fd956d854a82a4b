import { useState } from 'react'
import { ViewBody } from '../../kit/layout/view-frame.tsx'
import { libraryTextPending } from '../items/text-version.ts'
import { LIBRARY_COPY } from '../library-copy.ts'
import { NoFileBody } from './bodies/no-file-body.tsx'
import { PendingBody } from './bodies/pending-body.tsx'
import { PictureBody } from './bodies/picture-body.tsx'
import { VideoBody } from './bodies/video-body.tsx'
import { useItemVersions } from './versions/use-item-versions.ts'
import type { ViewBodyProps } from './view-props.ts'

/** The file of an item with the panel beside it, whatever kind of file it is. */
export function ViewContent({ shortcuts, ...rest }: Omit<ViewBodyProps, 'versions'>) {
  const { item, onChanged } = rest
  const versions = useItemVersions(item, onChanged)
  const { playing, watching } = versions
  // The shortcuts act on the version in use, so they are off while another one is shown.
  const props = watching ? rest : { ...rest, shortcuts }
  const pending = libraryTextPending(item)
  // Until the first file is made, the `url` of a row leads to a still image.
  const isBeingMade = item.verdict === 'rendering' && item.versions.length === 0
  return (
    <>
      <TextAnnouncer name={item.name} media={item.media} pending={pending} />
      <ViewBody>
        {item.url === '' || isBeingMade ? (
          <NoFileBody {...props} />
        ) : pending ? (
          <PendingBody {...props} pending={pending} />
        ) : playing.media === 'image' ? (
          // The key resets the state for another file, which has its own time and size.
          <PictureBody key={playing.url} {...props} versions={versions} />
        ) : (
          <VideoBody key={playing.url} {...props} versions={versions} />
        )}
      </ViewBody>
    </>
  )
}

interface TextAnnouncerProps {
  name: string
  media: 'image' | 'video'
  pending: 'rendering' | 'failed' | null
}

/** Tells screen readers that text is being drawn, and the outcome. */
function TextAnnouncer({ name, media, pending }: TextAnnouncerProps) {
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
