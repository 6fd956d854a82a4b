import { useRef, useState } from 'react'
import { Button } from '../src/kit/buttons/button.tsx'
import { Dialog, DialogTrigger } from '../src/kit/layers/dialog.tsx'
import { useGivesWayToSound } from '../src/kit/layers/gives-way.ts'
import {
  ViewBody,
  ViewLayout,
  ViewHead,
  ViewMedia,
  ViewSide,
  ViewStage,
} from '../src/kit/layout/view-frame.tsx'
import { Badge } from '../src/kit/look/badge.tsx'
import { Icon } from '../src/kit/look/icon.tsx'
import type { LightboxMedia } from '../src/kit/media/lightbox.ts'
import { GlassLabel } from '../src/kit/player/glass-label.tsx'
import { useLivePlayer } from '../src/kit/player/live-playback.ts'
import { PlayerControls } from '../src/kit/player/player-controls.tsx'
import { useViewKeys } from '../src/kit/watch/view-keys.ts'
import { clip } from './media.ts'

const CLIPS = [
  clip('smoke-and-fig-evening', 'Lights off, wick lit'),
  clip('speckle-mug-weekdays', 'A mug for every day'),
  clip('dinner-tapers-better-light', 'Dinner looks better'),
]

export function ItemView({ defaultOpen }: { defaultOpen?: true }) {
  const [index, setIndex] = useState(0)
  const media = CLIPS[index]
  const walk = {
    index: index + 1,
    total: CLIPS.length,
    onPrev: index > 0 ? () => setIndex(index - 1) : undefined,
    onNext: index < CLIPS.length - 1 ? () => setIndex(index + 1) : undefined,
  }
  return (
    <Dialog defaultOpen={defaultOpen}>
      <DialogTrigger asChild>
        <Button>Look at three</Button>
      </DialogTrigger>
      <ViewLayout>
        <ViewHead title={media?.name} sub="Hearth candle" walk={walk} />
        {media && <Item key={media.url} media={media} walk={walk} />}
      </ViewLayout>
    </Dialog>
  )
}

type ItemProps = { media: LightboxMedia; walk: Parameters<typeof useViewKeys>[0]['walk'] }

function Item({ media, walk }: ItemProps) {
  const stage = useRef<HTMLDivElement>(null)
  const live = useLivePlayer({ src: media.url })
  useGivesWayToSound(live.video)
  useViewKeys({
    walk,
    onPlay: live.player?.toggle,
    onSound: () => live.setMuted(!live.muted),
  })
  return (
    <ViewBody>
      <ViewStage ref={stage} foot={<PlayerControls live={live} screen={stage} />}>
        <ViewMedia ratio={9 / 16}>
          {/* oxlint-disable-next-line jsx-a11y/media-has-caption */}
          <video
            ref={live.attach}
            poster={media.poster ?? undefined}
            playsInline
            aria-label={media.name}
            className="size-full"
          />
          <GlassLabel size="md" className="absolute top-3 left-3">
            Version 1
          </GlassLabel>
        </ViewMedia>
      </ViewStage>
      <ViewSide foot={<span className="text-13 text-ink-3">What follows stands here.</span>}>
        <Badge tone="blue" className="self-start">
          To review
        </Badge>
        <Button variant="primary">
          <Icon name="check" />
          Approve
        </Button>
      </ViewSide>
    </ViewBody>
  )
}
