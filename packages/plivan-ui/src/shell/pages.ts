import { FEATURE_LATER } from '../core/feature-later.ts'
import { ROUTES } from '../core/routes.ts'
import { lazyPart } from '../frame/lazy-part.tsx'
import type { Page } from '../frame/page.ts'
import { SHELL_COPY } from '../frame/shell-copy.ts'

const { nav } = SHELL_COPY

/**
 * Every page of the application, in the order of the rail. To add a page, add an entry here: it
 * defines the routes, the rail item, the search entry and the name in reports.
 */
export const PAGES: readonly Page[] = [
  {
    id: 'home',
    title: 'Home',
    icon: 'home',
    addresses: [ROUTES.home, '/home', '/home/:sub'],
    part: lazyPart(async () => (await import('./platform-home.tsx')).PlatformHome),
    rail: {},
    search: {
      place: 1,
      text: 'Today’s suggestions and how marketing is doing',
      keys: 'home dashboard today',
    },
    onAds: { search: { text: 'Start an ad, and see what works this week' } },
  },
  {
    id: 'tasks',
    title: nav.tasks,
    icon: 'ai-create',
    addresses: [ROUTES.tasks, ROUTES.tasksNew, '/generate/:id'],
    formerly: {
      '/tasks': ROUTES.tasks,
      '/tasks/new': ROUTES.tasksNew,
      '/tasks/:id': ROUTES.task,
      '/tickets/:id': ROUTES.task,
    },
    part: lazyPart(async () => (await import('../tasks/chats/tasks-route.tsx')).TasksRoute),
    rail: { countTitle: 'To answer or to review in your chats' },
    search: {
      place: 3,
      text: 'Your chats · ask for a video or an image, or recreate one that worked',
      keys: 'ai create chat new chat recreate tasks chats tickets todo videos that worked playground',
    },
    onAds: {
      title: nav.generate,
      icon: 'generate',
      search: {
        text: 'Your chats · ask for a video or an image; what they made is in the Library',
        keys: 'generate ai create chat new chat tasks chats tickets todo library playground',
      },
    },
  },
  {
    id: 'projects',
    title: 'Projects',
    icon: 'folder',
    addresses: [ROUTES.tasksProjects, '/generate/p/:id'],
    formerly: {
      '/tasks/projects': ROUTES.tasksProjects,
      '/tasks/projects/:id': ROUTES.project,
    },
    part: lazyPart(
      async () => (await import('../tasks/projects/projects-route.tsx')).ProjectsRoute,
    ),
    search: {
      place: 4,
      text: 'Your projects · the chats filed under each',
      keys: 'projects project folder chats new project',
    },
  },
  {
    id: 'library',
    title: 'Library',
    icon: 'layers',
    addresses: [ROUTES.library, ROUTES.libraryApprove, ROUTES.libraryPending],
    over: [ROUTES.libraryReview, '/library/review/:variantId', '/library/text/:assetId'],
    part: lazyPart(async () => (await import('./library-with-editor.tsx')).LibraryWithEditor),
    rail: { countTitle: 'Videos, pictures and key frames for you to review' },
    search: {
      place: 5,
      text: 'Ready-made and generated creatives',
      keys: 'library creatives assets',
    },
  },
  {
    id: 'plivan',
    title: 'Plivan',
    icon: 'sparkle',
    addresses: [ROUTES.plivan, ROUTES.plivanAdd, '/plivan/:productId'],
    part: lazyPart(async () => (await import('../wizard/plivan-page.tsx')).PlivanPage),
    rail: { title: 'Plivan, make videos and pictures step by step' },
    search: {
      place: 2,
      title: 'Creative plivan',
      text: 'Make videos and images from your product photos',
      keys: 'plivan creative',
    },
  },
  {
    id: 'brands',
    title: 'Brands',
    icon: 'tag',
    addresses: [ROUTES.brands],
    formerly: { '/brands/*': ROUTES.brands },
    part: lazyPart(async () => (await import('../brands/page/brands-page.tsx')).BrandsPage),
    only: 'company',
    rail: { title: 'Your brands and their products' },
    search: {
      place: 6,
      text: 'Your brands, with the look of their websites',
      keys: 'brands brand logo website look',
    },
  },
  {
    id: 'products',
    title: 'Products',
    icon: 'package',
    addresses: [ROUTES.products],
    part: lazyPart(
      async () => (await import('../brands/new-products/new-products-page.tsx')).NewProductsPage,
    ),
    only: 'productAds',
    rail: { title: 'New products to advertise' },
  },
  {
    id: 'campaigns',
    title: 'Campaigns',
    icon: 'megaphone',
    addresses: [
      ROUTES.campaigns,
      ROUTES.campaignsReview,
      ROUTES.campaignsActivity,
      ROUTES.campaignsNew,
      '/campaigns/:group',
      '/campaigns/:group/:campaign',
      '/campaigns/:group/:campaign/:adset',
    ],
    formerly: {
      '/campaigns/history': ROUTES.campaignsActivity,
      '/campaigns/attention': ROUTES.campaignsReview,
      '/campaigns/creative': ROUTES.campaigns,
      '/campaigns/creative/:group': ROUTES.campaignGroup,
      '/campaigns/creative/:group/:campaign': ROUTES.campaign,
      '/campaigns/creative/:group/:campaign/:adset': ROUTES.adSet,
    },
    part: lazyPart(async () => (await import('./campaigns-with-picker.tsx')).CampaignsWithPicker),
    rail: {},
    search: {
      place: 7,
      text: 'Dashboard and Creative management for your Meta ads',
      keys: 'campaigns meta ads dashboard creative management',
    },
  },
  {
    id: 'data',
    title: 'Data',
    icon: 'chart',
    addresses: [ROUTES.data],
    // The dialogs for asking a question and for adding to the board open over the page.
    over: ['/data/:sub'],
    part: lazyPart(async () => (await import('../data/page/data-page.tsx')).DataPage),
    rail: {},
    search: {
      place: 9,
      text: 'How marketing did · boards · ask AI',
      keys: 'data numbers analytics boards',
    },
  },
  {
    id: 'retargeting',
    title: 'Retargeting',
    icon: 'target',
    addresses: [
      ROUTES.retargeting,
      ROUTES.retargetingNew,
      ROUTES.retargetingForm,
      '/retargeting/:flowId',
    ],
    formerly: { '/retargeting/*': ROUTES.retargeting },
    only: 'company',
    // While the flows are switched off, none of their code or data is loaded.
    part: lazyPart(async () =>
      FEATURE_LATER.retargeting
        ? (await import('../flows/page/retargeting-page.tsx')).RetargetingPage
        : (await import('../flows/page/retargeting-soon.tsx')).RetargetingSoon,
    ),
    rail: { countTitle: 'Flows that are off' },
    search: {
      place: 8,
      text: 'Abandoned checkout, back in stock, win-back, ads',
      keys: 'retargeting email sms flows automation ads',
    },
    soon: {
      feature: 'retargeting',
      text: 'Coming soon · abandoned checkout, back in stock, win-back',
    },
  },
  {
    id: 'calendar',
    title: 'Calendar',
    icon: 'calendar',
    addresses: [ROUTES.calendar, ROUTES.calendarNew, ROUTES.calendarPost, '/calendar/:itemId'],
    part: lazyPart(async () => (await import('../calendar/calendar-page.tsx')).CalendarPage),
  },
  {
    id: 'settings',
    title: 'Settings',
    icon: 'settings',
    to: ROUTES.settingsAccount,
    addresses: [],
    formerly: {
      [ROUTES.settings]: ROUTES.settingsAccount,
      '/settings/brand': ROUTES.settingsAccount,
      '/rules': ROUTES.settingsRules,
    },
    part: lazyPart(async () => (await import('../settings/settings-layout.tsx')).SettingsLayout),
    sections: [
      {
        addresses: [ROUTES.settingsAccount],
        part: lazyPart(
          async () => (await import('../settings/account/settings-account.tsx')).SettingsAccount,
        ),
      },
      {
        addresses: [ROUTES.settingsProducts],
        part: lazyPart(
          async () => (await import('../settings/products/settings-products.tsx')).SettingsProducts,
        ),
      },
      {
        // The dialog for connecting Meta opens over the connections.
        addresses: [ROUTES.settingsConnections, ROUTES.settingsMetaConnect],
        part: lazyPart(
          async () =>
            (await import('../settings/connections/settings-connections.tsx')).SettingsConnections,
        ),
      },
      {
        addresses: [ROUTES.settingsMeta],
        part: lazyPart(
          async () => (await import('../settings/connections/settings-meta.tsx')).SettingsMeta,
        ),
      },
      {
        addresses: [ROUTES.settingsTeam],
        only: 'company',
        part: lazyPart(
          async () => (await import('../settings/team/settings-team.tsx')).SettingsTeam,
        ),
      },
      {
        addresses: [ROUTES.settingsRules],
        only: 'company',
        part: lazyPart(async () => (await import('../settings/rules/rules-page.tsx')).RulesPage),
      },
      {
        addresses: [ROUTES.settingsBilling],
        part: lazyPart(
          async () => (await import('../settings/billing/settings-billing.tsx')).SettingsBilling,
        ),
      },
    ],
    rail: { atFoot: true },
    search: {
      place: 10,
      text: 'Your account, your products, connections, team, billing',
      keys: 'settings account email password plan integrations connections products ask before spending credits always allow stops on the way reviews approve plan run without stops',
    },
    onAds: { search: { text: 'Your account, your products, connections, billing' } },
  },
]
