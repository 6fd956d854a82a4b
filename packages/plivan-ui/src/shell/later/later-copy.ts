import type { IconName } from '../../kit/icon.tsx'
import type { SectionId } from '../../settings/sections.ts'

interface LaterCopy {
  title: string
  icon: IconName
  /** What the area is for. */
  text: string
}

export const LATER_COPY = {
  notReady: 'This page is still being built',
  home: {
    title: 'What are we selling today?',
    text: 'Soon you will start your ads right here. This is what the other areas are for.',
  },
}

/** Areas whose pages are still to come. */
export const LATER_AREAS = {
  tasks: {
    title: 'Generate',
    icon: 'generate',
    text: 'Ask for videos and pictures in a chat, and approve the plan before anything is made.',
  },
  projects: {
    title: 'Projects',
    icon: 'folder',
    text: 'Keep the chats that belong together in one place.',
  },
  plivan: {
    title: 'Plivan',
    icon: 'sparkle',
    text: 'Build a video or a picture step by step, from the product to the script.',
  },
  library: {
    title: 'Library',
    icon: 'layers',
    text: 'Everything you make, to look at, change, download and publish.',
  },
  brands: {
    title: 'Brands',
    icon: 'tag',
    text: 'Your brands with their logos, websites and products.',
  },
  products: {
    title: 'Products',
    icon: 'package',
    text: 'New products that are waiting for their first ad.',
  },
  campaigns: {
    title: 'Campaigns',
    icon: 'megaphone',
    text: 'Publish your ads, switch them on and off, and set what they may spend.',
  },
  retargeting: {
    title: 'Retargeting',
    icon: 'target',
    text: 'Write to people who left your shop without buying.',
  },
  calendar: {
    title: 'Calendar',
    icon: 'calendar',
    text: 'See which ads, e-mails and posts go out when.',
  },
  data: {
    title: 'Data',
    icon: 'chart',
    text: 'See what your ads cost and what they bring in.',
  },
} satisfies Record<string, LaterCopy>

export type LaterArea = keyof typeof LATER_AREAS

/** Sections of the settings that are still to come. */
export const LATER_SECTIONS: Partial<Record<SectionId, string>> = {
  account: 'Change your name, your picture and your password.',
  products: 'Add the products that your ads are about.',
  connections: 'Connect Meta, your shop and your website.',
  team: 'See who works with you, and invite others.',
  rules: 'Write down once what every ad has to keep to.',
}
