import { useRef } from 'react'
import { Button } from '../../src/kit/buttons/button.tsx'
import { Badge } from '../../src/kit/look/badge.tsx'
import { Icon } from '../../src/kit/look/icon.tsx'
import { CdnImg } from '../../src/kit/media/cdn-img.tsx'
import { LazyVideo } from '../../src/kit/media/lazy-video.tsx'
import { useLightbox } from '../../src/kit/media/lightbox.ts'
import { MediaLightbox } from '../../src/kit/media/media-lightbox.tsx'
import { MediaThumbnail } from '../../src/kit/media/media-thumbnail.tsx'
import { useScrollEdges } from '../../src/kit/watch/scroll-edges.ts'
import { ALL_MEDIA, clip, picture } from '../media.ts'
import { Row, Specimen, State } from '../specimen.tsx'

const candle = clip('smoke-and-fig-evening', 'Lights off, wick lit')
const mug = clip('speckle-mug-first-cup', 'Nobody needs you yet')
const hours = picture('pictures/quiet-hours', 'Quiet hours')
const lamp = picture('pictures/dusk-letters', 'Dusk, switched on')

const tall = 'aspect-9/16 w-36'
const cover = 'size-full object-cover'

export function MediaGroup() {
  const { media, open, close } = useLightbox()
  return (
    <>
      <Specimen title="Tiles that open full size" uses="MediaThumbnail, MediaLightbox" span={12}>
        <Row className="items-start gap-4">
          <State name="Video">
            <MediaThumbnail media={candle} onOpen={open} radius="md" className={tall}>
              <Badge tone="overlay" className="absolute right-2 bottom-2">
                0:09
              </Badge>
            </MediaThumbnail>
          </State>
          <State name="With controls">
            <MediaThumbnail media={mug} onOpen={open} radius="md" controls className={tall} />
          </State>
          <State name="Plays under the pointer">
            <LazyVideo
              src={clip('dusk-lamp-clocks-on', '').url}
              poster={clip('dusk-lamp-clocks-on', '').poster}
              hoverPlay
              aria-label="The sun clocks off"
              className={`${tall} rounded-md object-cover`}
            />
          </State>
          <State name="Picture">
            <MediaThumbnail
              media={hours}
              onOpen={open}
              radius="md"
              className="h-64 w-60"
              mediaClassName={cover}
            />
          </State>
          <State name="Framed, small corners">
            <MediaThumbnail
              media={lamp}
              onOpen={open}
              variant="framed"
              className="size-40 p-3"
              mediaClassName="size-full object-contain"
            />
          </State>
          <State name="Cannot be loaded">
            <MediaThumbnail
              media={{ kind: 'image', url: 'data:image/png,gone', name: 'A picture that is gone' }}
              onOpen={open}
              variant="framed"
              className="size-24"
            />
          </State>
          <State name="Drawn small">
            <CdnImg
              src={lamp.url}
              drawn={40}
              alt="Dusk, switched on"
              className="size-10 rounded-sm object-cover"
            />
          </State>
        </Row>
        <MediaLightbox
          media={media}
          onClose={close}
          actions={
            <Button variant="overlay" size="sm">
              <Icon name="download" />
              Download
            </Button>
          }
        />
      </Specimen>
      <Specimen title="A strip that knows its ends" uses="useScrollEdges" span={12}>
        <Strip onOpen={open} />
      </Specimen>
    </>
  )
}

function Strip({ onOpen }: { onOpen: ReturnType<typeof useLightbox>['open'] }) {
  const row = useRef<HTMLDivElement>(null)
  const { before, after, scroll } = useScrollEdges(row, ALL_MEDIA)
  return (
    <div className="flex items-center gap-3">
      <Button size="icon-round" aria-label="Back" disabled={!before} onClick={() => scroll(-1)}>
        <Icon name="chevron-left" />
      </Button>
      <div ref={row} className="flex min-w-0 flex-1 scrollbar-none gap-2 overflow-x-auto p-1">
        {ALL_MEDIA.filter(({ kind }) => kind === 'image').map((media) => (
          <MediaThumbnail
            key={media.url}
            media={media}
            onOpen={onOpen}
            className="size-24 shrink-0"
            mediaClassName={cover}
          />
        ))}
      </div>
      <Button size="icon-round" aria-label="On" disabled={!after} onClick={() => scroll(1)}>
        <Icon name="chevron-right" />
      </Button>
    </div>
  )
}
