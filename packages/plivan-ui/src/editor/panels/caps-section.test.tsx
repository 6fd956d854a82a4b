import { useState } from 'react'
import { expect, test } from 'vitest'
import { render } from 'vitest-browser-react'
import { page, userEvent } from 'vitest/browser'
import { captionsFromScript } from '../../overlays/entry/captions-from-script.ts'
import { CapsSection } from './caps-section.tsx'

function Captions() {
  const [caps, setCaps] = useState(() => captionsFromScript('', 9, [{ id: 'c0', in: 0, out: 9 }]))
  const nothing = () => {}
  return (
    <>
      <textarea aria-label="Script" defaultValue={'Warm mugs. '.repeat(30)} />
      <CapsSection
        caps={caps}
        lineId={null}
        onCaptions={setCaps}
        onSelect={nothing}
        onRemove={nothing}
        onDone={nothing}
      />
    </>
  )
}

test('a line takes as much of a pasted script as fits, and says that it is full', async () => {
  await render(<Captions />)
  await page.getByLabelText('Script').click()
  await userEvent.keyboard('{Control>}a{/Control}')
  await userEvent.copy()
  const line = page.getByLabelText(/^Words from/)
  await line.click()
  await userEvent.paste()
  await expect.element(line).toHaveValue('Warm mugs. '.repeat(30).slice(0, 200))
  await expect.element(page.getByText(/This line is full/)).toBeVisible()
})
