import { useId } from 'react'
import { Button } from '../../kit/buttons/button.tsx'
import { LoadingButton } from '../../kit/buttons/loading-button.tsx'
import { Icon } from '../../kit/look/icon.tsx'
import { EditorTimeline } from '../../kit/player/editor-timeline.tsx'

interface VideoEditorBannerProps {
  title: string
  line: string
  action: string
  actionTitle?: string
  /** The video whose frames are shown; null for a picture. */
  src: string | null
  /** Makes the button less prominent, for places where something else matters more. */
  quiet?: boolean
  disabled?: boolean
  /** The button's label while the editor is opening. */
  opening?: string | false
  onAction: () => void
}

/** Offers to open the editor for the video next to it. */
export function VideoEditorBanner({
  title,
  line,
  action,
  actionTitle,
  src,
  quiet = false,
  disabled = false,
  opening = false,
  onAction,
}: VideoEditorBannerProps) {
  const titleId = useId()
  const lineId = useId()
  return (
    <section
      aria-labelledby={titleId}
      className="flex flex-col gap-2 rounded-md bg-glass-1 p-3 inset-shadow-edge"
    >
      <EditorTimeline src={src} />
      <div className="flex items-center gap-3">
        <div className="min-w-0 flex-1">
          <h3 id={titleId} className="flex items-center gap-2 text-14 font-semibold text-ink-1">
            <Icon name="scissors" size={16} className="text-ink-3" />
            {title}
          </h3>
          <p id={lineId} className="truncate text-12 text-ink-3">
            {line}
          </p>
        </div>
        <Button
          variant={quiet ? 'secondary' : 'contrast'}
          size="sm"
          title={actionTitle}
          aria-describedby={lineId}
          disabled={disabled || opening !== false}
          onClick={onAction}
        >
          <LoadingButton isLoading={opening !== false} loadingText={opening}>
            {action}
          </LoadingButton>
        </Button>
      </div>
    </section>
  )
}
