import { useState } from 'react'
import { expect, test } from 'vitest'
import { render } from 'vitest-browser-react'
import { page, userEvent } from 'vitest/browser'
import type { OverlayLayer } from '../../overlays/entry/layer.ts'
import { answer, standInBridge } from '../../testing/stand-in-bridge.ts'
import { WordsSection } from './words-section.tsx'

const LAYER: OverlayLayer = {
  id: 'spoken',
  item: 'captions',
  words: { offer: '25% off', sentence: '25% off mugs' },
  k1: '#ffffff',
  k2: '#000000',
  start: 0,
  end: 5,
  x: 0,
  y: 0,
  nw: 300,
  nh: 50,
  s: 1,
  minFont: 40,
}

function Words() {
  const [layer, setLayer] = useState(LAYER)
  const type = (slot: string, text: string) =>
    setLayer({ ...layer, words: { ...('words' in layer && layer.words), [slot]: text } })
  return <WordsSection layer={layer} ready onWord={type} onDone={() => {}} />
}

test('a field can be emptied and typed into again', async () => {
  standInBridge(() => answer({}))
  await render(<Words />)
  const offer = page.getByLabelText('Offer')
  await offer.fill('')
  await userEvent.keyboard('Half')
  await expect.element(offer).toHaveValue('Half')
})
