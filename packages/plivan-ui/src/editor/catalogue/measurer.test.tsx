import { expect, test } from 'vitest'
import { CATALOGUE } from '../../overlays/entry/catalogue.ts'
import { loadFonts } from '../../overlays/entry/fonts.ts'
import { DESIGN_WORD_KEYS } from '../../overlays/entry/layer.ts'
import { paintLayers } from '../../overlays/entry/painting.ts'
import { sampleLayer } from '../layers/look-words.ts'
import { canvasSheet } from '../stage/live-canvas.ts'
import { attachMeasurer } from './measurer.ts'

test.each(['25% off', 'A gift box for every order'])(
  'looks that say "%s" are as large on the video as measured',
  async (text) => {
    await loadFonts()
    const host = document.createElement('div')
    const canvas = document.createElement('div')
    canvas.className = 'cv'
    document.body.replaceChildren(host, canvas)
    document.adoptedStyleSheets = [canvasSheet()]
    const { measure } = attachMeasurer(host)
    const words = Object.fromEntries(DESIGN_WORD_KEYS.map((key) => [key, text]))

    const wrong = CATALOGUE.filter(({ kind }) => kind === 'piece').filter(({ id }) => {
      const size = measure(id, words)
      paintLayers(canvas, [{ ...sampleLayer(id, words), ...size }], 10)
      const { offsetHeight = 0 } = canvas.querySelector<HTMLElement>('.pl') ?? {}
      return Math.abs(offsetHeight - size.nh) > 1
    })
    expect(wrong.map(({ id }) => id)).toEqual([])
  },
)
