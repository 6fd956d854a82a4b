import type { MessageBox } from '../../runtime/runtime.ts'
import { element, openOverlay } from './overlay.ts'

/** Presses this soon after the box opens are ignored: the operator cannot have read it yet. */
const MOMENT_MS = 500
/** The longest pause between two keys of somebody who looks at the keyboard while typing, in ms. */
const TYPING_MS = 2000

/** When a character was last typed, into the page or while a box was open. */
let typedAt = -Infinity
window.addEventListener(
  'keydown',
  ({ key }) => {
    if (/^\S$/.test(key)) typedAt = performance.now()
  },
  true,
)

/** Presses before this time are ignored. */
let opensAt = 0

function wait() {
  opensAt = performance.now() + MOMENT_MS
}

/** Each ignored press restarts the wait, because impatient presses follow each other quickly. */
function takesPress() {
  const isOpen = performance.now() >= opensAt
  if (!isOpen) wait()
  return isOpen
}

/** Resolves to the index of the pressed button; Escape presses the last one. */
export function showMessageBox({ kind, message, detail, buttons }: MessageBox) {
  return new Promise<number>((resolve) => {
    const last = buttons.length - 1
    let active = 0
    wait()

    const overlay = openOverlay({
      label: message,
      draw: () => [
        element(
          'div',
          { class: 'box', role: 'alertdialog' },
          element('h2', { class: kind }, message),
          element('p', {}, detail),
          element('footer', {}, ...buttons.map(drawButton)),
        ),
      ],
      onPress: (at) => takesPress() && at !== null && answer(Number(at)),
      onKey(key) {
        // A letter means that the operator was typing into the page when the box opened.
        if (/^\S$/.test(key)) wait()
        if (!takesPress()) return
        if (key === 'Escape') answer(last)
        const isTyping = performance.now() - typedAt < TYPING_MS
        if ((key === 'Enter' || key === ' ') && !isTyping) answer(active)
        if (key === 'Tab' || key === 'ArrowRight') move(active + 1)
        if (key === 'ArrowLeft') move(active + last)
      },
    })

    function drawButton(label: string, at: number) {
      const look = at === active ? 'active' : ''
      return element('button', { class: look, 'data-at': String(at) }, label)
    }

    function move(next: number) {
      active = next % buttons.length
      overlay.redraw()
    }

    function answer(pressed: number) {
      // The same press must not answer another box that was open below this one.
      wait()
      overlay.close()
      resolve(pressed)
    }
  })
}
