import { tiktokMark } from './marks-pictures.ts'

const picture = (drawing: string) =>
  `data:image/svg+xml,${encodeURIComponent(
    `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 24 24">${drawing}</svg>`,
  )}`

export const PLATFORM_PICTURES: Partial<Record<string, string>> = {
  meta: picture(
    `<defs><linearGradient id="a" x1="0" y1="0" x2="1" y2="1"><stop stop-color="#1f8bff"/><stop offset="1" stop-color="#0a5be8"/></linearGradient></defs>
    <path fill="none" stroke="url(#a)" stroke-width="2.8" d="M12 12c-1.7-2.9-3.4-4.9-5.4-4.9-2.2 0-3.8 2.2-3.8 4.9s1.6 4.9 3.8 4.9c2 0 3.7-2 5.4-4.9s3.4-4.9 5.4-4.9c2.2 0 3.8 2.2 3.8 4.9s-1.6 4.9-3.8 4.9c-2 0-3.7-2-5.4-4.9Z"/>`,
  ),
  google: picture(
    `<path fill="#4285f4" d="M22.56 12.25c0-.78-.07-1.53-.2-2.25H12v4.26h5.92a5.06 5.06 0 0 1-2.21 3.31v2.77h3.57c2.08-1.92 3.28-4.74 3.28-8.09Z"/>
    <path fill="#34a853" d="M12 23c2.97 0 5.46-.98 7.28-2.66l-3.57-2.77c-.98.66-2.23 1.06-3.71 1.06-2.86 0-5.29-1.93-6.16-4.53H2.18v2.84A11 11 0 0 0 12 23Z"/>
    <path fill="#fbbc05" d="M5.84 14.1a6.6 6.6 0 0 1 0-4.2V7.06H2.18a11 11 0 0 0 0 9.88l3.66-2.84Z"/>
    <path fill="#ea4335" d="M12 5.38c1.62 0 3.06.56 4.21 1.64l3.15-3.15A11 11 0 0 0 2.18 7.06L5.84 9.9C6.71 7.31 9.14 5.38 12 5.38Z"/>`,
  ),
  shopify: picture(
    `<path fill="#95bf47" d="M4.8 7.4 17.2 5.6l2.3 15L8 22.8 3 20.9Z"/><path fill="#5e8e3e" d="m17.2 5.6 2.3 15L15 21.5l.4-15.6Z"/>
    <path fill="none" stroke="#95bf47" stroke-width="1.3" d="M7.8 7.2c.2-3 1.7-5.2 3.6-5.2 1.7 0 2.6 1.7 2.7 4.2"/>
    <path fill="none" stroke="#fff" stroke-width="1.8" stroke-linecap="round" d="M13 10.9c-.7-.5-1.5-.7-2.3-.6-1.1.1-1.8.8-1.7 1.7.2 1.7 3.5 1.5 3.7 3.7.1 1.2-.8 2.1-2.1 2.2-.9.1-1.8-.2-2.4-.7"/>`,
  ),
  tiktok: tiktokMark,
}
