import type { LibraryTextCrop } from '@plivan/contract/records/library-text.ts'
import { Button } from '../../kit/buttons/button.tsx'
import { Icon } from '../../kit/look/icon.tsx'
import { cn } from '../../lib/cn.ts'
import { cropAspect } from '../../overlays/entry/crop-shape.ts'
import { TEXT_EDITOR_COPY } from '../editor-copy.ts'
import { PanelHead, Section } from './section.tsx'

const COPY = TEXT_EDITOR_COPY.picture

interface ImagePanelProps {
  ready: boolean
  /** The applied crop, or null if the whole picture is used. */
  applied: LibraryTextCrop | null
  onCrop: () => void
}

/** The tools for the still picture itself. */
export const ImagePanel = ({ ready, applied, onCrop }: ImagePanelProps) => (
  <div className="flex flex-col gap-4">
    <PanelHead title={COPY.title}>{COPY.lead}</PanelHead>
    <Button block disabled={!ready} onClick={onCrop}>
      <Icon name="crop" />
      {COPY.crop}
    </Button>
    <p className="text-12 text-ink-3">{applied ? COPY.cropped(cropAspect(applied)) : COPY.whole}</p>
  </div>
)

/** Shows whether a picture or a short film will be saved. */
const SavesAsSection = ({ animated }: { animated: boolean }) => (
  <Section title={COPY.savesAs}>
    <ul className="flex flex-col gap-2 text-13">
      {(['animated', 'static'] as const).map((kind) => {
        const isIt = (kind === 'animated') === animated
        return (
          <li
            key={kind}
            aria-current={isIt}
            className={cn('flex items-center gap-2 text-ink-1', !isIt && 'opacity-40')}
          >
            <Icon name={kind === 'animated' ? 'film' : 'image'} size={16} />
            {COPY.kinds[kind]}
          </li>
        )
      })}
    </ul>
  </Section>
)

/** Shown next to a picture when nothing is selected. */
export const PictureSelectionPanel = ({ animated }: { animated: boolean }) => (
  <>
    <PanelHead title={TEXT_EDITOR_COPY.selection.none} />
    <ul className="flex flex-col gap-2 text-13 text-ink-3">
      {COPY.hints.map((hint) => (
        <li key={hint}>{hint}</li>
      ))}
    </ul>
    <SavesAsSection animated={animated} />
  </>
)
