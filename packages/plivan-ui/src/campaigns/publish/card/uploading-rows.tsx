import { FileRow } from '../../../kit/layout/file-row.tsx'
import { campaigns, useCampaigns } from '../../entry/campaigns.ts'
import type { AdSetView } from '../../state/campaigns-data.ts'
import type { UploadRow } from '../list/uploads.ts'
import { PUBLISH_COPY } from '../publish-copy.ts'
import { listFiles } from './files-drop.tsx'

const COPY = PUBLISH_COPY.section

/** The files that are added to an ad set's publish list once they are in the Library. */
export function UploadingRows({ adSet }: { adSet: AdSetView }) {
  const { uploads } = useCampaigns()
  const own = uploads.filter(({ adSetId }) => adSetId === adSet.id)
  return (
    own.length > 0 && (
      <ul className="rounded-14 bg-bg-3 px-4 shadow-card">
        {own.map((upload) => (
          <UploadingRow key={upload.id} adSet={adSet} upload={upload} />
        ))}
      </ul>
    )
  )
}

const UploadingRow = ({ adSet, upload }: { adSet: AdSetView; upload: UploadRow }) => (
  <FileRow
    name={upload.name}
    media={upload.kind}
    picture={upload.picture}
    state={upload.state}
    line={lineOf(upload.state)}
    {...(upload.state.phase === 'failed' && {
      onRetry() {
        campaigns().removeUpload(upload.id)
        listFiles(adSet, [upload.file])
      },
      onRemove: () => campaigns().removeUpload(upload.id),
    })}
  />
)

function lineOf(state: UploadRow['state']) {
  if (state.phase === 'failed') return COPY.uploadFailed(state.reason)
  return state.phase === 'saving' ? COPY.saving : COPY.uploading(Math.round(state.percent))
}
