import { GlassLabel } from '../../../kit/player/glass-label.tsx'
import { libraryTextVersionOf } from '../../items/text-version.ts'
import { OriginalFigure } from '../original/original-figure.tsx'
import { useOriginal } from '../original/use-original.ts'
import { itemFacts } from '../side/item-facts.ts'
import { ItemSide } from '../side/item-side.tsx'
import { useViewPlayer, VideoStage } from '../stage/video-stage.tsx'
import { useMakerOf } from '../use-maker-of.ts'
import { VIEW_COPY as COPY } from '../view-copy.ts'
import type { ViewBodyProps } from '../view-props.ts'

/** A finished video. A text version is shown next to its original. */
export function VideoBody(props: ViewBodyProps) {
  const { item, inLibrary, items, walk, shortcuts, autoPlay, versions } = props
  const { playing, watching, shown } = versions
  const player = useViewPlayer(playing, { walk, shortcuts })
  function retry() {
    player.retry()
    versions.renew()
  }
  const live = { ...player, retry }
  const versionMakerOf = useMakerOf()
  const text = libraryTextVersionOf(item)
  const original = useOriginal(text?.from ?? null, items, text?.fromVersion)
  const label = watching && shown ? COPY.versions.version(shown.version) : text && COPY.withText
  return (
    <>
      <VideoStage
        item={playing}
        live={live}
        autoPlay={autoPlay}
        label={
          label && (
            <GlassLabel size="md" className="absolute top-3 left-3">
              {label}
            </GlassLabel>
          )
        }
        beside={
          original.state === 'gone'
            ? undefined
            : (ratio) => <OriginalFigure original={original} ratio={ratio} leader={live.video} />
        }
      />
      <ItemSide
        {...props}
        size={live.size}
        versionMakerOf={versionMakerOf}
        original={original.state === 'ready' ? original.row : null}
        facts={itemFacts(playing, {
          size: live.size,
          length: live.duration,
          maker: versionMakerOf(playing.createdBy),
          inLibrary,
        })}
      />
    </>
  )
}
