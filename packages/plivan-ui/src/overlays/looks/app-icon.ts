import { html } from './html.ts'
import { charactersOf } from './letters.ts'

const BAG = html` <svg
  viewBox="0 0 24 24"
  fill="none"
  stroke="currentColor"
  stroke-width="1.9"
  stroke-linecap="round"
  stroke-linejoin="round"
>
  <path d="M5 8.5h14l-1 11.5H6ZM9 8.5V7a3 3 0 0 1 6 0v1.5" />
</svg>`

/** The shop's app icon: its first letter, or a bag if the shop has no name. */
export const appIcon = (shop = '') => {
  const [first] = charactersOf(shop.trim())
  return html`<i class="app">${first ? first.toUpperCase() : BAG}</i>`
}
