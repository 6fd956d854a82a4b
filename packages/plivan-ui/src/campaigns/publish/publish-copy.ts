import { plural } from '../../lib/words.ts'

const ads = (count: number) => plural(count, 'ad')
const them = (count: number) => (count === 1 ? 'it' : 'them')

/** The UI text of the publish list and of the section for published ads. */
export const PUBLISH_COPY = {
  queued: {
    one: (title: string, adSet: string) =>
      `“${title}” is on the publish list of ${adSet} · check the words, then Publish all`,
    many: (count: number, adSet: string) =>
      `${count} creatives are on the publish list of ${adSet} · check the words, then Publish all`,
    oneListed: (title: string, adSet: string) =>
      `“${title}” is already on the publish list of ${adSet} · not added again`,
    allListed: (count: number, adSet: string) =>
      `These ${count} creatives are already on the publish list of ${adSet} · not added again`,
    some: (added: number, title: string, adSet: string, listed: number) =>
      [
        added === 1
          ? `“${title}” is on the publish list of ${adSet}`
          : `${added} creatives are on the publish list of ${adSet}`,
        `${listed === 1 ? '1 was' : `${listed} were`} already on it, not added again`,
      ].join(' · '),
  },
  logged: (count: number) => `Published ${ads(count)}`,
  refused: {
    noFile: 'This creative has no file that Meta can read. Take it from the Library again.',
    noLink: 'The ad needs a link that begins with https.',
    notMade: 'Meta did not take the ad. Try again.',
    stillRead: 'Meta is still reading this video. Try again in half a minute.',
  },
  outcome: {
    listNotRead: 'The publish list could not be read, so nothing was published. Try again.',
    changed: (name: string, count: number) =>
      count === 1
        ? `“${name}” has changed meanwhile. Look at it, then publish it.`
        : `${ads(count)} have changed meanwhile. Look at them, then publish them.`,
    noneLeft: 'These ads are no longer on the list, so nothing was published.',
    notReserved: (reason: string) => `Nothing was sent to Meta. ${reason}`,
    notRecorded: (reason: string) =>
      `The ad was published, but not recorded here, so the others wait. ${reason}`,
    noAnswer: 'Meta did not answer in time, so the ad may exist. Another try looks for it first.',
    published: (count: number, adSet: string) =>
      `${ads(count)} published into ${adSet}, paused. Turn ${them(count)} on when you like.`,
    notAll: (refused: number, reason: string) =>
      [refused > 0 && `${refused} could not be published.`, reason].filter(Boolean).join(' '),
    attached: (title: string, campaign: string, link: string) =>
      `“${title}” is published into ${campaign}, paused. It leads to ${link}`,
    trial: (count: number) =>
      `This was only a trial: ${ads(count)} would have been published. Nothing was made at Meta.`,
    others: (count: number) =>
      `${count === 1 ? '1 other was' : `${count} others were`} not published either. See why below.`,
    byOther: 'A colleague is publishing these ads already.',
  },
  section: {
    title: 'Ready to publish',
    paused: 'They start paused',
    publish: 'Publish all',
    publishing: (left: number) => `Publishing ${left}`,
    add: 'Add creatives',
    drop: 'Drop videos and pictures here to make ads of them',
    dropHint: 'or choose files · they are also kept in the Library',
    stillWriting: 'The words are still being written. Wait a moment, or write your own.',
    noMedia: 'Ads are made of videos and pictures.',
    uploading: (percent: number) => (percent > 0 ? `Uploading, ${percent}%` : 'Uploading…'),
    saving: 'Saving in the Library',
    uploadFailed: (reason: string) => `Not uploaded · ${reason}`,
    noAdSet: 'The ad set could not be read. Try again.',
    readOnly: 'Meta lets us read your ads, but not make new ones.',
    reconnect: 'Connect Meta again',
    wordsLost:
      'An ad left the list without your latest changes. A colleague published it or took it off.',
    replaced: 'A colleague has written here too. Your words have replaced these:',
    useTheirs: 'Use theirs',
    notSaved: 'The last changes are not saved yet.',
    notSavedMessage: (reason: string) => `${reason} They stay here and are tried again.`,
    save: 'Save now',
  },
  card: {
    fields: { name: 'Name', headline: 'Headline', text: 'Text', description: 'Description' },
    link: 'Link',
    page: 'Page',
    remove: (name: string) => `Take ${name} off the list`,
    removed: (name: string) => `“${name}” is off the list`,
    changed: 'It has changed since it was added. Look through its words.',
    sending: 'Being published',
    sendingElsewhere: (time: string) =>
      `Another window is publishing this ad. If that one was closed, you can go on at ${time}.`,
    writing: 'Writing…',
    writingMark: 'Writing',
    wordsFailed: (hasLiveAd: boolean) =>
      hasLiveAd
        ? 'No new words came. These are from your live ad.'
        : 'No words came. Write your own, or ask for ideas.',
    ideas: 'Ideas',
    ideasFor: (label: string) => `Ideas for the ${label.toLowerCase()}`,
    fromLive: (name: string) => `From “${name}”`,
    more: 'Write more',
    moreFailed: 'No new lines came. Try again.',
    linkTo: (link: string) => `Use ${link}`,
    angles: {
      'short-core': 'Short',
      'proven-hook': 'Proven hook',
      'gift-for-someone': 'Gift',
      'emotional/memorial': 'Feeling',
      reaction: 'Reaction',
      'urgency/last-day': 'Last day',
      seasonal: 'Season',
      'us-vs-them': 'Compared',
    },
  },
  stronger: {
    ask: 'Make it stronger',
    working: 'Writing a stronger text',
    failed: 'No stronger text came. Try again.',
    head: 'A stronger text',
    close: 'Close the stronger text',
    use: 'Use it',
    hooks: 'Or only another first line',
    hook: 'Use',
    hookFor: (hook: string) => `Use “${hook}” as the first line`,
  },
  page: {
    loading: 'Loading',
    unavailable: 'Not available now',
    usual: 'Your usual page',
    usualNamed: (name: string) => `${name} (usual)`,
    unknown: (id: string) => `Page ${id}`,
  },
  confirm: {
    title: 'Publish with these links?',
    sub: (count: number) =>
      count === 1
        ? 'One link may lead to the wrong page.'
        : `${count} links may lead to the wrong page.`,
    cancel: 'Check them first',
    publish: 'Publish anyway',
  },
  published: {
    title: 'Just published',
    clear: 'Clear',
    columns: { ad: 'Ad', page: 'Page', state: 'State', rest: '' },
    done: 'Published',
    publishing: 'Publishing',
    failed: 'Not published',
    trial: 'Trial, no ad was made',
    tryAgain: 'Try again',
    cannotRetry: 'This creative is not on the publish list any more',
    cleared: 'Put away. The ads stay in the table below.',
    clearFailed: (reason: string) => `They will be back next time. ${reason}`,
  },
}
