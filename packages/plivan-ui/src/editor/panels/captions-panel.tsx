import type { LibraryTextCaptions, LibraryTextClip } from '@plivan/contract/records/library-text.ts'
import { RadioGroup } from 'radix-ui'
import { Button } from '../../kit/buttons/button.tsx'
import { CAPTION_DEFAULTS, captionsFromScript } from '../../overlays/entry/captions-from-script.ts'
import { CAPTION_STYLES } from '../../overlays/entry/design-limits.ts'
import { ADDS_WORDS } from '../edit-words.ts'
import { TEXT_EDITOR_COPY } from '../editor-copy.ts'
import { pickOnHomeEnd } from './pick-on-home-end.ts'
import { PanelHead, PanelNote } from './section.tsx'
import { StylePreview } from './style-preview.tsx'

const COPY = TEXT_EDITOR_COPY.captions

type CaptionStyle = LibraryTextCaptions['style']

interface CaptionsPanelProps {
  caps: LibraryTextCaptions | null
  /** The spoken words of the whole video. */
  script: string | null
  sourceDuration: number
  clips: readonly LibraryTextClip[]
  onAdd: (caps: LibraryTextCaptions) => void
  onStyle: (style: CaptionStyle) => void
}

/** Creates captions from the spoken words and sets their style. */
export function CaptionsPanel({
  caps,
  script,
  sourceDuration,
  clips,
  onAdd,
  onStyle,
}: CaptionsPanelProps) {
  const style = caps?.style ?? CAPTION_DEFAULTS.style
  const hasScript = Boolean(script?.trim())
  const make = (look: CaptionStyle) =>
    onAdd(
      captionsFromScript(script ?? '', sourceDuration, clips, { ...looksOf(caps), style: look }),
    )

  function choose(value: string) {
    const look = CAPTION_STYLES.find((known) => known === value)
    if (!look || sourceDuration === 0) return
    if (caps) onStyle(look)
    else make(look)
  }

  return (
    <div className="flex flex-col gap-4 pb-10">
      <PanelHead title={TEXT_EDITOR_COPY.timeline.captions}>{COPY.lead}</PanelHead>
      <Button
        variant="primary"
        block
        disabled={sourceDuration === 0}
        onClick={() => make(style)}
        className="-mt-1"
        {...{ [ADDS_WORDS]: true }}
      >
        {caps ? COPY.again : COPY.add}
      </Button>
      <PanelNote>{!hasScript && COPY.noScript}</PanelNote>
      <RadioGroup.Root
        aria-label={COPY.style}
        value={style}
        onValueChange={choose}
        onKeyDown={pickOnHomeEnd}
        className="flex flex-col gap-2.5"
      >
        {CAPTION_STYLES.map((look) => (
          <RadioGroup.Item
            key={look}
            value={look}
            aria-label={COPY.styles[look]}
            // Clicking the selected style fires no change event, so the first captions are added
            // here.
            onClick={() => !caps && look === style && choose(look)}
            className="group/style flex flex-col gap-1.5 text-left outline-none"
          >
            <span className="block w-full rounded-sm outline-offset-2 group-focus-visible/style:outline-2 group-focus-visible/style:outline-focus group-data-[state=checked]/style:outline-2 group-data-[state=checked]/style:outline-blue">
              <StylePreview look={look} caps={caps} />
            </span>
            <span className="text-12 text-ink-2 group-data-[state=checked]/style:font-medium group-data-[state=checked]/style:text-ink-1">
              {COPY.styles[look]}
            </span>
          </RadioGroup.Item>
        ))}
      </RadioGroup.Root>
    </div>
  )
}

/** New captions keep the look of those that they replace. */
function looksOf(caps: LibraryTextCaptions | null) {
  if (!caps) return {}
  const { k1, k2, fs, y } = caps
  return { k1, k2, fs, y }
}
