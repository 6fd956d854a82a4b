import type { LibraryItem } from '@plivan/contract/records/library.ts'
import { useEffect, useState } from 'react'
import { forgetTrees } from '../../campaigns/entry/meta-tree.ts'
import { track } from '../../core/analytics/track.ts'
import { toast } from '../../kit/layers/toast.tsx'
import { ConnectMeta } from '../../settings/entry/connect-meta.ts'
import { reloadConnections, useConnectionsRead } from '../../settings/entry/connections.ts'
import { openEditorOn } from '../editing/open-editor-on.ts'
import { type UploadRequest, useCampaignUpload } from '../entry/campaign-upload.ts'
import { useLibraryView } from '../entry/library-view.ts'
import { useOpenTextEditor } from '../entry/open-text-editor.ts'
import { stopAskingForText, useAsksForText } from './ask-text.ts'
import { PickAdSet } from './pick-ad-set.tsx'
import { UPLOAD_COPY as COPY } from './upload-copy.ts'
import { UploadQuestion } from './upload-question.tsx'

/** The way from the Library to an ad set, over whatever page it was begun on. */
export function CampaignUploadHost() {
  const { request } = useCampaignUpload()
  return request && <Upload key={request.items.map(({ id }) => id).join('|')} request={request} />
}

/** What comes before the choice: text for a video, and the connection with Meta. */
function Upload({ request }: { request: UploadRequest }) {
  const { versions = [], onAdded } = request
  const { close } = useCampaignUpload()
  const openEditor = useOpenTextEditor()
  const [items, setItems] = useState(request.items)
  const [isAnswered, setAnswered] = useState(false)
  const asks = useAsksForText(items, versions)
  const { connections } = useConnectionsRead()
  const isMissing = connections !== null && connections.meta.status !== 'connected'
  useOpenedReport(request, isMissing)

  const [first] = items
  if (!isAnswered && asks !== false) {
    return (
      asks &&
      first && (
        <UploadQuestion
          item={first}
          versions={versions}
          onClose={close}
          onAnswer={(choice, target, dontAsk) => {
            if (dontAsk) void stopAskingForText()
            setAnswered(true)
            if (choice !== 'add_text') return setItems([target])
            close()
            // It may lie over the page that opens now.
            useLibraryView.getState().close()
            return openEditorOn(openEditor, target, 'upload')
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
        onConnected={({ adAccountName }) => {
          toast.success(COPY.connected(adAccountName || 'Meta'))
          void forgetTrees()
          void reloadConnections()
        }}
      />
    )
  }
  return (
    <PickAdSet
      items={items}
      onClose={close}
      onAdded={() => {
        // It may lie over the page that opens now.
        useLibraryView.getState().close()
        onAdded?.()
      }}
    />
  )
}

/** Once for the same items, whatever comes next. */
function useOpenedReport({ items, surface }: UploadRequest, isMissing: boolean) {
  useEffect(() => {
    track('library_campaign_upload_opened', {
      surface,
      count: items.length,
      step: isMissing ? 'connect' : 'pick',
      media_mix: mediaMix(items),
    })
    // oxlint-disable-next-line react/exhaustive-deps
  }, [])
}

function mediaMix(items: readonly LibraryItem[]) {
  const [kind, ...others] = new Set(items.map(({ media }) => media))
  return others.length > 0 ? 'mixed' : kind
}
