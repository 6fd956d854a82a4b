import type { Platform } from '@plivan/contract/records/session.ts'
import { ROUTES } from '../../core/routes.ts'
import { chatPageName, settingsSectionShown } from '../../frame/face.ts'
import { pathHidden } from '../../frame/pages.ts'
import { ASSISTANT_OPEN_SCREENS_MAX, CARD_BUTTONS_MAX } from '../assistant-constants.ts'
import type { CardButton, ReplyCard } from './reply-card.ts'

interface Screen {
  id: string
  name: string
  /** Describes the screen's purpose and how to use it. The server answers questions from this text. */
  text: string
  route: string
}

const inSettings = (name: string) => `Settings › ${name}`

const screensOf = (platform: Platform): Screen[] => [
  {
    id: 'home',
    name: 'Home',
    text: 'What needs you today, and how the shop is doing.',
    route: ROUTES.home,
  },
  {
    id: 'chats',
    name: chatPageName(platform),
    text: 'Ask for videos and pictures in a chat. Answer its questions, approve the plan with its price, then review what was made. Earlier chats are listed at the left.',
    route: ROUTES.tasks,
  },
  {
    id: 'projects',
    name: 'Projects',
    text: 'Keeps chats that belong together.',
    route: ROUTES.tasksProjects,
  },
  {
    id: 'plivan',
    name: 'Plivan',
    text: 'Build a video or a picture step by step: choose a product, a kind and a script, then see the price.',
    route: ROUTES.plivan,
  },
  {
    id: 'library',
    name: 'Library',
    text: 'Everything that was made or uploaded. Open a video and press “Open editor” to put text, captions or stickers on it, or to cut and crop it. Select several to download them or to send them to a campaign.',
    route: ROUTES.library,
  },
  {
    id: 'campaigns',
    name: 'Campaigns',
    text: 'The ads at Meta in groups, campaigns and ad sets. Change a budget by pressing it. Switch ads on and off in their ad set. Publish creatives from the list of an ad set.',
    route: ROUTES.campaigns,
  },
  {
    id: 'calendar',
    name: 'Calendar',
    text: 'Shows day by day which campaigns run.',
    route: ROUTES.calendar,
  },
  {
    id: 'data',
    name: 'Data',
    text: 'What the ads cost and brought in over any days, with charts and questions to ask.',
    route: ROUTES.data,
  },
  {
    id: 'brands',
    name: 'Brands',
    text: 'The brands with their logos, websites and products.',
    route: ROUTES.brands,
  },
  {
    id: 'account',
    name: inSettings('Account'),
    text: 'Change the name, email address, logo or password, or delete the account.',
    route: ROUTES.settingsAccount,
  },
  {
    id: 'products',
    name: inSettings('Products'),
    text: 'Add a product, change its price or stock, or delete it.',
    route: ROUTES.settingsProducts,
  },
  {
    id: 'connections',
    name: inSettings('Connections'),
    text: 'Connect Meta and the shop, or check a connection.',
    route: ROUTES.settingsConnections,
  },
  {
    id: 'billing',
    name: inSettings('Billing'),
    text: 'The plan, its payments, cards and invoices. Change or end the plan here.',
    route: ROUTES.settingsBilling,
  },
  {
    id: 'team',
    name: inSettings('Team'),
    text: 'Who works in this account, and who approves changes at Meta. Invite or add colleagues here.',
    route: ROUTES.settingsTeam,
  },
  {
    id: 'rules',
    name: inSettings('Rules'),
    text: 'What every new creative must keep to, for all products or for one.',
    route: ROUTES.settingsRules,
  },
]

/** The screens that an account has. */
export const appScreens = (platform: Platform) =>
  screensOf(platform).filter(
    ({ id, route }) => !pathHidden(route, platform) && settingsSectionShown(id, platform),
  )

const openButton = ({ name, route }: Screen): CardButton => ({
  label: `Open ${name}`,
  style: 'ghost',
  route,
})

/** Adds buttons for the screens that an answer names. */
export function withScreens(
  card: ReplyCard | undefined,
  ids: readonly string[],
  platform: Platform,
): ReplyCard | undefined {
  const own = card?.buttons ?? []
  if (card?.handover || own.some(({ action }) => action?.type === 'generate')) return card
  const screens = appScreens(platform)
  const opening = [...new Set(ids)]
    .flatMap((id) => screens.find((screen) => screen.id === id) ?? [])
    .map(openButton)
    .filter(({ route, label }) => !own.some((one) => one.route === route || one.label === label))
    .slice(0, ASSISTANT_OPEN_SCREENS_MAX)
  if (opening.length === 0) return card
  const hasPrimary = own.some(({ style }) => style === 'primary')
  const [first, ...others] = opening
  const shown =
    first && !hasPrimary ? [{ ...first, style: 'primary' } as const, ...others] : opening
  return { ...card, buttons: [...own, ...shown].slice(0, CARD_BUTTONS_MAX) }
}
