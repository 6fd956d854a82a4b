import { useState } from 'react'
import { SideSection } from '../../kit/layout/view-frame.tsx'
import { type LivePlayback, usePlayerTime } from '../../kit/player/live-playback.ts'
import { REVIEW_COPY as COPY } from './review-copy.ts'

interface SpokenWordsProps {
  script: string
  live: LivePlayback
}

/** The script of a video with the current sentence highlighted, for those who watch without sound. */
export function SpokenWords({ script, live }: SpokenWordsProps) {
  const sentences = script.split(/(?<=[.!?]["”]?)\s+|\n/)
  const [spoken, setSpoken] = useState(0)
  usePlayerTime(live, (seconds) =>
    setSpoken(sentenceAt(sentences, live.duration > 0 ? seconds / live.duration : 0)),
  )
  return (
    <SideSection title={COPY.says}>
      <p className="text-14 text-ink-3">
        “
        {sentences.map((sentence, place) => (
          <span
            key={place}
            className={place === spoken ? 'text-ink-1 transition-colors' : 'transition-colors'}
          >
            {sentence}
            {place < sentences.length - 1 && ' '}
          </span>
        ))}
        ”
      </p>
    </SideSection>
  )
}

/** The timing of the sentences is not recorded, so it is estimated from their lengths. */
function sentenceAt(sentences: readonly string[], share: number) {
  const total = sentences.join('').length
  let said = 0
  const place = sentences.findIndex((sentence) => {
    said += sentence.length
    return said > share * total
  })
  return place < 0 ? sentences.length - 1 : place
}
