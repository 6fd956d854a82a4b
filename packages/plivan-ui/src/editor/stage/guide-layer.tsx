import { useCallback, useEffect, useState } from 'react'
import { CW } from '../../overlays/entry/canvas.ts'
import { chromeHTML } from '../../overlays/entry/drawing.ts'
import type { DesignWords } from '../../overlays/entry/layer.ts'
import { TEXT_EDITOR_COPY } from '../editor-copy.ts'
import { GUIDE_CSS } from './guide-css.ts'

let sheet: CSSStyleSheet | undefined

function guideSheet() {
  if (!sheet) {
    sheet = new CSSStyleSheet()
    sheet.replaceSync(GUIDE_CSS)
  }
  return sheet
}

type GuideDrawing = ReturnType<typeof attachGuideLayer>

/** Draws the app's own buttons over an element. */
function attachGuideLayer(host: HTMLElement) {
  const root = host.shadowRoot ?? host.attachShadow({ mode: 'open' })
  root.adoptedStyleSheets = [guideSheet()]
  const drawing = document.createElement('div')
  drawing.className = 'gin'
  root.replaceChildren(drawing)
  return {
    draw(words: DesignWords) {
      drawing.innerHTML = `<div class="uil">${chromeHTML(words)}</div>`
    },
    clear: () => drawing.replaceChildren(),
    setScale: (scale: number) => host.style.setProperty('--text-editor-guide-scale', String(scale)),
  }
}

/** Shows which parts of the video the Reels interface will cover. Ignores the pointer. */
export function GuideLayer({ words }: { words: DesignWords }) {
  const [guide, setGuide] = useState<GuideDrawing | null>(null)
  const host = useCallback((element: HTMLElement | null) => {
    if (!element) return
    const attached = attachGuideLayer(element)
    const fit = () => attached.setScale(element.clientWidth / CW)
    fit()
    const observer = new ResizeObserver(fit)
    observer.observe(element)
    setGuide(attached)
    return () => observer.disconnect()
  }, [])
  useEffect(() => {
    guide?.draw(words)
    return () => guide?.clear()
  }, [guide, words])
  return (
    <div ref={host} role="img" aria-label={TEXT_EDITOR_COPY.guide.drawing} data-app="ig_reels" />
  )
}
