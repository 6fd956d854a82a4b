import { type DragEvent, type ReactNode, useState } from 'react'
import { toast } from '../../../kit/layers/toast.tsx'
import { cn } from '../../../lib/cn.ts'
import { withFileType } from '../../../library/entry/with-file-type.ts'
import { showResult } from '../../../work/answers/show-result.ts'
import { campaigns } from '../../entry/campaigns.ts'
import type { AdSetView } from '../../state/campaigns-data.ts'
import { creativeKindOf, titleOf } from '../list/uploads.ts'
import { PUBLISH_COPY } from '../publish-copy.ts'

const COPY = PUBLISH_COPY.section

/** Adds files to the publish list. Returns false if none of them can become an ad. */
export function listFiles(adSet: AdSetView, files: readonly File[]) {
  const creatives = files.map(withFileType).filter(creativeKindOf)
  const [first] = creatives
  if (!first) return false
  const message =
    creatives.length === 1
      ? PUBLISH_COPY.queued.one(titleOf(first.name), adSet.name)
      : PUBLISH_COPY.queued.many(creatives.length, adSet.name)
  const uploads = creatives.map((file) => campaigns().uploadFile(adSet.id, file))
  // The operator may be on another page when the uploads are done.
  void Promise.all(uploads).then((results) =>
    showResult(results.find(({ ok }) => !ok) ?? { ok: true, message }, 'ad_upload'),
  )
  return true
}

interface FilesDropProps {
  adSet: AdSetView
  children: ReactNode
}

/** Accepts files that are dropped anywhere on the list. */
export function FilesDrop({ adSet, children }: FilesDropProps) {
  const [over, setOver] = useState(false)

  function drop(event: DragEvent) {
    if (!event.dataTransfer.types.includes('Files')) return
    event.preventDefault()
    setOver(false)
    const files = [...event.dataTransfer.files]
    if (files.length > 0 && !listFiles(adSet, files)) toast(COPY.noMedia)
  }
  return (
    <div
      className={cn(
        'rounded-14 transition-shadow',
        over && 'ring-2 ring-focus ring-offset-4 ring-offset-bg-2',
      )}
      onDragOver={(event) => {
        // Ignores selected text, which can be dragged between the fields.
        if (!event.dataTransfer.types.includes('Files')) return
        event.preventDefault()
        setOver(true)
      }}
      onDragLeave={({ currentTarget, relatedTarget }) => {
        if (!(relatedTarget instanceof Node && currentTarget.contains(relatedTarget)))
          setOver(false)
      }}
      onDrop={drop}
    >
      {children}
    </div>
  )
}
