import { useState } from 'react'
import { Button, type ButtonProps } from '../../kit/buttons/button.tsx'
import { Slider } from '../../kit/fields/slider.tsx'
import { Icon, type IconName } from '../../kit/look/icon.tsx'
import type { LivePlayback } from '../../kit/player/live-playback.ts'
import { cn } from '../../lib/cn.ts'
import { isMac } from '../../lib/shortcuts.ts'
import { TEXT_EDITOR_COPY } from '../editor-copy.ts'
import { canDelete, type Selection } from '../state/selection.ts'
import { Transport } from './transport.tsx'
import { ZOOM_MAX, ZOOM_MIN, ZOOM_STEP, zoomOf } from './zoom.ts'

const COPY = TEXT_EDITOR_COPY.tools

interface ToolRowProps {
  live: LivePlayback
  selected: Selection | null
  /** How many parts the video has. */
  parts: number
  canUndo: boolean
  canRedo: boolean
  /** Whether the grips of a part are shown for trimming. */
  trimming?: boolean
  zoom: number
  pxPerSecond: number
  onZoom: (zoom: number) => void
  onSplit: () => void
  onTrim: () => void
  onDelete: () => void
  onUndo: () => void
  onRedo: () => void
  /** True for a still picture, false for a video. */
  picture?: boolean
}

export function ToolRow({
  live,
  selected,
  parts,
  canUndo,
  canRedo,
  trimming = false,
  zoom,
  pxPerSecond,
  onZoom,
  onSplit,
  onTrim,
  onDelete,
  onUndo,
  onRedo,
  picture = false,
}: ToolRowProps) {
  const [keys] = useState(() => (isMac() ? COPY.macKeys : COPY.keys))
  const isReady = live.duration > 0 && !live.failed
  return (
    <div
      role="toolbar"
      aria-label={COPY.label}
      className="grid h-11 shrink-0 grid-cols-[1fr_auto_1fr] items-center px-2 shadow-hairline-b"
    >
      <div className="flex items-center gap-0.5">
        {!picture && (
          <>
            <Tool
              icon="split"
              label={COPY.split}
              keys={keys.split}
              disabled={!isReady}
              onClick={onSplit}
            />
            <Tool
              icon="scan"
              label={COPY.trim}
              title={COPY.trimHint}
              aria-pressed={trimming}
              disabled={!isReady}
              onClick={onTrim}
              className="aria-pressed:bg-glass-2 aria-pressed:text-blue-text"
            />
          </>
        )}
        <Tool
          icon="trash"
          label={COPY.delete}
          keys={keys.delete}
          disabled={!isReady}
          aria-disabled={!canDelete(selected, parts)}
          onClick={onDelete}
        />
        <span className="mx-2 h-4 w-px bg-line-2" />
        <StepButton label={COPY.undo} keys={keys.undo} can={canUndo} onClick={onUndo} />
        <StepButton label={COPY.redo} keys={keys.redo} can={canRedo} onClick={onRedo} mirrored />
      </div>
      <Transport live={live} picture={picture} />
      <div className="flex items-center justify-end gap-1">
        <ZoomButton
          icon="minus"
          label={COPY.zoomOut}
          aria-disabled={zoom <= ZOOM_MIN}
          onClick={() => onZoom(zoomOf(zoom / ZOOM_STEP))}
        />
        {/* A logarithmic scale: equal steps of the slider change the zoom by equal factors. */}
        <Slider
          fill="view"
          aria-label={COPY.zoom}
          aria-valuetext={COPY.zoomValue(Math.round(pxPerSecond))}
          min={Math.log2(ZOOM_MIN)}
          max={Math.log2(ZOOM_MAX)}
          step={0.05}
          value={Math.log2(zoom)}
          onValueChange={(level) => onZoom(zoomOf(2 ** level))}
          className="w-24"
        />
        <ZoomButton
          icon="plus"
          label={COPY.zoomIn}
          aria-disabled={zoom >= ZOOM_MAX}
          onClick={() => onZoom(zoomOf(zoom * ZOOM_STEP))}
        />
      </div>
    </div>
  )
}

type ToolProps = ButtonProps & { icon: IconName; label: string; keys?: string }

const Tool = ({ icon, label, keys, title, className, ...rest }: ToolProps) => (
  <Button
    variant="ghost"
    size="sm"
    title={title ?? `${label} (${keys})`}
    className={cn('px-2.5', className)}
    {...rest}
  >
    <Icon name={icon} />
    {label}
  </Button>
)

interface StepButtonProps {
  label: string
  keys: string
  can: boolean
  mirrored?: boolean
  onClick: () => void
}

/** Uses `aria-disabled`, because a disabled button would lose the focus after the last undo. */
const StepButton = ({ label, keys, can, mirrored = false, onClick }: StepButtonProps) => (
  <Button
    variant="ghost"
    size="icon-sm"
    aria-label={label}
    title={`${label} (${keys})`}
    aria-disabled={!can}
    onClick={onClick}
  >
    <Icon name="undo" className={cn(mirrored && '-scale-x-100')} />
  </Button>
)

interface ZoomButtonProps {
  icon: 'minus' | 'plus'
  label: string
  'aria-disabled': boolean
  onClick: () => void
}

const ZoomButton = ({ icon, label, ...rest }: ZoomButtonProps) => (
  <Button variant="ghost" size="icon-sm" aria-label={label} title={label} {...rest}>
    <Icon name={icon} />
  </Button>
)
