export const LATER_COPY = {
  notReady: 'This page is still being built',
}

/** What pages are for, by their ids: on Home, and in place of those that are still to come. */
export const LATER_PAGES: Partial<Record<string, string>> = {
  tasks: 'Ask for videos and pictures in a chat, and approve the plan before anything is made.',
  library: 'Find everything that was made, look at it in full and use it again.',
  projects: 'Keep the chats that belong together in one place.',
  plivan: 'Build a video or a picture step by step, from the product to the script.',
  brands: 'Your brands with their logos, websites and products.',
  products: 'New products that are waiting for their first ad.',
  campaigns: 'Publish your ads, switch them on and off, and set what they may spend.',
  retargeting: 'Write to people who left your shop without buying.',
  calendar: 'See which ads, e-mails and posts go out when.',
  data: 'See what your ads cost and what they bring in.',
}
