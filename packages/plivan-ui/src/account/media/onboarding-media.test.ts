import type { OnboardingMedia } from '@plivan/contract/records/content.ts'
import { expect, test } from 'vitest'
import { handleOf } from './onboarding-media.ts'
import { ONBOARDING_PLACE_IDS } from './places.ts'

const clip = (place: string, more: Partial<OnboardingMedia> = {}): OnboardingMedia => ({
  place,
  kind: 'video',
  video: 'https://media.example/a.mp4',
  poster: 'https://media.example/a.webp',
  label: ' Mug ',
  ...more,
})

test('every place has a picture, even without an answer from the server', () => {
  const { of } = handleOf(null)
  expect(ONBOARDING_PLACE_IDS.filter((place) => !of(place))).toEqual([])
})

test('only the first entry for a place is used, and only if it fits the place', () => {
  const { of } = handleOf({
    media: [
      clip('signup-2-left'),
      clip('signup-1-video', { kind: 'picture' }),
      clip('signup-1-video'),
      clip('signup-3-a1'),
      clip('signup-2-big', { label: '  ' }),
      clip('signup-2-right', { video: 'javascript:alert(1)' }),
    ],
  })
  expect(of('signup-2-left')).toMatchObject({ source: 'server', label: 'Mug' })
  expect(of('signup-1-video')?.source).toBe('built-in')
  expect(of('signup-3-a1')).toMatchObject({ source: 'server', label: null })
  expect(of('signup-2-big')).toMatchObject({ source: 'server', label: null })
  expect(of('signup-2-right')?.source).toBe('built-in')
})
