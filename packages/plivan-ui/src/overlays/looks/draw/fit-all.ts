const STEPS = 40
const STEP = 0.94
const SMALLEST = 6

/** Shrinks the letters of each marked text until it is as narrow as it says. */
export function fitAll(root: Element) {
  const wasMeasuring = root.classList.contains('measure')
  root.classList.add('measure')
  for (const text of root.querySelectorAll<HTMLElement>('[data-fit]')) fit(text)
  if (!wasMeasuring) root.classList.remove('measure')
}

function fit(text: HTMLElement) {
  const widest = Number(text.dataset['fit'])
  const { width } = text.style
  text.style.fontSize = ''
  let size = Number.parseFloat(getComputedStyle(text).fontSize)
  text.style.width = 'max-content'
  for (let step = 0; step < STEPS && text.scrollWidth > widest && size > SMALLEST; step += 1) {
    size *= STEP
    text.style.fontSize = `${size}px`
  }
  text.style.width = width
}
