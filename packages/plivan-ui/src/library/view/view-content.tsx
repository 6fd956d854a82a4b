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

/** An item's file with the side panel, for every kind of file. */
export function ViewContent({ shortcuts, ...rest }: Omit<ViewBodyProps, 'versions'>) {
  const { item, onChanged } = rest
  const versions = useItemVersions(item, onChanged)
  const { playing, watching } = versions
  // The shortcuts apply to the current version, so they are disabled while another one is shown.
  const props = watching ? rest : { ...rest, shortcuts }
  const pending = libraryTextPending(item)
  // Until the first file is finished, the row's `url` points to a still image.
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
          // The key resets the state for another file, which has its own playback position and
          // size.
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

/** Tells screen readers that text is being rendered, and then the outcome. */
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
