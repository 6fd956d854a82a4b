import type { OnboardingContent, OnboardingMedia } from '@plivan/contract/records/content.ts'
import { useEffect, useSyncExternalStore } from 'react'
import { api } from '../../core/api/api.ts'
import { createSignal } from '../../core/signal.ts'
import { BUILT_IN_MEDIA } from './built-in-media.ts'
import { isLabelledOnboardingPlace, ONBOARDING_PLACE_IDS, onboardingPlaceKind } from './places.ts'

const ONBOARDING_MEDIA_TIMEOUT_MS = 4000

export interface PlaceMedia {
  place: string
  source: 'server' | 'built-in'
  kind: 'video' | 'picture'
  /** Null for a picture, and for a clip that has only a still. */
  video: string | null
  poster: string
  label: string | null
}

/** The media for each place. All places are empty until loading has settled. */
export interface OnboardingMediaHandle {
  settled: boolean
  of: (place: string) => PlaceMedia | null
}

const WAITING: OnboardingMediaHandle = { settled: false, of: () => null }

/** Null for an entry that does not fit its place. */
function serverPlaceMedia(place: string, entry: OnboardingMedia): PlaceMedia | null {
  const { kind, poster, video, label } = entry
  if (kind !== onboardingPlaceKind(place) || !isWebAddress(poster)) return null
  if (kind === 'video' && !isWebAddress(video)) return null
  return {
    place,
    source: 'server',
    kind,
    video: kind === 'video' && video ? video : null,
    poster,
    label: (isLabelledOnboardingPlace(place) && label?.trim()) || null,
  }
}

const isWebAddress = (url: string | null | undefined): url is string =>
  /^https?:\/\//i.test(url ?? '')

function builtInMedia(place: string): PlaceMedia | null {
  const still = BUILT_IN_MEDIA[place]
  const kind = onboardingPlaceKind(place)
  return still ? { place, source: 'built-in', kind, video: null, ...still } : null
}

export function handleOf(content: OnboardingContent | null): OnboardingMediaHandle {
  const entries = new Map<string, OnboardingMedia>()
  for (const entry of content?.media ?? []) {
    if (!entries.has(entry.place)) entries.set(entry.place, entry)
  }
  const media = new Map(
    ONBOARDING_PLACE_IDS.map((place) => {
      const entry = entries.get(place)
      return [place, (entry && serverPlaceMedia(place, entry)) ?? builtInMedia(place)]
    }),
  )
  return { settled: true, of: (place) => media.get(place) ?? null }
}

let started = false
let handle = WAITING
const changes = createSignal()

/** Reads the clips once per page load. An answer, a failure or a timeout settles the read. */
function startOnboardingMedia() {
  if (started) return
  started = true
  const content = api.content.onboarding(AbortSignal.timeout(ONBOARDING_MEDIA_TIMEOUT_MS))
  void content
    .catch(() => null)
    .then((answer) => {
      handle = handleOf(answer)
      changes.emit()
    })
}

export function useOnboardingMedia() {
  useEffect(startOnboardingMedia, [])
  return useSyncExternalStore(changes.subscribe, () => handle)
}
