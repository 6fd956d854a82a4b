/** Features that are built; only those that are true are open to operators. */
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
  publishWithFacebookLogin: false,
}

/** For what takes the switches handed in. */
export type FeatureSwitches = typeof FEATURE_LATER
