/** The UI text for switching, copying, deleting and previewing ads. */
export const ARRANGE_COPY = {
  cancel: 'Cancel',

  switch: {
    label: (name: string) => `${name} runs`,
    turningOn: 'Turning on',
    pausing: 'Pausing',
    onTitle: 'Turn on this ad?',
    onSub: 'It spends from the budget it shares with the ads beside it.',
    allSub: 'They spend from the budget they share with the ads beside them.',
    audience: (people: string) => `Audience: ${people}.`,
    pauseTitle: 'Pause this ad?',
    pauseSub: 'It stops spending. Its figures stay.',
    perPurchase: 'per purchase',
    turnOn: 'Turn on',
    pause: 'Pause',
    /** Explains why an ad that is turned on does not spend anything yet. */
    offAbove({ campaign, adSet }: { campaign: boolean; adSet: boolean }, ads: number) {
      const they = ads === 1 ? 'it spends' : 'they spend'
      if (campaign && adSet) {
        return `This ad set and its campaign are off, so ${they} nothing until both are on.`
      }
      return campaign
        ? `This ad set’s campaign is off, so ${they} nothing until it is on.`
        : `This ad set is off, so ${they} nothing until it is on.`
    },
  },

  groups: {
    more: (name: string) => `More for ${name}`,
    create: 'New group',
    edit: 'Edit group',
    add: 'Add campaigns',
    archive: 'Archive group',
  },
  campaigns: { move: 'Move to another group', takeOut: 'Take out of the group' },
  ads: {
    more: (name: string) => `More for ${name}`,
    stillRuns: 'Still running, pause it first',
    copy: 'Copy to another ad set',
    remove: 'Delete',
    picked: (count: number) => `${count} picked`,
    pickedLabel: 'Picked ads',
    clear: 'Clear',
  },
  copy: {
    title: 'Copy to another ad set',
    sub: (ad: string) => `The copy of “${ad}” keeps its picture and words. It starts paused.`,
    into: 'Ad set',
    choose: 'Choose an ad set',
    search: 'Find an ad set or campaign',
    noMatch: 'No ad set has this name.',
    none: 'There is no other ad set yet.',
    confirm: 'Copy ad',
    copying: 'Copying',
  },
  remove: {
    title: (count: number) => (count === 1 ? 'Delete this ad?' : `Delete ${count} ads?`),
    sub: (count: number) =>
      count === 1
        ? 'It is gone at Meta for good, with its figures.'
        : 'They are gone at Meta for good, with their figures.',
    running: 'Still running',
    confirm: (count: number) => (count === 1 ? 'Delete ad' : `Delete ${count} ads`),
  },

  placements: {
    show: 'Placements',
    title: 'How it looks',
    close: 'Close',
    loading: 'Meta is drawing the ad',
    failed: 'Couldn’t show the ad',
    unsupported: 'This ad cannot be shown here. Open its link to see it.',
    none: 'Meta shows this ad nowhere yet.',
    automatic: 'Meta chooses the places by itself. These are the usual ones.',
    open: (place: string) => `Open ${place} in your browser`,
    frame: (ad: string, place: string) => `${ad} in ${place}`,
    noFrame: 'Meta has no preview of this place.',
  },

  published: {
    label: (name: string) => `${name} runs`,
    flip: (name: string, on: boolean) => (on ? `Pause ${name}` : `Turn on ${name}`),
    on: 'On',
    off: 'Off',
    notListed: 'Not listed yet',
    open: 'Open',
    openTitle: 'Open in your browser',
    noLink: 'Meta has no link to this ad yet',
    copyLink: 'Copy link',
    copied: 'Copied',
    linkCopied: 'Link copied',
    postCopied: 'Link copied. It works once the ad has run.',
    copyFailed: 'Couldn’t copy the link. Try again.',
    noPlacements: 'Shown as soon as Meta lists the ad',
    turnOnAll: 'Turn on all',
    allTitle: (count: number) => (count === 1 ? 'Turn on this ad?' : `Turn on ${count} ads?`),
    more: (count: number) => `and ${count} more`,
    allConfirm: (count: number) => (count === 1 ? 'Turn on' : `Turn on ${count}`),
  },
}
