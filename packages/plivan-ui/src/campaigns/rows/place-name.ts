/** Readable names for Meta's ad placements. */
const PLACE_NAMES: Readonly<Record<string, string>> = {
  'facebook feed': 'Facebook Feed',
  'facebook profile_feed': 'Facebook profile feed',
  'facebook right_hand_column': 'Facebook right column',
  'facebook marketplace': 'Facebook Marketplace',
  'facebook story': 'Facebook Stories',
  'facebook instream_video': 'Facebook in-stream video',
  'facebook facebook_reels': 'Facebook Reels',
  'instagram stream': 'Instagram Feed',
  'instagram profile_feed': 'Instagram profile feed',
  'instagram story': 'Instagram Stories',
  'instagram explore': 'Instagram Explore',
  'instagram explore_home': 'Instagram Explore home',
  'instagram reels': 'Instagram Reels',
  'instagram ig_search': 'Instagram search results',
  'instagram profile_reels': 'Instagram profile reels',
  'messenger messenger_home': 'Messenger inbox',
  'messenger story': 'Messenger Stories',
  'audience_network rewarded_video': 'Audience Network rewarded video',
}

const PLATFORM_NAMES: Readonly<Record<string, string>> = {
  facebook: 'Facebook',
  instagram: 'Instagram',
  messenger: 'Messenger',
  audience_network: 'Audience Network',
  threads: 'Threads',
}

const inWords = (name: string) => name.replaceAll('_', ' ').trim()

/** Returns the name of a placement, even if it is not listed above. */
export const placeName = (platform: string, position: string) =>
  PLACE_NAMES[`${platform} ${position}`] ??
  `${PLATFORM_NAMES[platform] ?? inWords(platform)} ${inWords(position)}`.trim()
