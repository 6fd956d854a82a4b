import type { Platform } from '@plivan/contract/records/session.ts'
import { FEATURE_LATER, type FeatureSwitches } from '../../core/feature-later.ts'
import { ROUTES } from '../../core/routes.ts'
import { chatPageName, enterpriseModulesShown, generateFace, pathHidden } from '../../frame/face.ts'
import type { IconName } from '../../kit/icon.tsx'

export interface SearchEntry {
  /** "Actions", "Pages" or the name of the chats page. */
  group: string
  ico: IconName
  title: string
  desc: string
  route: string
  /** Further words to be found by; never shown. */
  keys: string
  action?: 'tour'
  archived?: true
}

export const ACTIONS = 'Actions'
export const PAGES = 'Pages'

/** Stands for the address of an ad set, which is only known with the campaigns. */
export const PUBLISH_ACTION_PLACEHOLDER = '/campaigns/:group/:campaign/:adset'

type Row = [
  ico: IconName,
  title: string,
  desc: string,
  route: string,
  keys: string,
  action?: 'tour',
]

const entriesOf = (group: string, rows: Row[]): SearchEntry[] =>
  rows.map(([ico, title, desc, route, keys, action]) => ({
    group,
    ico,
    title,
    desc,
    route,
    keys,
    ...(action && { action }),
  }))

const ALL_STATIC_ENTRIES = [
  ...entriesOf(ACTIONS, [
    [
      'video',
      'Create a video creative',
      'Pick a product and a theme; the plivan makes the versions.',
      ROUTES.plivan,
      'video creative reel ad make plivan',
    ],
    [
      'image',
      'Make product images',
      'Hands holding, flat lay, lifestyle, plivan.',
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
      'Email 1 h later, SMS the next day, 10% off after 3 days.',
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
      '“Which product sells best after a video?”',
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
  ]),
  ...entriesOf(PAGES, [
    [
      'home',
      'Home',
      'Today’s suggestions and how marketing is doing',
      ROUTES.home,
      'home dashboard today',
    ],
    [
      'sparkle',
      'Creative plivan',
      'Make videos and images from your product photos',
      ROUTES.plivan,
      'plivan creative',
    ],
    [
      'ai-create',
      'AI create',
      'Your chats · ask for a video or an image, or recreate one that worked',
      ROUTES.tasks,
      'ai create chat new chat recreate tasks chats tickets todo videos that worked playground',
    ],
    [
      'folder',
      'Projects',
      'Your projects · the chats filed under each',
      ROUTES.tasksProjects,
      'projects project folder chats new project',
    ],
    [
      'layers',
      'Library',
      'Ready-made and generated creatives',
      ROUTES.library,
      'library creatives assets',
    ],
    [
      'tag',
      'Brands',
      'Your brands, with the look of their websites',
      ROUTES.brands,
      'brands brand logo website look',
    ],
    [
      'megaphone',
      'Campaigns',
      'Dashboard and Creative management for your Meta ads',
      ROUTES.campaigns,
      'campaigns meta ads dashboard creative management',
    ],
    [
      'target',
      'Retargeting',
      'Abandoned checkout, back in stock, win-back, ads',
      ROUTES.retargeting,
      'retargeting email sms flows automation ads',
    ],
    [
      'chart',
      'Data',
      'How marketing did · boards · ask AI',
      ROUTES.data,
      'data numbers analytics boards',
    ],
    [
      'settings',
      'Settings',
      'Your account, your products, connections, team, billing',
      ROUTES.settings,
      'settings account email password plan integrations connections products ask before spending credits always allow stops on the way reviews approve plan run without stops',
    ],
  ]),
]

const RETARGETING_SOON_DESC = 'Coming soon · abandoned checkout, back in stock, win-back'
const PERSONAL_SETTINGS_DESC = 'Your account, your products, connections, billing'

/** The actions and pages of a face, as that face calls them. */
export function staticSearchEntries(
  platform: Platform,
  flags: Pick<FeatureSwitches, 'retargeting'> = FEATURE_LATER,
) {
  const entries = ALL_STATIC_ENTRIES.filter(({ route }) => !pathHidden(route, platform)).map(
    (entry) => ({ ...entry, ...(generateFace(platform) && generateWords(entry, platform)) }),
  )
  return entries
    .filter(({ route }) => flags.retargeting || !route.startsWith(`${ROUTES.retargeting}/`))
    .map((entry) => {
      if (entry.route === ROUTES.retargeting && !flags.retargeting) {
        return { ...entry, desc: RETARGETING_SOON_DESC }
      }
      const isPersonal = entry.route === ROUTES.settings && !enterpriseModulesShown(platform)
      return isPersonal ? { ...entry, desc: PERSONAL_SETTINGS_DESC } : entry
    })
}

/** What is called otherwise where the chats page makes nothing but ads. */
function generateWords({ route, title }: SearchEntry, platform: Platform): Partial<SearchEntry> {
  if (route === ROUTES.home && title === 'Home') {
    return { desc: 'Start an ad, and see what works this week' }
  }
  if (route === ROUTES.tasks) {
    return {
      ico: 'generate',
      title: chatPageName(platform),
      desc: 'Your chats · ask for a video or an image; what they made is in the Library',
      keys: 'generate ai create chat new chat tasks chats tickets todo library playground',
    }
  }
  if (route === ROUTES.tasksNew) {
    return {
      ico: 'generate',
      desc: 'Say what you want made in your own words · approve the plan.',
      keys: 'task chat ticket write brief plan todo generate video image playground',
    }
  }
  return {}
}
