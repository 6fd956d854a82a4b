import { variantKeyframes } from '@plivan/contract/records/variant.ts'
import { Button } from '../../../kit/buttons/button.tsx'
import { PressGuard } from '../../../kit/layers/press-guard.tsx'
import { Icon } from '../../../kit/look/icon.tsx'
import type { LightboxMedia } from '../../../kit/media/lightbox.ts'
import { Spinner } from '../../../kit/progress/spinner.tsx'
import { cn } from '../../../lib/cn.ts'
import { APPROVED } from '../../../work/constants.ts'
import { KeyframeGrid } from '../../../work/results/keyframe-grid.tsx'
import { videoRatio } from '../../../work/results/ticket-media.ts'
import { PinPicture } from '../notes/pin-picture.tsx'
import { REVIEW_COPY as COPY } from '../review-copy.ts'
import { versionVariant } from '../versions/version-ticket.ts'
import { askForNewVersion } from '../words/focus-words.ts'
import type { PanelCard } from './panel-model.ts'
import { mediaOf } from './result-media.ts'
import { earlierInUse, isFinalVideo, kindLine, resultName } from './result-words.ts'
import { useResultFile } from './use-result-file.ts'

interface ReadyCardProps {
  chatId: string
  card: PanelCard
  /** The position of the card in its panel. When it changes, presses are ignored for a moment. */
  place: string
  version: number
  /** Whether the chat accepts changes to finished results. */
  canChange: boolean
  onFull: (variantId: string) => void
  onOpen: (media: LightboxMedia) => void
  /** Scrolls to the version that replaced this one. */
  onBelow: (from: Element) => void
}

/** A result that needs no more decisions. */
export function ReadyCard(props: ReadyCardProps) {
  const { chatId, place, canChange, onFull, onOpen, onBelow } = props
  const card = withVersionInUse(props.card)
  const { variant, ticket, replacedBy } = card
  const version = props.version - props.card.variant.version + variant.version
  const name = resultName(variant)
  const { saved } = variant
  const isUsed = isInLibrary(card)
  const media = mediaOf(variant)
  const file = useResultFile(card)
  const ratio = variant.media === 'video' && media.url ? videoRatio(ticket.params) : 1
  const frames = isFinalVideo(variant) ? [] : variantKeyframes(variant)
  const newest = ticket.variants.find(({ id }) => id === variant.id)
  // If an earlier version is in use, the card of the newest one shows that version, so there is
  // nothing newer to jump to.
  const isElsewhere = newest?.version === replacedBy && earlierInUse(ticket, variant) !== null
  const hasBoard = frames.length > 1
  const state =
    replacedBy === null ? kindLine(variant, ticket, version) : replacedLine(card, version)
  return (
    <li
      data-result={variant.id}
      data-version={variant.version}
      className="flex min-w-0 gap-3 rounded-14 bg-bg-3 p-2 shadow-card"
    >
      <PressGuard meaning={place}>
        <div
          className={cn(
            'relative shrink-0 self-start overflow-hidden rounded-7 bg-glass-2 text-white',
            hasBoard ? 'w-40' : ratio > 1 ? 'w-32' : 'w-18',
          )}
          style={{ aspectRatio: hasBoard ? ratio * frames.length : ratio }}
        >
          {hasBoard ? (
            <KeyframeGrid inRow frames={frames} name={name} tags="none" onOpen={onOpen} />
          ) : media.url ? (
            <PinPicture
              media={media}
              onOpen={() => (replacedBy === null ? onFull(variant.id) : onOpen(media))}
              openLabel={COPY.full(name)}
              // The aspect ratio of a changed video may differ from the one that was ordered.
              whole={variant.media === 'video'}
            />
          ) : (
            <Icon name={variant.media} className="absolute inset-0 m-auto text-ink-4" />
          )}
        </div>
        <div className="flex min-w-0 flex-1 flex-col py-1 pr-1">
          <span className="truncate text-13 font-medium text-ink-1" title={name}>
            {name}
          </span>
          <span className="text-12 text-ink-3">{state}</span>
          <div className="mt-auto flex flex-wrap gap-1.5 pt-2">
            {replacedBy !== null && !isElsewhere && (
              <Button size="sm" onClick={({ currentTarget }) => onBelow(currentTarget)}>
                <Icon name="arrow-down" />
                {COPY.below(replacedBy + version - variant.version)}
              </Button>
            )}
            {(replacedBy === null || isUsed) && file && (
              <FileButtons name={name} file={file} canUpload={isUsed} />
            )}
            {replacedBy === null && isUsed && canChange && saved && (
              <Button
                size="icon-sm"
                aria-label={COPY.changeName(name)}
                title={COPY.change}
                onClick={() =>
                  askForNewVersion(chatId, {
                    ticketId: variant.ticketId,
                    variantId: variant.id,
                    round: null,
                    assetId: saved.assetId,
                    version: saved.version,
                  })
                }
              >
                <Icon name="edit" />
              </Button>
            )}
          </div>
        </div>
      </PressGuard>
    </li>
  )
}

/** Replaces the newest version on a card with the version in use, which may be an earlier one. */
function withVersionInUse(card: PanelCard): PanelCard {
  const { variant, ticket, replacedBy } = card
  const earlier = replacedBy === null ? earlierInUse(ticket, variant) : null
  if (!earlier) return card
  return { ...card, variant: { ...versionVariant(variant, earlier), status: variant.status } }
}

/**
 * Whether the Library uses this version, and no newer one waits for a verdict. An approved version
 * stays in use when a newer one is skipped.
 */
function isInLibrary({ variant, ticket }: PanelCard) {
  const { id, saved, version, status } = variant
  if (!saved?.version) return saved != null && APPROVED.includes(status)
  const now = ticket.variants.find((held) => held.id === id)
  return saved.version === version && now?.status !== 'pending'
}

interface FileButtonsProps {
  name: string
  file: NonNullable<ReturnType<typeof useResultFile>>
  canUpload: boolean
}

/** The buttons for the file of a result. Only a result in the Library can be uploaded as an ad. */
function FileButtons({ name, file, canUpload }: FileButtonsProps) {
  const { isSaving, save, isUploading, upload } = file
  return (
    <>
      {canUpload && (
        <Button
          size="sm"
          aria-label={COPY.upload.name(name)}
          title={COPY.upload.title}
          aria-disabled={isUploading}
          onClick={upload}
          className="flex-1"
        >
          {isUploading ? <Spinner size="sm" tone="current" /> : <Icon name="megaphone" />}
          {COPY.upload.button}
        </Button>
      )}
      <Button
        size={canUpload ? 'icon-sm' : 'sm'}
        aria-label={COPY.downloadName(name)}
        title={COPY.download}
        aria-disabled={isSaving}
        onClick={save}
        className={cn(!canUpload && 'flex-1')}
      >
        {isSaving ? <Spinner size="sm" tone="current" /> : <Icon name="download" />}
        {!canUpload && COPY.download}
      </Button>
    </>
  )
}

const replacedLine = ({ variant, ticket }: PanelCard, version: number) =>
  kindLine({ ...variant, status: 'pending' }, ticket, version).concat(` · ${COPY.status.replaced}`)
