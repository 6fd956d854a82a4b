import {
  hasVariantMusicSwitch,
  type Variant,
  variantMusicOf,
} from '@plivan/contract/records/variant.ts'
import { Button } from '../../../kit/buttons/button.tsx'
import { Icon } from '../../../kit/look/icon.tsx'
import { Spinner } from '../../../kit/progress/spinner.tsx'
import { REVIEW_COPY } from '../review-copy.ts'
import { switchMusic } from '../verdicts/change-result.ts'
import { reviewDesk, useReview } from '../verdicts/review-desk.ts'

const COPY = REVIEW_COPY.music

/** Takes the music off a finished video, or puts it back. */
export function MusicSwitch({ chatId, variant }: { chatId: string; variant: Variant }) {
  const switching = useReview(chatId, (state) => state.switching)
  if (!hasVariantMusicSwitch(variant) || !variant.url) return null
  const isRemoved = variantMusicOf(variant) === 'removed'
  const isBusy = switching === variant.id
  return (
    <Button
      size="sm"
      disabled={switching !== null}
      aria-busy={isBusy}
      onClick={() => void switchMusic(reviewDesk(chatId), variant, isRemoved)}
      className="self-start"
    >
      {isBusy ? <Spinner size="sm" /> : <Icon name={isRemoved ? 'volume' : 'volume-off'} />}
      {isBusy ? COPY.busy : isRemoved ? COPY.on : COPY.off}
    </Button>
  )
}
