import { useState } from 'react'
import { Dialog } from '../../../kit/layers/dialog.tsx'
import { ViewBody, ViewFrame, ViewHead } from '../../../kit/layout/view-frame.tsx'
import { useViewKeys, type ViewWalk } from '../../../kit/watch/view-keys.ts'
import { setPinDraft } from '../../../work/record/task-mock-store.ts'
import type { PanelCard } from '../panel/panel-model.ts'
import { kindLine, resultName } from '../panel/result-words.ts'
import { followShown, type Shown } from './follow-shown.ts'
import { FullSide } from './full-side.tsx'
import { FullStage } from './full-stage.tsx'
import { useVerdicts } from './use-verdicts.ts'

interface VariantFullScreenProps {
  chatId: string
  cards: readonly PanelCard[]
  openedId: string | null
  versionOf: (card: PanelCard) => number
  disabled: boolean
  onOpenedChange: (id: string | null) => void
}

/** One result of a panel in full, with what can be decided on it. */
export function VariantFullScreen(props: VariantFullScreenProps) {
  const { chatId, cards, openedId, versionOf, disabled, onOpenedChange } = props
  const [shown, setShown] = useState<Shown | null>(null)
  const next = followShown(cards, openedId, shown)
  if (next?.card !== shown?.card || next?.place !== shown?.place) setShown(next)

  // A new version may have taken the place of the result that was opened.
  const show = (place: number) => cards[place] && onOpenedChange(cards[place].variant.id)
  const close = () => {
    setPinDraft(null)
    onOpenedChange(null)
  }
  return (
    <Dialog open={next !== null} onOpenChange={(open) => !open && close()}>
      {next && (
        <ViewFrame>
          <FullResult
            key={next.card.variant.id}
            chatId={chatId}
            card={next.card}
            version={versionOf(next.card)}
            disabled={disabled}
            walk={
              cards.length > 1
                ? {
                    index: next.place + 1,
                    total: cards.length,
                    ...(next.place > 0 && { onPrev: () => show(next.place - 1) }),
                    ...(next.place < cards.length - 1 && { onNext: () => show(next.place + 1) }),
                  }
                : undefined
            }
            onClose={close}
          />
        </ViewFrame>
      )}
    </Dialog>
  )
}

interface FullResultProps {
  chatId: string
  card: PanelCard
  version: number
  disabled: boolean
  walk: ViewWalk | undefined
  onClose: () => void
}

function FullResult({ chatId, card, version, disabled, walk, onClose }: FullResultProps) {
  const verdicts = useVerdicts(chatId, card, disabled, onClose)
  const { canApprove, canAsk, approve, ask } = verdicts
  useViewKeys({
    ...(walk && { walk }),
    shortcuts: { ...(canApprove && { a: approve }), ...(canAsk && { c: ask }) },
  })
  return (
    <>
      <ViewHead
        title={resultName(card.variant)}
        sub={kindLine(card.variant, card.ticket, version)}
        {...(walk && { walk })}
      />
      <ViewBody>
        <FullStage card={card} takesPins={canAsk} />
        <FullSide chatId={chatId} card={card} verdicts={verdicts} onLeave={onClose} />
      </ViewBody>
    </>
  )
}
