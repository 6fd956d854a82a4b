import { openFeatures } from './run-options.ts'

/** Switches of features. Operators see only those that are true; the others come later. */
export const FEATURE_LATER = openAlso(openFeatures, {
  bestSendTimes: false,
  creditPriceList: true,
  creditsLedger: true,
  topUpCredits: true,
  listScheduledSends: false,
  scheduleSend: false,
  sendNow: false,
  sendResults: false,
  occasionsCalendar: false,
  postToSocial: false,
  connectGoogle: false,
  connectTikTok: false,
  createDiscountCode: false,
  // Before this opens, flows/state/switch-ads.ts has to keep its steps with keepOwnSteps.
  retargeting: false,
  coursesAndPlaces: false,
  publishWithFacebookLogin: false,
})

/** The type for functions that receive the switches as an argument. */
export type FeatureSwitches = typeof FEATURE_LATER

/** Opens the named switches too. Names of none are left out. */
function openAlso<Switches extends object>(names: readonly string[], switches: Switches) {
  const known = names.filter((name) => Object.hasOwn(switches, name))
  return Object.assign(switches, Object.fromEntries(known.map((name) => [name, true])))
}
