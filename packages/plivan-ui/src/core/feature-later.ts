/** Switches of features. Operators see only those that are true; the others come later. */
export const FEATURE_LATER = {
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
  retargeting: false,
  coursesAndPlaces: false,
  assistant: false,
  tour: false,
  publishWithFacebookLogin: false,
}

/** The type for functions that receive the switches as an argument. */
export type FeatureSwitches = typeof FEATURE_LATER
