import { hasVariantMusicSwitch } from '@plivan/contract/records/variant.ts'
import { useState } from 'react'
import { usePressGuard } from '../../../kit/layers/press-guard.tsx'
import { useLoneLetter } from '../../../kit/watch/lone-letter.ts'
import type { ViewWalk } from '../../../kit/watch/view-keys.ts'
import { LibraryVideoView } from '../../../library/entry/library-video-view.tsx'
import { useLibraryView } from '../../../library/entry/library-view.ts'
import { VariantDetails } from '../details/variant-details.tsx'
import { PinLayer } from '../notes/pin-layer.tsx'
import type { Point } from '../notes/pressed-point.ts'
import type { PanelCard } from '../panel/panel-model.ts'
import { isFinalVideo, kindLine } from '../panel/result-words.ts'
import { REVIEW_COPY } from '../review-copy.ts'
import { askForChange } from '../words/focus-words.ts'
import { useShownItem } from './shown-item.ts'
import { useVerdicts } from './use-verdicts.ts'
import { VariantEditor } from './variant-editor.tsx'
import { VariantMusic } from './variant-music.tsx'
import { VariantYes } from './variant-yes.tsx'

const COPY = REVIEW_COPY.full_view

interface VariantViewProps {
  chatId: string
  card: PanelCard
  isOpen: boolean
  version: number
  disabled: boolean
  walk: ViewWalk | undefined
  onClose: () => void
}

/**
 * A result in the Library's view, with the chat's information about it and the decisions available
 * for it.
 */
export function VariantView(props: VariantViewProps) {
  const { chatId, card, isOpen, version, disabled, walk, onClose } = props
  const { variant, ticket } = card
  const { id, url, status, error, version: made } = variant
  const { item, told, inLibrary, looking, change } = useShownItem(chatId, card, isOpen)
  /** The place of a note whose text is still being typed. */
  const [pin, setPin] = useState<{ id: string; at: Point } | null>(null)
  const verdicts = useVerdicts(chatId, card, disabled, pin !== null)
  const { isPending, isEdited, takesPins, canApprove, canAsk, approve } = verdicts
  if (pin && !(isOpen && takesPins && pin.id === id)) setPin(null)
  // A key that was meant for the previous result or version must not approve this one.
  const { takesPress, region } = usePressGuard(`${id} ${made} ${isEdited}`)
  // The operator may begin to type what should change.
  const pressLone = useLoneLetter()
  // The view determines all other states itself.
  const rejected = status === 'declined' ? 'rejected' : undefined
  const [isAsking, setIsAsking] = useState(false)
  function ask() {
    setIsAsking(true)
    onClose()
  }
  return (
    <LibraryVideoView
      item={isOpen ? item : null}
      stableKey={`chat:${id}`}
      inLibrary={inLibrary}
      items={inLibrary ? [item] : []}
      tag={isPending ? 'review' : inLibrary ? rejected : null}
      sub={kindLine(variant, ticket, version - made + told.version)}
      placeholder={status === 'failed' ? COPY.notMade(error) : COPY.beingMade}
      walk={walk}
      shortcuts={{
        ...(canApprove && { a: () => takesPress() && pressLone(approve) }),
        ...(canAsk && { c: ask }),
      }}
      autoPlay
      marks={
        <PinLayer
          {...{ chatId, card, takesPins }}
          placed={pin?.at ?? null}
          onPlace={(at) => setPin(at && { id, at })}
        />
      }
      editor={
        isFinalVideo(variant) ? (
          <VariantEditor chatId={chatId} card={card} aspect={item.aspect} canApprove={canApprove} />
        ) : undefined
      }
      music={
        // The chat's music switch applies to the newest version, and the Library's to the version
        // in use.
        inLibrary && item.version !== made
          ? undefined
          : url !== null &&
            hasVariantMusicSwitch(variant) && (
              <VariantMusic chatId={chatId} card={card} disabled={disabled} />
            )
      }
      yes={
        <div className="contents" {...region}>
          <VariantYes
            chatId={chatId}
            card={card}
            verdicts={verdicts}
            // The view already shows the state of Library items.
            hasState={!inLibrary && !looking}
            onAsk={ask}
          />
        </div>
      }
      more={
        <VariantDetails
          card={card}
          told={told}
          shownVersion={version}
          file={inLibrary || looking ? null : item}
        />
      }
      onOpen={(other) => {
        onClose()
        useLibraryView.getState().open(other)
      }}
      onChanged={(row) => {
        change(row)
        if (row.version !== item.version) verdicts.keepVersion(row.version)
      }}
      onClose={onClose}
      onClosed={
        isAsking
          ? () => {
              setIsAsking(false)
              askForChange(chatId, variant)
            }
          : undefined
      }
    />
  )
}
