import type { LibraryTextCrop } from '@plivan/contract/records/library-text.ts'
import { RadioGroup } from 'radix-ui'
import { Button } from '../../kit/buttons/button.tsx'
import { cn } from '../../lib/cn.ts'
import type { Box } from '../../overlays/entry/canvas.ts'
import { cropFor, cropRatiosIn } from '../../overlays/entry/crop.ts'
import { TEXT_EDITOR_COPY } from '../editor-copy.ts'
import { pickOnHomeEnd } from './pick-on-home-end.ts'
import { PanelHead } from './section.tsx'

const COPY = TEXT_EDITOR_COPY.cropTool

type Ratio = LibraryTextCrop['r']

/** The outline of each aspect ratio, at most 24 px high. */
const OUTLINES: Record<Ratio, string> = {
  '9:16': 'w-3.5 h-6 rounded-2',
  '4:5': 'w-5 h-6 rounded-2',
  '1:1': 'w-5.5 h-5.5 rounded-2',
  free: 'w-6 h-5 rounded-2 border-dashed',
}

interface CropPanelProps {
  crop: LibraryTextCrop | null
  /** The area that the crop must stay in. */
  frame: Box
  picture: boolean
  onCrop: (crop: LibraryTextCrop) => void
  onWhole: () => void
  onDone: () => void
}

/** Offers the aspect ratios of the places where ads run. */
export const CropPanel = ({ crop, frame, picture, onCrop, onWhole, onDone }: CropPanelProps) => (
  <div className="flex flex-col gap-4">
    <PanelHead title={COPY.title}>{picture ? COPY.pictureLead : COPY.lead}</PanelHead>
    <RadioGroup.Root
      aria-label={COPY.title}
      value={crop?.r ?? '9:16'}
      onValueChange={(value) => {
        const ratio = cropRatiosIn(frame).find((known) => known === value)
        if (ratio) onCrop(cropFor(ratio, crop, frame))
      }}
      onKeyDown={pickOnHomeEnd}
      className="flex flex-col gap-2"
    >
      {cropRatiosIn(frame).map((ratio) => (
        <RadioGroup.Item
          key={ratio}
          value={ratio}
          className={cn(
            'group/shape flex h-13.5 items-center gap-2 rounded-10 px-3 text-left inset-shadow-field transition-colors duration-micro hover:bg-glass-1',
            'data-[state=checked]:bg-blue-tint data-[state=checked]:inset-shadow-ring-select',
          )}
        >
          <span className="flex w-7 justify-center">
            <span
              className={cn(
                'border-[1.5px] border-ink-3 group-data-[state=checked]/shape:border-blue-text',
                OUTLINES[ratio],
              )}
            />
          </span>
          <span className="min-w-0">
            <span className="block text-13 font-medium text-ink-1">{COPY.names[ratio]}</span>
            <span className="block text-12 text-ink-3">{COPY.uses[ratio]}</span>
          </span>
        </RadioGroup.Item>
      ))}
    </RadioGroup.Root>
    <div className="flex flex-col gap-1">
      <Button variant="primary" block onClick={onDone}>
        {COPY.done}
      </Button>
      <Button variant="ghost" block onClick={onWhole}>
        {picture ? COPY.wholePicture : COPY.whole}
      </Button>
    </div>
  </div>
)
