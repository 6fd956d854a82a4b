import { useRef, useState } from 'react'
import type { DesignWordKey, DesignWords, OverlayLayer } from '../../overlays/entry/layer.ts'
import { WORDS_ATTRIBUTE } from '../edit-words.ts'
import { TEXT_EDITOR_COPY } from '../editor-copy.ts'
import { drawnWordSlots, WORD_SLOT_ORDER } from '../layers/drawn-words.ts'
import { SMALLEST_ON_VIDEO, wordsTooLong } from '../layers/size-layer.ts'
import { rememberTypedWords } from '../state/seller-words.ts'
import { PanelNote } from './section.tsx'
import { WordField } from './word-field.tsx'

const COPY = TEXT_EDITOR_COPY.words

interface WordsSectionProps {
  layer: OverlayLayer
  ready: boolean
  onWord: (slot: DesignWordKey, text: string) => void
  onDone: () => void
}

/** The words that an overlay shows. Needs a `key` for each overlay. */
export function WordsSection({ layer, ready, onWord, onDone }: WordsSectionProps) {
  const words = 'words' in layer ? (layer.words ?? {}) : {}
  const drawn = drawnWordSlots(layer)
  // Keeps every field that was shown, or it would disappear while the operator empties it.
  const [kept, keep] = useState(drawn)
  const slots = WORD_SLOT_ORDER.filter((slot) => kept.includes(slot) || drawn.includes(slot))
  if (slots.length > kept.length) keep(slots)
  const typed = useRef<DesignWords>({})

  function done() {
    // The next design starts with these words.
    void rememberTypedWords(typed.current)
    typed.current = {}
    onDone()
  }

  return (
    <section
      aria-label={COPY.title}
      {...{ [WORDS_ATTRIBUTE]: true }}
      className="flex flex-col gap-2.5"
    >
      {slots.map((slot) => (
        <WordField
          key={slot}
          slot={slot}
          value={words[slot] ?? ''}
          disabled={!ready}
          onChange={(text) => {
            typed.current[slot] = text
            onWord(slot, text)
          }}
          onDone={done}
        />
      ))}
      {slots.length === 0 && <p className="text-13 text-ink-3">{COPY.none}</p>}
      <PanelNote>{wordsTooLong(layer) && COPY.tooLong(SMALLEST_ON_VIDEO)}</PanelNote>
    </section>
  )
}
