import { useProducts } from '../../brands/entry/use-products.ts'
import { Icon } from '../../kit/look/icon.tsx'
import { CdnImg } from '../../kit/media/cdn-img.tsx'
import { cn } from '../../lib/cn.ts'
import { type ArtName, artPlace } from '../records/art-names.ts'

const SIZES = {
  thumb: 'size-11 rounded-sm',
  tile: 'size-9 rounded-10',
  wide: 'aspect-video w-full',
}

/** Backgrounds for a shop without pictures. */
const GROUNDS: Record<ArtName, string> = {
  sunset: 'from-[#f6c79c] to-[#c96f5c]',
  coaster: 'from-[#d9d3c5] to-[#9db3a8]',
  pet: 'from-[#cfd8ea] to-[#8f98c4]',
}

interface FlowArtProps {
  art: ArtName
  size?: keyof typeof SIZES
  /** Adds a play icon to a picture that represents a video. */
  play?: boolean
  className?: string
}

/** A picture for a flow: one of the shop's products, or a plain background if there are none. */
export function FlowArt({ art, size = 'thumb', play = false, className }: FlowArtProps) {
  const { products } = useProducts()
  const pictures = products.flatMap(({ imageUrl }) => imageUrl ?? [])
  const picture = pictures[artPlace(art) % Math.max(pictures.length, 1)]
  return (
    <span
      aria-hidden
      className={cn(
        'relative block shrink-0 overflow-hidden bg-linear-to-br',
        GROUNDS[art],
        SIZES[size],
        className,
      )}
    >
      {picture && (
        <CdnImg
          src={picture}
          alt=""
          drawn="fluid"
          className="size-full bg-[#e9e5de] object-cover"
        />
      )}
      {play && <PlayMark />}
    </span>
  )
}

export const PlayMark = () => (
  <span className="absolute inset-0 m-auto grid size-6 place-items-center rounded-pill bg-black/50 text-white">
    <Icon name="play" size={11} filled />
  </span>
)
