import { useState } from 'react'
import { GlassLabel } from '../../../kit/player/glass-label.tsx'
import { useViewKeys } from '../../../kit/watch/view-keys.ts'
import { libraryFramesOf } from '../../items/item-kind.ts'
import { itemFacts, type PixelSize } from '../side/item-facts.ts'
import { ItemSide } from '../side/item-side.tsx'
import { PictureStage } from '../stage/picture-stage.tsx'
import { useMakerOf } from '../use-maker-of.ts'
import { VIEW_COPY as COPY } from '../view-copy.ts'
import type { ViewBodyProps } from '../view-props.ts'

/** A finished picture, or the key frames of a video. */
export function PictureBody(props: ViewBodyProps) {
  const { inLibrary, walk, shortcuts, versions, marks } = props
  const { playing, watching, shown } = versions
  const [measured, setMeasured] = useState<PixelSize | null>(null)
  const versionMakerOf = useMakerOf()
  useViewKeys({ ...(walk && { walk }), ...(shortcuts && { shortcuts }) })
  const { width, height } = playing
  const recorded =
    width && height && libraryFramesOf(playing).length === 0 ? { width, height } : null
  const size = measured ?? recorded
  return (
    <>
      <PictureStage
        item={playing}
        size={size}
        onSize={setMeasured}
        marks={!watching && marks}
        label={
          watching &&
          shown && (
            <GlassLabel size="md" className="absolute top-3 left-3">
              {COPY.versions.version(shown.version)}
            </GlassLabel>
          )
        }
      />
      <ItemSide
        {...props}
        size={size}
        versionMakerOf={versionMakerOf}
        facts={itemFacts(playing, { size, maker: versionMakerOf(playing.createdBy), inLibrary })}
      />
    </>
  )
}
