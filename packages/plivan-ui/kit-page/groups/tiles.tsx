import { useState } from 'react'
import { Icon } from '../../src/kit/look/icon.tsx'
import { useLightbox } from '../../src/kit/media/lightbox.ts'
import { MediaButton } from '../../src/kit/media/media-button.tsx'
import { MediaLightbox } from '../../src/kit/media/media-lightbox.tsx'
import { MediaTile, MediaTileSkeleton } from '../../src/kit/media/media-tile.tsx'
import { GlassLabel } from '../../src/kit/player/glass-label.tsx'
import {
  TileBusy,
  TileFailure,
  TileProgress,
  TileQuestion,
} from '../../src/kit/tiles/tile-cover.tsx'
import { clip, picture } from '../media.ts'
import { Specimen } from '../specimen.tsx'

const candle = clip('smoke-and-fig-evening', 'Lights off, wick lit')
const vase = clip('fluted-vase-stays', 'The vase stays')
const gift = clip('gift-box-wrapped', 'Gift video')
const teapot = clip('stone-teapot-kettle-on', 'Put the phone away')
const mug = clip('speckle-mug-weekdays', 'A mug for every day')
const lamp = clip('dusk-lamp-clocks-on', 'The sun clocks off')
const tapers = clip('dinner-tapers-better-light', 'Dinner looks better')

const more = (
  <MediaButton size="icon-sm" aria-label="More">
    <Icon name="more-vertical" />
  </MediaButton>
)

export function TilesGroup() {
  const { media, open, close } = useLightbox()
  const [picked, setPicked] = useState(true)
  return (
    <Specimen title="Media tiles" uses="MediaTile, TileQuestion, TileProgress…" span={12}>
      <div className="grid grid-cols-[repeat(auto-fill,minmax(142px,1fr))] gap-x-3 gap-y-5 [--surface:var(--color-bg-3)]">
        <MediaTile
          media={candle}
          onOpen={() => open(candle)}
          label={<GlassLabel look="white">New</GlassLabel>}
          tools={more}
          length="0:09"
          line="New"
        />
        <MediaTile
          media={vase}
          onOpen={() => open(vase)}
          data-show="hover"
          tools={more}
          pick={{ picked: false, picking: false, onPick: () => {} }}
          offer={
            <MediaButton look="white" className="flex-1">
              <Icon name="type" />
              Add text
            </MediaButton>
          }
          length="0:09"
          line="Under the pointer"
        />
        <MediaTile
          media={gift}
          onOpen={() => open(gift)}
          label={
            <GlassLabel look="amber">
              <Icon name="help" />
              Question
            </GlassLabel>
          }
          cover={<TileQuestion title="Pick the opening" text="Which moment first?" />}
          action={
            <MediaButton look="amber" className="flex-1">
              Answer
            </MediaButton>
          }
          line="Question"
        />
        <MediaTile
          media={teapot}
          onOpen={() => open(teapot)}
          cover={<TileProgress percent={64} text="Adding captions" />}
          line="Being made"
        />
        <MediaTile
          media={mug}
          onOpen={() => open(mug)}
          label={<GlassLabel look="blue">To review</GlassLabel>}
          action={
            <>
              <MediaButton look="white" className="flex-1">
                <Icon name="check" />
                Approve
              </MediaButton>
              <MediaButton size="icon-sm" aria-label="Ask for a change">
                <Icon name="edit" />
              </MediaButton>
            </>
          }
          line="Waiting for review · 0:08"
        />
        <MediaTile
          media={lamp}
          onOpen={() => open(lamp)}
          pick={{ picked, picking: true, onPick: () => setPicked(!picked) }}
          length="0:10"
          line={picked ? 'Picked' : 'Can be picked'}
        />
        <MediaTile
          media={tapers}
          onOpen={() => open(tapers)}
          cover={<TileFailure text="It stopped while filming" />}
          action={
            <MediaButton look="white" className="flex-1">
              <Icon name="refresh" />
              Try again
            </MediaButton>
          }
          line="Failed, credits are back"
        />
        <MediaTile
          media={{ kind: 'video', url: 'data:video/quicktime,gone', name: 'price-table.mov' }}
          onOpen={() => {}}
          line="No file"
        />
        <MediaTile
          media={clip('terracotta-vase-stay', 'A vase on a step')}
          onOpen={() => {}}
          cover={<TileBusy text="Drawing your video" />}
          line="Busy"
        />
        <MediaTile
          media={picture('pictures/quiet-hours', 'Quiet hours')}
          onOpen={() => open(picture('pictures/quiet-hours', 'Quiet hours'))}
          ratio={1}
          glow
          line="Just saved"
        />
        <MediaTileSkeleton />
      </div>
      <MediaLightbox media={media} onClose={close} />
    </Specimen>
  )
}
