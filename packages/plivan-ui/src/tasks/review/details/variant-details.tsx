import type { LibraryItem } from '@plivan/contract/records/library.ts'
import type { Variant } from '@plivan/contract/records/variant.ts'
import { OutLink } from '../../../kit/buttons/out-link.tsx'
import { SideSection } from '../../../kit/layout/view-frame.tsx'
import { Badge } from '../../../kit/look/badge.tsx'
import { useLightbox } from '../../../kit/media/lightbox.ts'
import { MediaLightbox } from '../../../kit/media/media-lightbox.tsx'
import { sanitizeUrl } from '../../../kit/media/sanitize-url.ts'
import { followChangeNote, noteBehind } from '../../model/results/variant-notes.ts'
import { earlierRenders, earlierVersions } from '../../model/results/variant-renders.ts'
import type { PanelCard } from '../panel/panel-model.ts'
import { REVIEW_COPY } from '../review-copy.ts'
import { CastLine } from './cast.tsx'
import { VariantItemCheck, VariantTakeCheck } from './check-notes.tsx'
import { EarlierStrip } from './earlier-strip.tsx'
import { FollowedSection } from './followed-section.tsx'
import { takeOf } from './take-check.ts'

const COPY = REVIEW_COPY.full_view

interface VariantDetailsProps {
  card: PanelCard
  /** The result in the version that is currently shown. */
  told: Variant
  /** The version number that the operator sees. */
  shownVersion: number
  /** The file of a result that the Library does not hold. */
  file: Pick<LibraryItem, 'name' | 'url'> | null
}

/** The details of a result, such as the note that led to it, its checks and its cast. */
export function VariantDetails({ card, told, shownVersion, file }: VariantDetailsProps) {
  const { variant, related } = card
  const { version, itemCheck, takeCheck, followed, cast, concept } = variant
  const lightbox = useLightbox()
  const note = noteBehind(told, told.step, told.version)
  return (
    <>
      {file && <OwnDownload {...file} />}
      {note && (
        <SideSection title={COPY.asked}>
          <p className="text-13 whitespace-pre-line text-ink-2">{note}</p>
        </SideSection>
      )}
      <VariantItemCheck check={itemCheck} />
      <VariantTakeCheck check={takeCheck} followsAd={followed !== null} />
      <TakeLines take={takeOf(told)} />
      {cast && <CastLine cast={cast} />}
      {followed && <FollowedSection ad={followed} change={followChangeNote(concept)} />}
      <EarlierStrip
        label={COPY.versions}
        renders={earlierVersions(variant).map((render) => ({
          ...render,
          version: render.version + shownVersion - version,
        }))}
        onOpen={lightbox.open}
      />
      <EarlierStrip
        label={COPY.earlier}
        renders={earlierRenders(variant, related)}
        onOpen={lightbox.open}
      />
      <MediaLightbox media={lightbox.media} onClose={lightbox.close} />
    </>
  )
}

function OwnDownload({ name, url }: Pick<LibraryItem, 'name' | 'url'>) {
  const address = sanitizeUrl(url)
  return (
    address && (
      <OutLink
        href={address}
        icon="download"
        size="sm"
        title={REVIEW_COPY.downloadName(name)}
        className="shrink-0"
      >
        {REVIEW_COPY.download}
      </OutLink>
    )
  )
}

function TakeLines({ take }: { take: ReturnType<typeof takeOf> }) {
  if (!take) return null
  const { says, heard, match, attention } = take
  return (
    <>
      {says && (
        <SideSection title={COPY.says}>
          <p className="text-13 text-ink-2">“{says}”</p>
        </SideSection>
      )}
      {heard !== null && (
        <SideSection title={COPY.heard}>
          <p className="text-13 text-ink-2">
            {heard.trim() ? `“${heard}”` : COPY.heardNothing}{' '}
            {match && <Badge tone={match === 'match' ? 'green' : 'red'}>{COPY.match[match]}</Badge>}
          </p>
        </SideSection>
      )}
      {attention && <p className="text-13 whitespace-pre-line text-amber-text">{attention}</p>}
    </>
  )
}
