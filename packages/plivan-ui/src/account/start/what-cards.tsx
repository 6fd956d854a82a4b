import { type PointerEvent, useEffect, useRef, useState } from 'react'
import { RadioGroup, RadioGroupItem } from '../../kit/fields/radio-group.tsx'
import { Badge } from '../../kit/look/badge.tsx'
import { Icon } from '../../kit/look/icon.tsx'
import { stopClip, tryPlay } from '../../kit/player/clip-player.ts'
import { cn } from '../../lib/cn.ts'
import { useReducedMotion } from '../../lib/reduced-motion.ts'
import { AUTH_COPY } from '../auth-copy.ts'
import { type PlaceMedia, useOnboardingMedia } from '../media/onboarding-media.ts'
import { whatCardPlace } from '../media/places.ts'
import { AD_SUBJECTS, type AdSubject, adSubjectSoon, isAdSubject } from './ad-subjects.ts'

interface WhatCardsProps {
  value: AdSubject | null
  onPick: (subject: AdSubject) => void
}

export const WhatCards = ({ value, onPick }: WhatCardsProps) => (
  <RadioGroup
    aria-label={AUTH_COPY.what.group}
    value={value ?? ''}
    onValueChange={(subject) => {
      if (isAdSubject(subject)) onPick(subject)
    }}
    className="grid grid-cols-2 gap-2"
  >
    {AD_SUBJECTS.map((subject) => (
      <WhatCard key={subject} what={subject} picked={subject === value} />
    ))}
  </RadioGroup>
)

function WhatCard({ what, picked }: { what: AdSubject; picked: boolean }) {
  const [pointed, setPointed] = useState(false)
  const [focused, setFocused] = useState(false)
  const media = useOnboardingMedia().of(whatCardPlace(what))
  const { title, body } = AUTH_COPY.what.options[what]
  // A subject that was picked earlier stays available.
  const soon = adSubjectSoon(what) && !picked
  const point = ({ pointerType }: PointerEvent) => setPointed(pointerType !== 'touch')

  return (
    <RadioGroupItem
      value={what}
      disabled={soon}
      onPointerEnter={point}
      onPointerLeave={() => setPointed(false)}
      onFocus={() => setFocused(true)}
      onBlur={() => setFocused(false)}
      className={cn(
        'group/what relative flex min-w-0 flex-col overflow-hidden rounded-md bg-glass-1 text-left inset-shadow-edge transition-[translate,box-shadow] duration-micro',
        'data-[state=checked]:shadow-ring-select',
        soon ? 'disabled:opacity-100' : 'motion-safe:hover:-translate-y-0.5',
      )}
    >
      <span className={cn('relative block h-12.5 w-full', soon && 'opacity-45 grayscale')}>
        {media && <CardClip media={media} playing={pointed || focused || picked} still={soon} />}
      </span>
      {soon ? (
        <Badge tone="overlay" className="absolute top-2 right-2">
          {AUTH_COPY.what.soon}
        </Badge>
      ) : (
        <span
          aria-hidden
          className="absolute top-2 right-2 grid size-5 place-items-center rounded-pill bg-black/30 text-transparent inset-ring-[1.5px] inset-ring-white/80 group-data-[state=checked]/what:bg-accent group-data-[state=checked]/what:text-white"
        >
          <Icon name="check" size={12} />
        </span>
      )}
      <span className={cn('block w-full px-2.5 pt-1 pb-1.5', soon && 'opacity-45')}>
        <span className="block truncate text-13 font-medium text-ink-1">{title}</span>
        <span className="block truncate text-11 text-ink-3">{body}</span>
      </span>
    </RadioGroupItem>
  )
}

interface CardClipProps {
  media: PlaceMedia
  playing: boolean
  still: boolean
}

const FILL = 'absolute inset-0 size-full object-cover object-[50%_62%]'

/** A still that plays its clip while the card is hovered, focused or picked. */
function CardClip({ media, playing, still }: CardClipProps) {
  const moves = !useReducedMotion() && !still
  const clip = useRef<HTMLVideoElement>(null)
  const [started, setStarted] = useState(false)
  const active = playing && moves

  useEffect(() => {
    const video = clip.current
    if (!active || !video) return
    video.muted = true
    tryPlay(video)
    return () => {
      stopClip(video, true)
      setStarted(false)
    }
  }, [active])

  return (
    <>
      <img src={media.poster} alt="" draggable={false} className={FILL} />
      {moves && media.video && (
        <video
          ref={clip}
          src={media.video}
          muted
          loop
          playsInline
          disablePictureInPicture
          aria-hidden
          tabIndex={-1}
          preload="none"
          onPlaying={() => setStarted(true)}
          className={cn(
            FILL,
            'transition-opacity duration-200',
            started ? 'opacity-100' : 'opacity-0',
          )}
        />
      )}
    </>
  )
}
