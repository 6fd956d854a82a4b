import { AD_SUBJECTS, type AdSubject } from '../start/ad-subjects.ts'

/** Places of the sign-in window that show a clip or a picture. The server may choose which. */
export const SIGNUP_SOLD_PLACES = ['signup-2-left', 'signup-2-big', 'signup-2-right']
export const SIGNUP_WALL_COLUMNS = [
  ['signup-3-a1', 'signup-3-a2', 'signup-3-a3'],
  ['signup-3-b1', 'signup-3-b2', 'signup-3-b3'],
  ['signup-3-c1', 'signup-3-c2', 'signup-3-c3'],
]
export const SIGNUP_RUNS_NETWORKS = ['instagram', 'tiktok', 'facebook'] as const
export type SignupNetwork = (typeof SIGNUP_RUNS_NETWORKS)[number]
export const signupRunsPlace = (network: SignupNetwork) => `signup-4-${network}`

export const ONBOARDING_PANEL_SLOTS = ['left', 'right'] as const
export const whatPanelPlace = (
  subject: AdSubject | 'none',
  slot: (typeof ONBOARDING_PANEL_SLOTS)[number],
) => `what-panel-${subject}-${slot}`
export const whatCardPlace = (subject: AdSubject) => `what-card-${subject}`

export const PHOTO_PLACE = 'signup-1-photo'
export const VIDEO_PLACE = 'signup-1-video'

/** Shown to an account that has no chats yet. */
export const GENERATE_EMPTY_PLACES = ['generate-empty-1', 'generate-empty-2', 'generate-empty-3']

const PANEL_PLACES = [...AD_SUBJECTS, 'none' as const].flatMap((subject) =>
  ONBOARDING_PANEL_SLOTS.map((slot) => whatPanelPlace(subject, slot)),
)

export const ONBOARDING_PLACE_IDS = [
  PHOTO_PLACE,
  VIDEO_PLACE,
  ...SIGNUP_SOLD_PLACES,
  ...SIGNUP_WALL_COLUMNS.flat(),
  ...SIGNUP_RUNS_NETWORKS.map(signupRunsPlace),
  ...AD_SUBJECTS.map(whatCardPlace),
  ...PANEL_PLACES,
  ...GENERATE_EMPTY_PLACES,
]

/** Places that show a still picture. */
const PICTURES: readonly string[] = [
  PHOTO_PLACE,
  whatCardPlace('place'),
  whatCardPlace('other'),
  ...GENERATE_EMPTY_PLACES,
]

export const onboardingPlaceKind = (place: string) =>
  PICTURES.includes(place) ? 'picture' : 'video'

/** Places whose clip may have a label. */
export const isLabelledOnboardingPlace = (place: string) =>
  SIGNUP_SOLD_PLACES.includes(place) || place.startsWith('what-panel-')
