import { plural } from '../../lib/words.ts'

/** The messages about changes at Meta. */
export const OPERATIONS_COPY = {
  trial: 'This was only a trial, so nothing changed at Meta.',
  notMade: 'Meta changed nothing. Try again.',
  undone: 'Taken back',

  account: {
    unread: (reason: string) =>
      `Your ad account could not be read, so nothing was changed. ${reason}`,
    changedSince: 'Somebody has changed this since, so it stays as it is.',
    copyNeedsTickets: 'This server cannot copy ads yet.',
  },

  budget: {
    what: (name: string, money: string) => `${money} a day for “${name}”`,
    changed: (name: string, money: string) => `${name} · ${money} a day`,
    partly: (name: string, changed: number, all: number, reason: string) =>
      `${name} · changed ${changed} of ${all} ad sets. ${reason}`,
    logged: (money: string) => `Budget changed to ${money} a day`,
    gone: 'This campaign is no longer in your ad account.',
    otherByNow: (name: string, money: string) =>
      `Somebody has changed the budget of “${name}” to ${money} a day meanwhile, so it stays as it is.`,
    zero: 'A budget must be more than zero.',
    tooLarge: (most: string) => `A budget can be ${most} a day at most.`,
  },

  switch: {
    what: (names: readonly string[], on: boolean) =>
      `${on ? 'Turning on' : 'Pausing'} “${names.join('”, “')}”`,
    on: (name: string) => `${name} is on · Meta applies it within minutes`,
    paused: (name: string) => `${name} is paused · Meta applies it within minutes`,
    turnedOn: (count: number) => `Turned on ${plural(count, 'ad')}`,
    pausedSome: (count: number) => `Paused ${plural(count, 'ad')}`,
    soon: 'Meta applies it within minutes',
    failed: (names: readonly string[], on: boolean) =>
      `${names.join(', ')} could not be ${on ? 'turned on' : 'paused'}`,
    loggedOn: (name: string) => `Turned on ${name}`,
    loggedOff: (name: string) => `Paused ${name}`,
    notAnswered: 'Meta did not say whether it is on',
    notAnsweredOff: 'Meta did not say whether it is paused',
  },

  deleted: {
    done: (count: number) => `${plural(count, 'ad')} deleted`,
    stillRun: (names: readonly string[]) =>
      names.length === 1
        ? `“${names[0]}” still runs. Pause it first.`
        : `“${names.join('”, “')}” still run. Pause them first.`,
  },
  copied: {
    what: (ad: string, adSet: string) => `The copy of “${ad}” in “${adSet}”`,
    done: (ad: string, adSet: string) => `${ad} copied to ${adSet} · It starts paused`,
    logged: (ad: string, adSet: string) => `${ad} copied to ${adSet}`,
    same: 'The ad is in this ad set already. Choose another one.',
  },

  campaign: {
    what: (name: string) => `The new campaign “${name}”`,
    creating: (name: string) => `Creating campaign “${name}”`,
    created: (name: string) => `Campaign “${name}” created`,
    logged: 'Campaign created',
    exists: (name: string, status: string) =>
      `There is a campaign “${name}” already. It is ${status}.`,
    withoutAdSet: (reason = '') =>
      `Meta made the campaign, but not its first ad set. Try again, or open it to add one. ${reason}`.trim(),
    unread: 'Your campaigns could not be read, so nothing was made. Try again.',
  },
  adSet: {
    what: (name: string, campaign: string) => `The new ad set “${name}” in “${campaign}”`,
    created: 'Ad set created',
    logged: (name: string) => `Ad set ${name} created`,
  },
  group: {
    gone: 'Somebody has archived this group meanwhile.',
    created: (name: string) => `Group “${name}” created`,
    saved: 'Group saved',
    archived: (name: string) => `Group “${name}” archived · Its campaigns go on`,
    moved: (campaign: string) => `${campaign} moved`,
    added: (count: number) => `${plural(count, 'campaign')} added`,
    takenOut: (campaign: string) => `${campaign} taken out of its group`,
  },
}
