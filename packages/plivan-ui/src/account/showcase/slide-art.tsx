import type { ComponentType } from 'react'
import { Icon } from '../../kit/look/icon.tsx'
import { SocialMark } from '../../kit/look/marks.tsx'
import { cn } from '../../lib/cn.ts'
import { AUTH_COPY } from '../auth-copy.ts'
import {
  PHOTO_PLACE,
  SIGNUP_RUNS_NETWORKS,
  SIGNUP_SOLD_PLACES,
  SIGNUP_WALL_COLUMNS,
  signupRunsPlace,
  VIDEO_PLACE,
} from '../media/places.ts'
import { PlaceTile } from './place-tile.tsx'

interface ArtProps {
  playing: boolean
}

const PhotoArt = ({ playing }: ArtProps) => (
  <div className="flex items-center gap-5">
    <PlaceTile
      place={PHOTO_PLACE}
      playing={false}
      caption={AUTH_COPY.art.yourPhoto}
      className="aspect-square w-33"
    />
    <Icon name="arrow-right" size={22} className="text-ink-2" />
    <PlaceTile
      place={VIDEO_PLACE}
      playing={playing}
      caption={AUTH_COPY.art.yourVideo}
      className="w-[178px]"
    />
  </div>
)

const SoldArt = ({ playing }: ArtProps) => (
  <div className="flex items-center gap-4">
    {SIGNUP_SOLD_PLACES.map((place, at) => (
      <PlaceTile
        key={place}
        place={place}
        playing={playing}
        labelled
        className={at === 1 ? 'w-40' : 'w-26'}
      />
    ))}
  </div>
)

const WALL_RISES = ['-mt-16', 'mt-4', '-mt-9']

const WallArt = ({ playing }: ArtProps) => (
  // The padding leaves room for the shadows of the outer columns.
  <div className="flex h-full items-start gap-3.5 overflow-hidden [mask-image:linear-gradient(#000_70%,transparent)] px-9">
    {SIGNUP_WALL_COLUMNS.map((places, at) => (
      <div key={at} className={cn('flex flex-col gap-3.5 p-1', WALL_RISES[at])}>
        {places.map((place) => (
          <PlaceTile key={place} place={place} playing={playing} className="w-28" />
        ))}
      </div>
    ))}
  </div>
)

const PlacesArt = ({ playing }: ArtProps) => (
  <div className="flex items-center gap-4">
    {SIGNUP_RUNS_NETWORKS.map((network) => (
      <div key={network} className="flex flex-col items-center gap-3">
        <PlaceTile place={signupRunsPlace(network)} playing={playing} className="w-30" />
        <span className="flex flex-col items-center gap-1.5 text-12 text-ink-2">
          <SocialMark name={network} size={30} />
          {AUTH_COPY.art[network]}
        </span>
      </div>
    ))}
  </div>
)

/** In the order of the slides' texts. */
export const SLIDE_ART: readonly ComponentType<ArtProps>[] = [PhotoArt, SoldArt, WallArt, PlacesArt]
