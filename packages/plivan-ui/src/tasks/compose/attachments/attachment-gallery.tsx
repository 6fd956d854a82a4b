import { useFailedFiles } from '../../../kit/media/failed-files.ts'
import { useLightbox } from '../../../kit/media/lightbox.ts'
import { MediaLightbox } from '../../../kit/media/media-lightbox.tsx'
import { ATTACHMENT_COPY } from './attachment-copy.ts'
import type { AttachmentRow } from './attachment-row.ts'
import type { FileAnswers } from './file-answer-line.ts'
import { FileChip } from './file-chip.tsx'

interface AttachmentGalleryProps {
  items: readonly AttachmentRow[]
  answers: FileAnswers
}

/** The files that a chat was started with. */
export function AttachmentGallery({ items, answers }: AttachmentGalleryProps) {
  const lightbox = useLightbox()
  const files = useFailedFiles()
  if (items.length === 0) return null
  return (
    <>
      <ul aria-label={ATTACHMENT_COPY.attachments} className="flex min-w-0 flex-col gap-1.5">
        {items.map((item) => (
          <li key={item.key} data-kind={item.kind} className="min-w-0">
            <FileChip
              item={item}
              answers={answers}
              gone={files.hasFailed(item.url ?? '')}
              onOpen={lightbox.open}
              onError={() => files.fail(item.url ?? '')}
            />
          </li>
        ))}
      </ul>
      <MediaLightbox media={lightbox.media} onClose={lightbox.close} />
    </>
  )
}
