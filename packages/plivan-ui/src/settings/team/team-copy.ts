/** The texts of Settings › Team. */
export const TEAM_COPY = {
  title: 'Team',
  loadFailed: 'Couldn’t load your team',
  people: 'People',
  seats: (used: string, limit: string) => `${used} of ${limit} seats`,
  members: (total: string) => (total === '1' ? '1 person' : `${total} people`),
  emptyTitle: 'Nobody is here yet',
  showing: (shown: string, total: string) => `${shown} of ${total} shown`,
  suspended: 'suspended',
  roles: { owner: 'Owner', admin: 'Admin', member: 'Member' },
  invite: {
    title: 'Add or remove people',
    sub: 'On the website, together with their roles',
    button: 'Manage team',
  },
  includes: (plan: string, seats: number) => `${plan} includes ${seats} seats.`,
  membersCan: 'Members can make and edit everything; only what you choose here needs a second yes.',
}

/** The texts of the card for changes at Meta that need an approval. */
export const POLICY_COPY = {
  title: 'What needs a second yes',
  loadFailed: 'Couldn’t load what needs a second yes',
  meta: 'Nobody is notified, so members have to ask',
  rules: {
    publish: { title: 'Publishing an ad', sub: 'Each ad, before it goes to Meta' },
    campaign: { title: 'A new campaign', sub: 'With its budget and its dates' },
    flow: { title: 'Turning on a flow', sub: 'Before the first message goes out' },
    budget: { title: 'Raising a budget', sub: 'Smaller steps go through at once' },
  },
  budget: {
    before: 'by more than',
    after: 'a day',
    label: 'The largest raise that needs no approval',
    every: 'Every change of a budget waits',
    notANumber: 'Write an amount such as 20 or 12.50.',
    tooLarge: (max: string) => `Write at most ${max}.`,
  },
  who: 'Who says yes',
  whoMay: {
    owner: 'Only the owner',
    admin: 'Admins and the owner',
    member: 'Everybody',
  },
  locked: {
    owner: 'Only the owner can change this.',
    admin: 'Only admins and the owner can change this.',
  },
  saveFailed: 'That could not be saved.',
}
