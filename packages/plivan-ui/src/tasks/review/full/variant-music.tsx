import { variantMusicOf } from '@plivan/contract/records/variant.ts'
import { Button } from '../../../kit/buttons/button.tsx'
import { Icon } from '../../../kit/look/icon.tsx'
import { Spinner } from '../../../kit/progress/spinner.tsx'
import type { PanelCard } from '../panel/panel-model.ts'
import { REVIEW_COPY } from '../review-copy.ts'
import { switchMusic } from '../verdicts/change-result.ts'
import { reviewDesk, useReview } from '../verdicts/review-desk.ts'

const COPY = REVIEW_COPY.music

interface VariantMusicProps {
  chatId: string
  card: PanelCard
  /** Whether the chat is archived or has moved on to another round. */
  disabled: boolean
}

/** Removes the music from a finished video, or restores it. */
export function VariantMusic({ chatId, card: { variant }, disabled }: VariantMusicProps) {
  const switching = useReview(chatId, (state) => state.switching)
  const isJudging = useReview(chatId, ({ judging }) => judging.length > 0)
  const isRemoved = variantMusicOf(variant) === 'removed'
  const isBusy = switching === variant.id
  return (
    <Button
      size="sm"
      disabled={disabled || isJudging || switching !== null}
      aria-busy={isBusy}
      onClick={() => void switchMusic(reviewDesk(chatId), variant, isRemoved)}
    >
      {isBusy ? <Spinner size="sm" /> : <Icon name={isRemoved ? 'volume' : 'volume-off'} />}
      <span className="truncate">{isBusy ? COPY.busy : isRemoved ? COPY.on : COPY.off}</span>
    </Button>
  )
}
