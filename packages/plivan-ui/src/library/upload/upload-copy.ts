import { plural } from '../../lib/words.ts'

/** The texts of the window that uploads Library items to a campaign. */
export const UPLOAD_COPY = {
  open: 'Use as an ad',
  title: 'Upload to a campaign',
  sub: 'They wait on the ad set’s list, where you check the words. Nothing goes live yet.',
  picked: (count: number) => `${count} picked`,
  allWith: (count: number, product: string) =>
    count === 1 ? `With ${product}` : `${count} picked, all with ${product}`,
  more: (count: number) => `+${count}`,
  moreLabel: (count: number) => `and ${count} more`,
  search: 'Find a campaign',
  noMatch: (search: string) => `No campaign is called “${search}”.`,
  list: 'Ad sets',
  sameProduct: 'Same product',
  details: (audience: string, ads: number) => `${audience} · ${plural(ads, 'ad')}`,
  status: { active: 'Active', learning: 'Learning', paused: 'Paused' },
  on: 'On',
  off: 'Off',
  failed: 'Couldn’t load your campaigns',
  newCampaign: 'New campaign',
  add: (count: number, adSet: string) => `Add ${count} to ${adSet}`,
  choose: 'Choose an ad set',
  adding: 'Adding',
  connected: (account: string) => `Meta is connected: ${account}`,
  createFirst: 'Make a campaign first. Your creatives then go into it.',

  question: {
    title: 'Add text to the video first?',
    sub: (name: string) =>
      `“${name}” has no text from the editor yet. Many people watch ads without sound.`,
    made: 'With text already',
    upload: 'Use this one',
    uploadVersion: (name: string) => `Use ${name}`,
    dontAsk: 'Don’t ask me again',
    dontAskHint: 'This is your own choice. Your colleagues are still asked.',
    without: 'Use it as it is',
    addText: 'Add text',
  },
}
