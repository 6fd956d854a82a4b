import { create } from 'zustand'
import { onSignOut } from '../sign-out.ts'
import { getTransport } from './transport.ts'

/** The state of a page that this window opens in the system browser. */
export type BrowserPage = 'opening' | 'open' | 'unopened'

const usePages = create<Readonly<Record<string, BrowserPage>>>(() => ({}))
onSignOut(() => usePages.setState({}, true))

/**
 * Opens a page in the system browser, for its `BrowserWait`. Resolves to false if no browser
 * opened.
 */
export const openInBrowser = (url: string) =>
  getTransport()
    .openExternal(url)
    .then(
      () => true,
      () => false,
    )

/** Tracks the opening of a page, for its `BrowserWait`. */
export async function followPage(url: string, opening: Promise<void>) {
  const note = (page: BrowserPage) => usePages.setState({ [url]: page })
  note('opening')
  try {
    await opening
    note('open')
  } catch (error) {
    note('unopened')
    throw error
  }
}

/** A page that the main process opened counts as open. */
export const useBrowserPage = (url: string) => usePages((pages) => pages[url] ?? 'open')
