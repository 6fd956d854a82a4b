import type { LibraryTextCaptions } from '@plivan/contract/records/library-text.ts'
import { useEffect } from 'react'
import { CAPTION_DEFAULTS } from '../../overlays/entry/captions-from-script.ts'
import { TEXT_EDITOR_COPY } from '../editor-copy.ts'
import { useFontsReady } from '../stage/use-fonts-ready.ts'
import { useLiveCanvas } from '../stage/use-live-canvas.ts'

type CaptionStyle = LibraryTextCaptions['style']

/** The length of the sample caption, in seconds. */
const LENGTH = 4
/** The time that the preview shows, when the middle word is spoken. */
const AT = 2

/** The top of a line that is centred in the strip, in canvas px. */
const TOPS: Record<CaptionStyle, number> = { highlight: 22, box: 12, one: 10, word: 23, clean: 22 }

interface StylePreviewProps {
  look: CaptionStyle
  /** The captions whose colours are shown. */
  caps: LibraryTextCaptions | null
}

/** A strip of the video with captions in one style. */
export function StylePreview({ look, caps }: StylePreviewProps) {
  const { canvas, host } = useLiveCanvas()
  const fontsReady = useFontsReady()
  const { k1, k2 } = caps ?? CAPTION_DEFAULTS
  useEffect(() => {
    canvas?.paintDocument({ layers: [], caps: previewCaptions(look, k1, k2) }, LENGTH, AT)
  }, [canvas, look, k1, k2, fontsReady])
  return (
    <span className="relative block aspect-[360/84] w-full overflow-hidden rounded-sm bg-linear-to-b from-[#33333d] to-[#1b1b21]">
      <span ref={host} className="absolute inset-0" />
    </span>
  )
}

const previewCaptions = (style: CaptionStyle, k1: string, k2: string): LibraryTextCaptions => ({
  style,
  k1,
  k2,
  fs: 30,
  y: TOPS[style],
  lines: [{ id: 'preview', start: 0, end: LENGTH, text: TEXT_EDITOR_COPY.captions.sample }],
})
