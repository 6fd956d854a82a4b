import type { LibraryItem } from '@plivan/contract/records/library.ts'
import { useEffect, useRef, useState } from 'react'
import { track } from '../../core/analytics/track.ts'
import { useShownPath } from '../../frame/shown-path.ts'
import { toast } from '../../kit/layers/toast.tsx'
import { ConnectMeta } from '../../settings/entry/connect-meta.ts'
import { useConnectionsRead } from '../../settings/entry/connections.ts'
import { openEditorOn } from '../editing/open-editor-on.ts'
import { setAskTextBeforeUpload } from '../entry/ask-text-before-upload.ts'
import { type UploadRequest, useCampaignUpload } from '../entry/campaign-upload.ts'
import { useLibraryView } from '../entry/library-view.ts'
import { useOpenTextEditor } from '../entry/open-text-editor.ts'
import { isDownloadable } from '../grid/use-selection.ts'
import { libraryTextVersionsOf } from '../items/text-version.ts'
import { useAsksForText } from './ask-text.ts'
import { LibraryUploadQuestion } from './library-upload-question.tsx'
import { PickAdSet } from './pick-ad-set.tsx'
import { UPLOAD_COPY as COPY } from './upload-copy.ts'

/** Uploads Library items to an ad set, on top of the page where the upload was started. */
export function LibraryUploadDialog() {
  const { request } = useCampaignUpload()
  const shown = useShownPath()
  const key = request?.items.map(({ id }) => id).join('|')
  return request && <Upload key={key} request={request} shown={shown} />
}

interface UploadProps {
  request: UploadRequest
  /** A ref to the current path, which stays up to date after the dialog has closed. */
  shown: ReturnType<typeof useShownPath>
}

/**
 * Before the operator chooses an ad set, offers to add text to a video and asks for the connection
 * with Meta.
 */
function Upload({ request, shown }: UploadProps) {
  const { listed = [], onAdded } = request
  const { close } = useCampaignUpload()
  const openEditor = useOpenTextEditor()
  const [items, setItems] = useState(request.items)
  const versions = items
    .flatMap(({ id, version }) =>
      // Leaves out text versions of an earlier version of the video, which may show an old price.
      libraryTextVersionsOf(listed, id).filter(
        ({ textVersion }) => (textVersion?.fromVersion ?? version) === version,
      ),
    )
    .filter(isDownloadable)
  const [isAnswered, setAnswered] = useState(false)
  const asks = useAsksForText(items, versions)
  const { connections } = useConnectionsRead()
  const isMissing = connections !== null && connections.meta.status !== 'connected'
  const isAsking = !isAnswered && asks !== false
  useOpenedReport(request, isAsking ? null : connections && (isMissing ? 'connect' : 'pick'))

  const [first] = items
  if (isAsking) {
    return (
      asks &&
      first && (
        <LibraryUploadQuestion
          item={first}
          versions={versions}
          onClose={close}
          onAnswer={(choice, target, dontAsk) => {
            // If saving fails, the question simply appears again next time.
            if (dontAsk) void setAskTextBeforeUpload(false).catch(() => {})
            setAnswered(true)
            if (choice !== 'add_text') return setItems([target])
            close()
            // The item view may still be open and would cover the next page.
            useLibraryView.getState().close()
            const from = shown.current
            const isWanted = {
              get current() {
                return shown.current === from
              },
            }
            return void openEditorOn(openEditor, target, 'upload', isWanted)
          }}
        />
      )
    )
  }
  if (isMissing) {
    return (
      <ConnectMeta
        open
        onClose={close}
        onConnected={({ adAccountName }) => toast.success(COPY.connected(adAccountName || 'Meta'))}
      />
    )
  }
  return (
    <PickAdSet
      items={items}
      onClose={close}
      onAdded={() => {
        // The item view may still be open and would cover the next page.
        useLibraryView.getState().close()
        onAdded?.()
      }}
    />
  )
}

/** Reports each upload once, with its first step. `step` is null until the first step is known. */
function useOpenedReport({ items, surface }: UploadRequest, step: string | null) {
  const isReported = useRef(false)
  useEffect(() => {
    if (step === null || isReported.current) return
    isReported.current = true
    const media_mix = libraryMediaMix(items)
    track('library_campaign_upload_opened', { surface, count: items.length, step, media_mix })
  }, [items, surface, step])
}

function libraryMediaMix(items: readonly LibraryItem[]) {
  const [kind, ...others] = new Set(items.map(({ media }) => media))
  return others.length > 0 ? 'mixed' : kind
}
