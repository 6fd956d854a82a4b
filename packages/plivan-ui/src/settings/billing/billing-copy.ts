const STATUS: Readonly<Record<string, string>> = {
  active: 'Active',
  trialing: 'Trial',
  past_due: 'Payment due',
  unpaid: 'Unpaid',
  canceled: 'Ended',
  incomplete: 'Not paid yet',
  incomplete_expired: 'Never paid',
  paused: 'Paused',
}

/** Every text of Settings › Billing. */
export const BILLING_COPY = {
  title: 'Billing',
  loadFailed: 'Couldn’t load your billing',
  hidden: {
    title: 'Billing is not shown to you',
    sub: 'Ask whoever manages your account for the billing permission.',
  },

  planTitle: (name: string) => `${name} plan`,
  stoppedPlan: 'Your plan',
  due: {
    title: 'Your payment did not go through.',
    grace: (when: string) => `Your plan stops on ${when} unless you update your card.`,
    stopped: 'Update your card, and your plan goes on.',
  },
  status: STATUS,
  endsSoon: 'Ends soon',
  seats: 'Seats',
  seatsUsed: (used: string, limit: string) => `${used} of ${limit} used`,
  seatsNoLimit: (used: string) => `${used} used`,
  included: 'Seats included',
  subscription: 'Subscription',
  noSubscription: 'None',
  billed: 'Billing',
  ends: 'Ends on',
  nextInvoice: 'Next invoice',
  scheduled: 'Planned change',
  notConfigured: 'Payments are not set up on this server yet.',
  byHand: 'Your plan is agreed on with us. Write to us to change it.',
  noPlan: 'You have no plan yet. Write to us to get one.',
  changePlan: 'Change plan',
  invoices: 'Invoices',

  credits: {
    title: 'Credits',
    meta: (name: string, monthly: string) => `${name} · ${monthly} a month`,
    metaNoMonthly: (name: string) => `${name} · no monthly credits`,
    total: 'Credits left',
    history: 'History',
    buy: 'Buy credits',
  },
  payment: {
    title: 'Payment',
    none: 'No card yet',
    note: 'You add one when you pay',
    update: 'Update card',
    add: 'Add a card',
    card: (brand: string, last4: string) => `${brand} ending in ${last4}`,
    expires: (month: string, year: string) => `Expires ${month}/${year}`,
  },
  portal: {
    desktop: 'Your billing page is open in your browser',
    desktopNote: 'What you change there shows up here.',
    failed: 'The billing page did not open',
  },
  question: 'A question about your bill?',
}
