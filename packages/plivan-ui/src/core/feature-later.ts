import { openFeatures } from './run-options.ts'

/** Feature switches. Operators see only the features that are true. */
export const FEATURE_LATER = switchOn(openFeatures, {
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
  // Before turning this on, make flows/state/switch-ads.ts keep its steps with keepOwnSteps.
  retargeting: false,
  coursesAndPlaces: false,
  publishWithFacebookLogin: false,
})

/** The type for functions that receive the switches as an argument. */
export type FeatureSwitches = typeof FEATURE_LATER

/** Also turns on the named switches. Ignores unknown names. */
function switchOn<Switches extends object>(names: readonly string[], switches: Switches) {
  const known = names.filter((name) => Object.hasOwn(switches, name))
  return Object.assign(switches, Object.fromEntries(known.map((name) => [name, true])))
}
