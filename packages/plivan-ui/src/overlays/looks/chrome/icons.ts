import { html } from '../html.ts'

/** Line icons for a 24 by 24 view box. */
const ICONS = {
  heart:
    'M12 20.5S3.5 15.5 3.5 9.3A4.8 4.8 0 0 1 12 6.5a4.8 4.8 0 0 1 8.5 2.8C20.5 15.5 12 20.5 12 20.5Z',
  comment: 'M12 3.5a8.5 8.5 0 0 1 0 17 8.7 8.7 0 0 1-4-1L3.5 20.5l1-4.3A8.5 8.5 0 0 1 12 3.5Z',
  send: 'M20.5 3.5 3.5 9.5l7 3.8L14.5 20.5ZM10.5 13.3 20.5 3.5',
  more: 'M5 12h.01M12 12h.01M19 12h.01',
  camera: 'M4 8.5h3.5L9 6h6l1.5 2.5H20V19H4ZM12 10.5a3 3 0 1 0 .01 0Z',
  like: 'M7.5 10.5V20H4v-9.5ZM7.5 10.5 11.5 3.5a2.4 2.4 0 0 1 2.4 2.8L13.4 9H18a2 2 0 0 1 2 2.4l-1.4 7A2 2 0 0 1 16.6 20H7.5',
  share: 'M13.5 5 20.5 11.5 13.5 18v-4C8 14 5 16 3.5 19c.3-6 3.7-9.7 10-10Z',
  bookmark: 'M6 4h12v16.5l-6-4.5-6 4.5Z',
  search: 'M11 4a7 7 0 1 0 .01 0ZM16 16l4.5 4.5',
  home: 'M4 11 12 4l8 7v9H4Z',
  plus: 'M7 4h10a3 3 0 0 1 3 3v10a3 3 0 0 1-3 3H7a3 3 0 0 1-3-3V7a3 3 0 0 1 3-3ZM12 8.5v7M8.5 12h7',
  reels:
    'M7 4h10a3 3 0 0 1 3 3v10a3 3 0 0 1-3 3H7a3 3 0 0 1-3-3V7a3 3 0 0 1 3-3ZM10 8.5v7l5.5-3.5Z',
  user: 'M12 4a4 4 0 1 0 .01 0ZM4.5 20.5a7.5 7.5 0 0 1 15 0',
  close: 'M6 6l12 12M18 6 6 18',
  up: 'M5 15l7-7 7 7',
  chevron: 'M9 5l7 7-7 7',
  globe: 'M12 3.5a8.5 8.5 0 1 0 .01 0ZM3.5 12h17M12 3.5c-5 5-5 12 0 17M12 3.5c5 5 5 12 0 17',
}

type IconName = keyof typeof ICONS

export const icon = (name: IconName) =>
  html`<svg
    class="i"
    viewBox="0 0 24 24"
    fill="none"
    stroke="#fff"
    stroke-width="1.8"
    stroke-linecap="round"
    stroke-linejoin="round"
  >
    <path d="${ICONS[name]}" />
  </svg>`

export const filledIcon = (name: IconName) =>
  html`<svg class="i" viewBox="0 0 24 24" fill="#fff"><path d="${ICONS[name]}" /></svg>`
