import type { LibraryItem } from '@plivan/contract/records/library.ts'
import { OutLink } from '../../../kit/buttons/out-link.tsx'
import { SideSection } from '../../../kit/layout/view-frame.tsx'
import { Badge } from '../../../kit/look/badge.tsx'
import { CdnImg } from '../../../kit/media/cdn-img.tsx'
import { useLightbox } from '../../../kit/media/lightbox.ts'
import { MediaLightbox } from '../../../kit/media/media-lightbox.tsx'
import { sanitizeUrl } from '../../../kit/media/sanitize-url.ts'
import { followChangeNote, noteBehind } from '../../model/results/variant-notes.ts'
import { earlierRenders, earlierVersions } from '../../model/results/variant-renders.ts'
import type { PanelCard } from '../panel/panel-model.ts'
import { REVIEW_COPY } from '../review-copy.ts'
import { EarlierStrip } from './earlier-strip.tsx'
import { FollowedSection } from './followed-section.tsx'
import { takeCheckView, takeOf } from './take-check.ts'

const COPY = REVIEW_COPY.full_view

interface VariantDetailsProps {
  card: PanelCard
  /** The file of a result that the Library does not hold. */
  file: Pick<LibraryItem, 'name' | 'url'> | null
}

/** What is known about a result: why it is as it is, what was checked and who is in it. */
export function VariantDetails({ card: { variant, related }, file }: VariantDetailsProps) {
  const { step, version, itemCheck, takeCheck, followed, cast, concept } = variant
  const lightbox = useLightbox()
  const note = noteBehind(variant, step, version)
  const itemNotes = itemCheck?.notes.filter((text) => text.trim()) ?? []
  const check = takeCheckView(takeCheck, followed !== null)
  return (
    <>
      {file && <OwnDownload {...file} />}
      {note && (
        <SideSection title={COPY.asked}>
          <p className="text-13 whitespace-pre-line text-ink-2">{note}</p>
        </SideSection>
      )}
      {itemNotes.length > 0 && (
        <SideSection title={COPY.checked}>
          <Bullets items={itemNotes} />
        </SideSection>
      )}
      {check?.state === 'differences' && (
        <SideSection title={check.heading}>
          <Bullets items={check.items} />
        </SideSection>
      )}
      {check?.state === 'none' && <p className="text-13 text-ink-3">{check.line}</p>}
      <TakeLines take={takeOf(variant)} />
      {cast && (
        <div className="flex min-w-0 items-center gap-2 text-13 text-ink-2">
          {cast.photoUrl && (
            <CdnImg
              src={cast.photoUrl}
              alt=""
              drawn={20}
              className="size-5 rounded-pill object-cover"
            />
          )}
          <span className="truncate">
            {cast.pinned ? COPY.person(cast.name) : COPY.personPicked(cast.name)}
          </span>
        </div>
      )}
      {followed && <FollowedSection ad={followed} change={followChangeNote(concept)} />}
      <EarlierStrip
        label={COPY.versions}
        renders={earlierVersions(variant)}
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

const Bullets = ({ items }: { items: readonly string[] }) => (
  <ul className="list-disc pl-4 text-13 text-ink-2">
    {items.map((text) => (
      <li key={text} className="wrap-anywhere">
        {text}
      </li>
    ))}
  </ul>
)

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
