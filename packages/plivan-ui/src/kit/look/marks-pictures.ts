const picture = (viewBox: string, drawing: string) =>
  `data:image/svg+xml,${encodeURIComponent(
    `<svg xmlns="http://www.w3.org/2000/svg" viewBox="${viewBox}">${drawing}</svg>`,
  )}`

const instagramMark = picture(
  '0 0 24 24',
  `<defs>
    <radialGradient id="a" cx="7" cy="25" r="24" gradientUnits="userSpaceOnUse">
      <stop offset="0" stop-color="#fd5"/><stop offset=".1" stop-color="#fd5"/>
      <stop offset=".5" stop-color="#ff543e"/><stop offset="1" stop-color="#c837ab"/>
    </radialGradient>
    <radialGradient id="b" cx="-4" cy="2" r="12" gradientUnits="userSpaceOnUse">
      <stop offset="0" stop-color="#3771c8"/><stop offset="1" stop-color="#60f" stop-opacity="0"/>
    </radialGradient>
  </defs>
  <rect width="24" height="24" rx="6.5" fill="url(#a)"/><rect width="24" height="24" rx="6.5" fill="url(#b)"/>
  <g fill="none" stroke="#fff" stroke-width="1.8"><rect x="4.4" y="4.4" width="15.2" height="15.2" rx="4.6"/><circle cx="12" cy="12" r="3.7"/></g>
  <circle cx="16.5" cy="7.5" r="1.1" fill="#fff"/>`,
)

export const tiktokMark = picture(
  '0 0 24 24',
  '<path fill="#fff" d="M16 2.5h-3.5v13.2a2.7 2.7 0 1 1-2.7-2.7c.3 0 .6 0 .8.1V9.5a6.2 6.2 0 1 0 5.4 6.2V9a7.7 7.7 0 0 0 4.5 1.4V6.9A4.5 4.5 0 0 1 16 2.5Z"/>',
)

const FACEBOOK_DISC =
  'M24 12a12 12 0 1 0-13.9 11.9v-8.4H7.1V12h3V9.4c0-3 1.8-4.7 4.5-4.7 1.3 0 2.7.2 2.7.2v3h-1.5c-1.5 0-2 .9-2 1.9V12h3.4l-.5 3.5h-2.8v8.4A12 12 0 0 0 24 12Z'

const facebookMark = picture(
  '0 0 24 24',
  `<circle cx="12" cy="12" r="11.5" fill="#fff"/><path fill="#1877f2" d="${FACEBOOK_DISC}"/>`,
)

/** The letter is cut out, so that the blue button behind it shows through. */
const facebookOnBlue = picture('0 0 24 24', `<path fill="#fff" d="${FACEBOOK_DISC}"/>`)

export const MARKS = {
  instagram: instagramMark,
  tiktok: tiktokMark,
  facebook: facebookMark,
  'facebook-on-blue': facebookOnBlue,
}

/** The application's own icon: two wedges that interlock into a Z. */
export const MARKETING_ICON_SVG = picture(
  '0 0 100 100',
  `<defs><linearGradient id="a" x1="0" y1="0" x2="1" y2="1"><stop stop-color="#4c86ff"/><stop offset="1" stop-color="#2457d6"/></linearGradient>
    <linearGradient id="b" x1="0" y1="0" x2="0" y2="1"><stop stop-color="#fff" stop-opacity=".34"/><stop offset=".4" stop-color="#fff" stop-opacity="0"/></linearGradient></defs>
  <rect width="100" height="100" rx="29" fill="url(#a)"/>
  <rect x="1.2" y="1.2" width="97.6" height="97.6" rx="27.8" fill="none" stroke="url(#b)" stroke-width="2.4"/>
  <path fill="#fff" fill-opacity=".72" d="M77 68a2 2 0 0 1-2 2H33.3c-2.200 0-3.100-2.600-1.600-4.200L46 50.5a6 6 0 0 1 4.5-2H75a2 2 0 0 1 2 2Z"/>
  <path fill="#fff" d="M24 32.5a2 2 0 0 1 2-2h41.7c2.200 0 3.100 2.600 1.600 4.200L55 50a6 6 0 0 1-4.5 2H26a2 2 0 0 1-2-2Z"/>`,
)
