import { NUMBER_QUESTIONS } from '@plivan/contract/questions.ts'
import type { Platform } from '@plivan/contract/records/session.ts'
import { FEATURE_LATER, type FeatureSwitches } from '../../core/feature-later.ts'
import { ROUTES } from '../../core/routes.ts'
import { enterpriseModulesShown, generateFace } from '../../frame/face.ts'
import { addressOf, allPages, isOffered, pageForPlatform, pathHidden } from '../../frame/pages.ts'
import type { IconName } from '../../kit/look/icon.tsx'

export interface SearchEntry {
  /** "Actions", "Pages" or the name of the chats page. */
  group: string
  ico: IconName
  title: string
  desc: string
  route: string
  /** Additional search keywords, which are never shown. */
  keys: string
  action?: 'tour'
  archived?: true
}

export const ACTIONS = 'Actions'
export const PAGES = 'Pages'

/** Replaced with the address of an ad set, which is known only once the campaigns are loaded. */
export const PUBLISH_ACTION_PLACEHOLDER = '/campaigns/:group/:campaign/:adset'

type Row = [
  ico: IconName,
  title: string,
  desc: string,
  route: string,
  keys: string,
  action?: 'tour',
]

const ACTION_ROWS: Row[] = [
  [
    'video',
    'Create a video creative',
    'Pick a product and a theme; Plivan makes the versions.',
    ROUTES.plivan,
    'video creative reel ad make plivan',
  ],
  [
    'image',
    'Make product images',
    'Hands holding, flat lay, lifestyle.',
    ROUTES.plivan,
    'image photo picture scene make plivan',
  ],
  [
    'megaphone',
    'Upload a creative to a campaign',
    'Choose a creative and where it should run.',
    ROUTES.campaigns,
    'campaign upload meta ads run',
  ],
  [
    'wand',
    'Create a campaign automatically',
    'Goal and budget; Zorvel Marketing picks the creatives.',
    ROUTES.campaignsNew,
    'campaign create automatic ads budget',
  ],
  [
    'package',
    'Turn on Back in stock',
    'Email the people who looked at a product while it was sold out.',
    ROUTES.flow('rt-back'),
    'back in stock restock email flow',
  ],
  [
    'mail',
    'Bring back abandoned checkouts',
    'Email 1 h later, SMS the next day.',
    ROUTES.flow('rt-checkout'),
    'abandoned checkout cart recover email sms',
  ],
  [
    'layout',
    'Edit the sign-up form',
    'The popup that collects emails and phone numbers.',
    ROUTES.retargetingForm,
    'signup form popup subscribers',
  ],
  [
    'ai-create',
    'Start a chat',
    'Say what you want made in your own words, or recreate a video that worked · approve the plan.',
    ROUTES.tasksNew,
    'task chat ticket write brief plan todo recreate video template playground',
  ],
  [
    'chart',
    'Ask about your numbers',
    `“${NUMBER_QUESTIONS.bestProduct}”`,
    ROUTES.dataSub('ask'),
    'ask ai numbers why data question',
  ],
  [
    'upload',
    'Publish a creative into an ad set',
    'It goes on the publish list with the words prefilled from the live ad.',
    PUBLISH_ACTION_PLACEHOLDER,
    'add ad upload adset headline primary text publish',
  ],
  [
    'flag',
    'Take the tour',
    '1 minute: where to start, what is where.',
    ROUTES.home,
    'tour help guide walkthrough',
    'tour',
  ],
]

/** The actions and pages that are available to an account, worded for its platform. */
export const staticSearchEntries = (
  platform: Platform,
  flags: FeatureSwitches = FEATURE_LATER,
): SearchEntry[] => [...actionEntries(platform, flags), ...pageEntries(platform, flags)]

const actionEntries = (platform: Platform, flags: FeatureSwitches) =>
  ACTION_ROWS.map(([ico, title, desc, route, keys, action]) => ({
    group: ACTIONS,
    ico,
    title,
    desc,
    route,
    keys,
    ...(action && { action }),
    ...(route === ROUTES.tasksNew && generateFace(platform) && START_AN_AD),
  })).filter(
    ({ route }) =>
      !pathHidden(route, platform) &&
      (flags.retargeting || !route.startsWith(`${ROUTES.retargeting}/`)),
  )

/** The entry for a new chat on platforms where chats only make ads. */
const START_AN_AD = {
  ico: 'generate',
  desc: 'Say what you want made in your own words · approve the plan.',
  keys: 'task chat ticket write brief plan todo generate video image playground',
} as const

function pageEntries(platform: Platform, flags: FeatureSwitches) {
  // The page for product ads has no search entry.
  const account = { company: enterpriseModulesShown(platform), productAds: false }
  return allPages()
    .filter((page) => isOffered(page, account))
    .map((page) => pageForPlatform(page, platform))
    .flatMap((page) => (page.search ? { ...page, search: page.search } : []))
    .sort((a, b) => a.search.place - b.search.place)
    .map((page) => ({
      group: PAGES,
      ico: page.icon,
      title: page.search.title ?? page.title,
      desc: page.soon && !flags[page.soon.feature] ? page.soon.text : page.search.text,
      route: addressOf(page),
      keys: page.search.keys,
    }))
}
