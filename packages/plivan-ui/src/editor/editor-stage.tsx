import { type MouseEvent, useState } from 'react'
import { PlayerSpinner } from '../kit/player/player-spinner.tsx'
import { cn } from '../lib/cn.ts'
import { CH, CW } from '../overlays/entry/canvas.ts'
import { cropAspect } from '../overlays/entry/crop-shape.ts'
import { CANVAS, cropFor, showsWholeFrame } from '../overlays/entry/crop.ts'
import type { Target } from './document/split-trim.ts'
import { StageArea } from './stage-area.tsx'
import { CropFrame } from './stage/crop-frame.tsx'
import { GuideControls, type GuideFrame } from './stage/guide-controls.tsx'
import { GuideLayer } from './stage/guide-layer.tsx'
import { LivePreview } from './stage/live-preview.tsx'
import type { EditorSession } from './use-session.ts'

interface EditorStageProps {
  session: EditorSession
  src: string
  poster: string | null
  title: string
  fit: 'contain' | 'cover'
  onRetry: () => void
  onMenu: (event: MouseEvent, target: Target) => void
}

/** The video or the picture with its overlays and captions. */
export function EditorStage({
  session,
  src,
  poster,
  title,
  fit,
  onRetry,
  onMenu,
}: EditorStageProps) {
  const { editor, state, live, isCropping, picture } = session
  const { doc } = state
  const isNarrow = live.size !== null && live.size.width * CH < live.size.height * CW
  const [guide, setGuide] = useState<GuideFrame>('off')
  return (
    <StageArea
      shape={cropAspect(doc.crop)}
      shown={(!isCropping && doc.crop) || CANVAS}
      controls={<GuideControls frame={guide} onChange={setGuide} />}
      loading={live.duration === 0}
      failed={live.failed}
      onRetry={() => {
        live.retry()
        onRetry()
      }}
    >
      <LivePreview
        doc={doc}
        selectedId={isCropping ? null : session.selectedId}
        draft={session.draft}
        live={live}
        still={session.isPicture && !session.animates}
        gestures={session.gestures}
        crop={isCropping ? null : doc.crop}
        onMenu={onMenu}
        onLine={(id) => editor.select({ kind: 'line', id })}
        above={
          <>
            {guide !== 'off' && !isCropping && <GuideLayer words={session.words} />}
            {isCropping && (
              <CropFrame
                crop={doc.crop ?? cropFor('9:16')}
                frame={session.frame}
                onChange={(crop) =>
                  editor.change({
                    // A window that fills the video cannot be moved, so the video stays uncropped.
                    change: (now) =>
                      now.crop || !showsWholeFrame(crop, CANVAS) ? { ...now, crop } : now,
                    merge: 'crop',
                    counts: 'crop',
                  })
                }
                onDone={editor.seal}
              />
            )}
          </>
        }
      >
        {picture ? (
          <img
            key={picture.attempt}
            ref={picture.attach}
            src={src}
            alt={title}
            draggable={false}
            // A picture without a background is saved on white. The bars beside it stay black.
            className={cn('absolute inset-0 m-auto bg-white', isNarrow ? 'h-full' : 'w-full')}
          />
        ) : (
          // The captions are shown and edited in the timeline.
          // oxlint-disable-next-line jsx-a11y/media-has-caption
          <video
            ref={live.attach}
            playsInline
            preload="auto"
            poster={poster ?? undefined}
            aria-label={title}
            className={cn('size-full', fit === 'cover' ? 'object-cover' : 'object-contain')}
          />
        )}
        {live.duration > 0 && <PlayerSpinner {...live} />}
      </LivePreview>
    </StageArea>
  )
}
