import type { QuestionPhoto as Photo } from '@plivan/contract/records/message.ts'
import { useState } from 'react'
import { Icon } from '../../kit/look/icon.tsx'
import { CdnImg } from '../../kit/media/cdn-img.tsx'
import { sanitizeUrl } from '../../kit/media/sanitize-url.ts'
import { QUESTION_COPY as COPY } from './question-copy.ts'

export function QuestionPhoto({ photo }: { photo: Photo }) {
  const [broken, setBroken] = useState<string>()
  const url = sanitizeUrl(photo.url)
  return (
    <figure className="flex min-w-0 items-center gap-3">
      {url !== null && url !== broken ? (
        <CdnImg
          src={url}
          alt={photo.name}
          drawn={64}
          loading="eager"
          onError={() => setBroken(url)}
          className="size-16 shrink-0 rounded-md object-cover"
        />
      ) : (
        <span className="flex size-16 shrink-0 items-center justify-center rounded-md bg-glass-1 text-ink-3">
          <Icon name="image" />
        </span>
      )}
      <figcaption className="min-w-0 text-12 text-ink-3">
        <span className="block text-13 font-medium text-ink-1">{COPY.photo}</span>
        <QuestionPhotoLine photo={photo} />
      </figcaption>
    </figure>
  )
}

const QuestionPhotoLine = ({ photo: { name, index, total } }: { photo: Photo }) => (
  <span className="flex min-w-0">
    <span className="truncate" title={name}>
      {name}
    </span>
    <span className="shrink-0 whitespace-pre">{` · ${COPY.photoPlace(index, total)}`}</span>
  </span>
)
