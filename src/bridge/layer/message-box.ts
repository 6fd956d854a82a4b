import type { MessageBox } from '../../runtime/runtime.ts'
import { element, openOverlay } from './overlay.ts'

/** Resolves to the index of the pressed button; Escape presses the last one. */
export function showMessageBox({ kind, message, detail, buttons }: MessageBox) {
  return new Promise<number>((resolve) => {
    const last = buttons.length - 1
    let active = 0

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
      onPress: (at) => at !== null && answer(Number(at)),
      onKey(key) {
        if (key === 'Escape') answer(last)
        if (key === 'Enter' || key === ' ') answer(active)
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
      overlay.close()
      resolve(pressed)
    }
  })
}
