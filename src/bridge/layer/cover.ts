import { element, openOverlay } from './overlay.ts'

/** Blocks the page while a system dialog is open. */
export function createCover() {
  let overlay: ReturnType<typeof openOverlay> | undefined

  return {
    cover(words: string) {
      overlay ??= openOverlay({
        label: words,
        draw: () => [element('div', { class: 'cover' }, words)],
        onPress() {},
        onKey() {},
      })
    },
    uncover() {
      overlay?.close()
      overlay = undefined
    },
  }
}
