import { html, raw } from 'hono/html'
import type { Creative } from '../account/account-change.ts'

const STYLE = raw(`
.ad { max-width: 420px; margin: 0 auto; background: var(--sheet); }
.ad p { padding: 12px 14px; }
.ad .shown { display: block; width: 100%; aspect-ratio: 4 / 5; object-fit: contain; background: #0a0a0a; }
.ad.full { position: relative; max-width: none; height: 100vh; overflow: hidden; color: #fff; text-shadow: 0 1px 4px #000; }
.ad.full .shown { position: relative; height: 100%; aspect-ratio: auto; background: none; }
.ad .behind { position: absolute; width: 100%; height: 100%; object-fit: cover; filter: blur(24px) brightness(0.8); }
.ad.full p { position: absolute; inset: 0 0 auto; background: linear-gradient(#0009, transparent); }
.ad.full p:last-child { inset: auto 0 0; padding-top: 64px; background: linear-gradient(transparent, #000d 50%); }
.ad.full .quiet { color: inherit; }
`)

interface AdCard {
  creative: Creative
  /** The name of the Page that publishes the ad. */
  sender: string
  /** The address of the picture or film. */
  shown: string
  isFilm: boolean
  /** Whether the ad fills the whole screen, as in stories and reels. */
  full: boolean
}

/** Renders an ad as people see it. */
export function adCard({ creative, sender, shown, isFilm, full }: AdCard) {
  const { headline, text, description, link } = creative
  return html`<style>
      ${STYLE}
    </style>
    <main class="ad ${full ? 'full' : ''}">
      <p><b>${sender}</b><br /><span class="quiet">Sponsored</span></p>
      ${full ? '' : html`<p>${text}</p>`}
      ${full && !isFilm ? html`<img class="behind" src="${shown}" alt="" />` : ''}
      ${
        isFilm
          ? html`<video class="shown" src="${shown}" autoplay muted loop playsinline></video>`
          : html`<img class="shown" src="${shown}" alt="${headline}" />`
      }
      <p>
        <b>${headline}</b><br /><span class="quiet">${description || new URL(link).hostname}</span>
      </p>
    </main>`
}
