import { useEffect, useEffectEvent, useState } from 'react'
import { Button } from '../../../kit/buttons/button.tsx'
import { LoadingButton } from '../../../kit/buttons/loading-button.tsx'
import { UploadZone } from '../../../kit/fields/upload-zone.tsx'
import { usePressGuard } from '../../../kit/layers/press-guard.tsx'
import { Icon } from '../../../kit/look/icon.tsx'
import { useLightbox } from '../../../kit/media/lightbox.ts'
import { MediaLightbox } from '../../../kit/media/media-lightbox.tsx'
import { useCampaigns } from '../../entry/campaigns.ts'
import { bestLiveAd, isUnwritten, publishHint } from '../../rows/publish-words.ts'
import type { AdSetView, CampaignsData, GroupView } from '../../state/campaigns-data.ts'
import { useProductsShown } from '../list/creative-products.ts'
import { PUBLISH_COPY } from '../publish-copy.ts'
import { useIsPublishing } from '../sending/publish-rows.ts'
import { askWords } from '../words/ad-words.ts'
import { AddCreatives, AddCreativesButton } from './add-creatives.tsx'
import { FilesDrop, listFiles } from './files-drop.tsx'
import { LinksConfirmDialog } from './links-confirm.tsx'
import { PendingRow } from './pending-row.tsx'
import {
  PublishOutcomeNotice,
  ReadOnlyNotice,
  UnsavedNotice,
  useIsReadOnly,
} from './publish-notices.tsx'
import { rowChecks } from './row-checks.ts'
import { SectionTop } from './section-top.tsx'
import { UploadingRows } from './uploading-rows.tsx'
import { usePublish } from './use-publish.ts'
import { useRowContext } from './use-row-context.ts'
import { useRowsSentElsewhere } from './use-rows-sent-elsewhere.ts'

const COPY = PUBLISH_COPY.section

interface PublishCardProps {
  data: CampaignsData
  group: GroupView
  adSet: AdSetView
}

/** The publish list of an ad set, with the button that publishes it. */
export function PublishCard({ data, group, adSet }: PublishCardProps) {
  const { pending, creatives, writesWords, words, newRows, publishing } = useCampaigns()
  const rows = pending.filter(({ adsetId }) => adsetId === adSet.id)
  const here = rows.filter(({ id }) => publishing.includes(id))
  const elsewhere = useRowsSentElsewhere()
  const shown = useProductsShown(rows.map(({ creativeId }) => creativeId))
  const context = useRowContext(data, group, adSet)
  const lightbox = useLightbox()
  const [picking, setPicking] = useState(false)
  const isReadOnly = useIsReadOnly()
  const cards = rows.map((row) => {
    const writing = words.get(row.id)
    const product = writing?.answer?.product ?? shown.get(row.creativeId)
    return { row, writing, checks: rowChecks(row, product, context) }
  })
  const publish = usePublish(adSet, cards)
  const isPublishing = useIsPublishing(adSet.id)
  const live = bestLiveAd(data, adSet)
  const isEmpty = rows.length === 0
  // Ad copy is missing if the window that requested it was closed before it arrived.
  const askMissingWords = useEffectEvent(() => {
    const titles = new Map(creatives.map(({ id, title }) => [id, title]))
    // New copy would hold back the ads that are waiting to be published.
    const without = rows.filter(
      (row) => !here.includes(row) && isUnwritten(row, data, titles.get(row.creativeId)),
    )
    if (writesWords) askWords(without.filter(({ id }) => !words.has(id)))
  })
  useEffect(() => askMissingWords(), [])

  return (
    <section aria-label={COPY.title}>
      {!isEmpty && (
        <SectionTop
          title={COPY.title}
          count={rows.length}
          line={publishHint(
            data,
            adSet,
            rows.map(({ link }) => link),
            writesWords,
          )}
          actions={
            <>
              <span className="mr-1 text-13 whitespace-nowrap text-ink-3">{COPY.paused}</span>
              <AddCreativesButton onPress={() => setPicking(true)} />
              <Button
                variant="primary"
                disabled={isPublishing || isReadOnly}
                aria-busy={isPublishing}
                onClick={() => void publish.press()}
              >
                <LoadingButton
                  isLoading={here.length > 0}
                  loadingText={COPY.publishing(here.length)}
                >
                  <Icon name="upload" />
                  {COPY.publish}
                </LoadingButton>
              </Button>
            </>
          }
        />
      )}
      <div className="@container flex flex-col gap-3">
        {isReadOnly && !isEmpty && <ReadOnlyNotice />}
        <UnsavedNotice />
        <PublishOutcomeNotice adSet={adSet} />
        <UploadingRows adSet={adSet} />
        {!isEmpty && (
          <FilesDrop adSet={adSet}>
            <ul className="grid items-start gap-3 @min-[1100px]:grid-cols-2">
              {cards.map(({ row, writing, checks }) => (
                <PendingRow
                  key={row.id}
                  row={row}
                  creative={creatives.find(({ id }) => id === row.creativeId)}
                  hasIdeas={writesWords}
                  writing={writing}
                  isNew={newRows.has(row.id)}
                  live={live}
                  context={context}
                  checks={checks}
                  sending={here.includes(row)}
                  sendingUntil={elsewhere.get(row.id)}
                  onOpen={lightbox.open}
                />
              ))}
            </ul>
          </FilesDrop>
        )}
        <FilesStrip adSet={adSet} isEmpty={isEmpty} onPick={() => setPicking(true)} />
      </div>
      <AddCreatives data={data} adSet={adSet} open={picking} onClose={() => setPicking(false)} />
      <LinksConfirmDialog
        asking={publish.asking}
        onCancel={publish.cancel}
        onConfirm={() => void publish.confirm()}
      />
      <MediaLightbox media={lightbox.media} onClose={lightbox.close} />
    </section>
  )
}

interface FilesStripProps {
  adSet: AdSetView
  isEmpty: boolean
  onPick: () => void
}

/** Accepts files. Stays mounted when the list fills or empties, because a file dialog may be open. */
function FilesStrip({ adSet, isEmpty, onPick }: FilesStripProps) {
  const [refused, setRefused] = useState(false)
  // When the list becomes empty, the button that opens the Library takes the place of "Publish
  // all". The guard keeps a double click from pressing it.
  const { region } = usePressGuard(String(isEmpty))
  return (
    <div className="flex items-center gap-3" {...region}>
      <UploadZone
        multiple
        accept="image/*,video/*"
        title={COPY.drop}
        hint={COPY.dropHint}
        refusal={refused && COPY.noMedia}
        onFiles={(files) => setRefused(!listFiles(adSet, files))}
        className="flex-1"
      />
      {isEmpty && <AddCreativesButton onPress={onPick} />}
    </div>
  )
}
