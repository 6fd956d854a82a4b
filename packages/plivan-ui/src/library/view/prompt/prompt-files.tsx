import { OutLink } from '../../../kit/buttons/out-link.tsx'
import { Icon, type IconName } from '../../../kit/look/icon.tsx'
import { useFailedFiles } from '../../../kit/media/failed-files.ts'
import { type LightboxMedia, useLightbox } from '../../../kit/media/lightbox.ts'
import { MediaLightbox } from '../../../kit/media/media-lightbox.tsx'
import { MediaThumbnail } from '../../../kit/media/media-thumbnail.tsx'
import { VIEW_COPY } from '../view-copy.ts'
import type { PromptFile } from './given-files.ts'

const COPY = VIEW_COPY.prompt

/** The files that the operator attached to a request. */
export function PromptFiles({ files }: { files: readonly PromptFile[] }) {
  const { media, open, close } = useLightbox()
  return (
    <section aria-label={COPY.files} className="flex flex-col gap-1.5">
      <h4 className="text-12 text-ink-3">{COPY.files}</h4>
      <ul className="flex flex-wrap gap-3">
        {files.map((file) => (
          <li key={file.id} className="flex w-16 flex-col gap-1 text-11 text-ink-3">
            <FilePreview file={file} onOpen={open} />
            <span className="line-clamp-2 text-center" title={file.name}>
              {file.said ?? COPY.what[file.what]}
            </span>
          </li>
        ))}
      </ul>
      <MediaLightbox media={media} onClose={close} />
    </section>
  )
}

interface FilePreviewProps {
  file: PromptFile
  onOpen: (media: LightboxMedia) => void
}

/** Shows a picture or video, links to a web page, and shows only the type of any other file. */
function FilePreview({ file: { kind, url, name, poster }, onOpen }: FilePreviewProps) {
  const files = useFailedFiles()
  const look = 'grid size-16 place-items-center rounded-sm bg-glass-2 text-ink-3'
  if (url && (kind === 'image' || kind === 'video') && !files.hasFailed(url)) {
    return (
      <MediaThumbnail
        media={{ kind, url, name, poster }}
        variant="framed"
        onOpen={onOpen}
        onError={() => files.fail(url)}
        className="size-16"
      >
        {kind === 'video' && (
          <span className="absolute bottom-1 left-1 grid size-5 place-items-center rounded-pill bg-black/50 text-white">
            <Icon name="play" size={10} filled />
          </span>
        )}
      </MediaThumbnail>
    )
  }
  if (url) {
    return (
      <OutLink href={url} aria-label={COPY.openFile(name)} title={name} className={look}>
        <Icon name={ICONS[kind]} />
      </OutLink>
    )
  }
  return (
    <span title={name} className={look}>
      <Icon name={ICONS[kind]} />
    </span>
  )
}

const ICONS: Record<PromptFile['kind'], IconName> = {
  image: 'image',
  video: 'video',
  url: 'link',
  text: 'type',
  file: 'file',
}
