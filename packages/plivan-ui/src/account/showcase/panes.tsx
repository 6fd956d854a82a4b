import type { Brand } from '@plivan/contract/records/brand.ts'
import { brandHost, brandInitial } from '../../brands/entry/brand-link.ts'
import { Icon } from '../../kit/look/icon.tsx'
import { AUTH_COPY } from '../auth-copy.ts'
import { useOnboardingMedia } from '../media/onboarding-media.ts'
import { ONBOARDING_PANEL_SLOTS, whatPanelPlace } from '../media/places.ts'
import type { AdSubject } from '../start/ad-subjects.ts'
import { Pane } from './pane.tsx'
import { PlaceTile } from './place-tile.tsx'

interface SubjectProps {
  what: AdSubject | null
  playing: boolean
}

function SubjectClips({ what, playing }: SubjectProps) {
  const { settled, of } = useOnboardingMedia()
  const places = ONBOARDING_PANEL_SLOTS.map((slot) => whatPanelPlace(what ?? 'none', slot))
  return (
    <div className="flex items-center gap-5">
      {places
        .filter((place) => !settled || of(place))
        .map((place) => (
          <PlaceTile key={place} place={place} playing={playing} labelled className="w-40" />
        ))}
    </div>
  )
}

export function SellPane({ what, playing }: SubjectProps) {
  const { paneTitle, paneBody, paneBodyNone, subjectWords } = AUTH_COPY.what
  return (
    <Pane title={paneTitle} body={what ? paneBody(subjectWords[what]) : paneBodyNone}>
      <SubjectClips what={what} playing={playing} />
    </Pane>
  )
}

interface BrandPaneProps extends SubjectProps {
  website: string
  /** The name as the operator typed it. */
  brandName: string
  brand: Brand | null
  reading: boolean
}

export function BrandPane({ website, brandName, brand, reading, ...subject }: BrandPaneProps) {
  const { paneTitle, paneBody, readyTitle, readyBody } = AUTH_COPY.link
  const name = brandName.trim() || brand?.name || ''
  if (brand?.analysisStatus === 'ready') {
    return (
      <Pane title={readyTitle(name)} body={readyBody}>
        <BrandReadCard brand={brand} name={name} />
      </Pane>
    )
  }
  return (
    <Pane title={paneTitle} body={paneBody}>
      {reading ? <BrowserMock domain={website} /> : <SubjectClips {...subject} />}
    </Pane>
  )
}

/** White in both appearances, since it represents a web page. */
const PAGE = 'w-80 overflow-hidden rounded-14 bg-white text-[#15161b] shadow-modal'

const BrowserMock = ({ domain }: { domain: string }) => (
  <div className={PAGE}>
    <div className="flex items-center gap-1.5 border-b border-black/8 bg-[#f4f5f7] px-3 py-2.5">
      {['bg-[#f0625d]', 'bg-[#f2a93b]', 'bg-[#35b877]'].map((colour) => (
        <span key={colour} className={`size-2 rounded-pill ${colour}`} />
      ))}
      <span className="ml-2 flex min-w-0 grow items-center gap-1.5 rounded-sm bg-white px-2 py-0.5 text-11 text-[#5b5e69]">
        <Icon name="lock" size={10} />
        <span className="truncate">{domain || AUTH_COPY.brand.mockUrl}</span>
      </span>
    </div>
    <div className="relative h-48 overflow-hidden p-4">
      {['w-1/2', 'w-4/5', 'w-3/5'].map((width) => (
        <div key={width} className={`mb-2.5 h-2.5 rounded-pill bg-black/8 ${width}`} />
      ))}
      <div className="mt-5 grid grid-cols-3 gap-2.5">
        {[1, 2, 3].map((tile) => (
          <div key={tile} className="aspect-square rounded-sm bg-black/6" />
        ))}
      </div>
      <div className="absolute inset-x-0 top-0 h-10 bg-linear-to-b from-transparent via-[#2f6bea]/25 to-transparent motion-safe:animate-[page-scan_1.2s_ease-in-out_infinite]" />
    </div>
  </div>
)

function BrandReadCard({ brand, name }: { brand: Brand; name: string }) {
  const picture = brand.shotUrl ?? brand.heroUrl
  return (
    <div className={PAGE}>
      <div className="grid h-44 place-items-center bg-[#f4f5f7] text-[#5b5e69]">
        {picture ? (
          <img src={picture} alt="" className="size-full object-cover object-top" />
        ) : (
          <Icon name="globe" size={28} />
        )}
      </div>
      <div className="flex items-center gap-3 p-3.5">
        <span className="grid size-10 shrink-0 place-items-center overflow-hidden rounded-10 bg-white font-semibold ring ring-black/10">
          {brand.logoUrl ? (
            <img
              src={brand.logoUrl}
              alt={AUTH_COPY.brand.logoAlt(name)}
              className="size-full object-contain p-1"
            />
          ) : (
            brandInitial(name)
          )}
        </span>
        <div className="min-w-0">
          <div className="truncate font-semibold">{name}</div>
          <div className="truncate text-12 text-[#5b5e69]">{brandHost(brand.link)}</div>
        </div>
      </div>
    </div>
  )
}
