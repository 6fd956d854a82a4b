/** The UI text of the forms for new campaigns, ad sets and groups. */
export const FORMS_COPY = {
  cancel: 'Cancel',
  aDay: 'a day',
  budget: {
    label: 'Budget',
    notAnAmount: 'Write an amount, like 12.50.',
  },
  where: {
    label: 'Where',
    choices: [
      { value: 'meta', label: 'Meta chooses' },
      { value: 'both', label: 'Both' },
      { value: 'instagram', label: 'Instagram' },
      { value: 'facebook', label: 'Facebook' },
    ],
  },

  campaign: {
    title: 'New campaign',
    sub: 'It starts with one empty ad set. Nothing is spent before you turn an ad on.',
    what: 'What it sells',
    choose: 'Choose a product',
    search: 'Find a product or group',
    noMatch: 'No product or group has this name.',
    noProducts:
      'There is no product yet. Press “New group” in Campaigns, or “Choose a product” in the menu of a video in the Library.',
    group: 'Group',
    missing: 'Choose what the campaign sells.',
    exists: (name: string) =>
      `There is a campaign called “${name}” already. Add an ad set to it, or make a group with another name for a second one.`,
    named: (name: string) => `The campaign is called “${name}”.`,
    namedIn: (name: string, group: string) =>
      `The campaign is called “${name}” and joins the group ${group}.`,
    goal: 'Goal',
    goals: [
      { value: 'OUTCOME_SALES', icon: 'dollar', title: 'Sales', sub: 'People who buy' },
      { value: 'OUTCOME_TRAFFIC', icon: 'link', title: 'Visits', sub: 'People who look' },
      { value: 'OUTCOME_AWARENESS', icon: 'eye', title: 'Awareness', sub: 'As many as possible' },
    ],
    aWeek: (money: string) => `${money} a week`,
    atMost: 'at most.',
    cheapest: (money: string, ad: string) =>
      `Your cheapest purchase so far cost ${money}, with “${ad}”.`,
    create: 'Create campaign',
  },

  adSet: {
    title: 'New ad set',
    sub: (campaign: string) => `In ${campaign}. Who sees these ads, and for how much a day.`,
    subNoBudget: (campaign: string) =>
      `In ${campaign}, which holds the budget. Who sees these ads.`,
    name: 'Name',
    nameMissing: 'Give the ad set a name.',
    create: 'Create ad set',
    creating: 'Creating',
    countries: {
      label: 'Countries',
      help: 'Dashed ones come from your other ad sets and your brand.',
      other: 'Other, like DE',
      add: (country: string) => `Add ${country}`,
      remove: (country: string) => `Remove ${country}`,
      unknown: 'Write the two letters of a country, like DE.',
      full: (most: number) => `An ad set can have ${most} countries at most.`,
    },
    ages: {
      label: 'Age',
      to: 'to',
      from: 'Youngest',
      upTo: 'Oldest',
      outside: 'Ages go from 18 to 65.',
      order: 'The first age must be the lower one.',
    },
    audience: {
      label: 'Audience',
      meta: 'Let Meta find them',
      metaSub: 'Learns from who buys',
      best: (money: string) => `Yours · ${money} a purchase, the cheapest`,
      people: (count: string) => `Yours · ${count} people`,
      yours: 'Yours',
      failed: 'Couldn’t load your audiences',
      tryAgain: 'Try again',
    },
  },

  group: {
    newTitle: 'New group',
    newSub: 'Keeps campaigns together here. Nothing changes at Meta.',
    editTitle: 'Edit group',
    editSub: 'Nothing changes at Meta.',
    name: 'Name',
    nameMissing: 'Give the group a name.',
    link: 'Link',
    linkHelp: 'Where its first ads lead. Later ones lead where the running ad does.',
    linkPlaceholder: 'yourshop.com/candles',
    linkWrong: 'Write a web address, like yourshop.com/candles.',
    campaigns: 'Campaigns',
    create: 'Create group',
    createAndAdd: 'Create and add a campaign',
    save: 'Save',
    saving: 'Saving',
    search: 'Find a campaign',
    tick: (name: string) => `Pick ${name}`,
    noMatch: (search: string) => `No campaign is called “${search}”.`,

    addTitle: 'Add campaigns',
    addSub: (group: string) => `They move into ${group}. Nothing changes at Meta.`,
    addNone: 'Every campaign has a group already',
    add: (count: number) => (count === 1 ? 'Add 1 campaign' : `Add ${count} campaigns`),
    addSome: 'Add campaigns',

    moveTitle: 'Move to another group',
    moveSub: (campaign: string) => `Nothing changes for “${campaign}” at Meta.`,
    moveNone: 'There is no other group yet',
    moveGroups: 'Groups',
    moveOut: 'No group',
    move: 'Move',
  },
} as const
