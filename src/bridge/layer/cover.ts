import { element, openOverlay } from './overlay.ts'

/** Keeps the page from being used while a dialog of the system waits for an answer. */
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
