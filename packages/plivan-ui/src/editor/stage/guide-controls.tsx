import { useId } from 'react'
import {
  Select,
  SelectContent,
  SelectItem,
  SelectTrigger,
  SelectValue,
} from '../../kit/fields/select.tsx'
import { Icon } from '../../kit/look/icon.tsx'
import { TEXT_EDITOR_COPY } from '../editor-copy.ts'

const COPY = TEXT_EDITOR_COPY.guide

const GUIDE_FRAMES = ['off', 'ig_reels'] as const
export type GuideFrame = (typeof GUIDE_FRAMES)[number]

interface GuideControlsProps {
  frame: GuideFrame
  onChange: (frame: GuideFrame) => void
}

/** Chooses the app whose own buttons are drawn over the video as a guide. */
export function GuideControls({ frame, onChange }: GuideControlsProps) {
  const hintId = useId()
  return (
    <Select
      value={frame}
      onValueChange={(value) => {
        const next = GUIDE_FRAMES.find((known) => known === value)
        if (next) onChange(next)
      }}
    >
      <SelectTrigger
        size="sm"
        variant="ghost"
        data-frame={frame}
        aria-label={COPY.label}
        aria-describedby={hintId}
        title={COPY.hint}
        className="-mr-2 w-auto px-2 text-12"
      >
        <Icon name="phone" size={14} className="text-ink-3" />
        <span className="text-ink-3">{COPY.label}</span>
        <span className="font-medium text-ink-1">
          <SelectValue />
        </span>
        <span id={hintId} className="sr-only">
          {COPY.hint}
        </span>
      </SelectTrigger>
      <SelectContent align="end">
        {GUIDE_FRAMES.map((known) => (
          <SelectItem key={known} value={known}>
            {COPY.frames[known]}
          </SelectItem>
        ))}
      </SelectContent>
    </Select>
  )
}
