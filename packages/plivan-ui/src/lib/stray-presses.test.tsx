import { useState } from 'react'
import { expect, test } from 'vitest'
import { render } from 'vitest-browser-react'
import { page } from 'vitest/browser'
import { ignoreStrayPresses } from './stray-presses.ts'

function Files() {
  const [names, setNames] = useState(['Candle', 'Vase', 'Lamp'])
  const [opened, setOpened] = useState(0)
  const [isOn, setIsOn] = useState(false)
  const [isSaving, setIsSaving] = useState(false)
  return (
    <>
      {names.map((name) => (
        <button
          key={name}
          type="button"
          style={{ display: 'block', width: 200 }}
          onClick={() => setNames(names.filter((other) => other !== name))}
        >
          {name}
        </button>
      ))}
      <button type="button" onClick={() => setOpened(opened + 1)}>
        Opened {opened}
      </button>
      <button type="button" aria-pressed={isOn} onClick={() => setIsOn(!isOn)}>
        Summary
      </button>
      <button
        type="button"
        disabled={isSaving}
        style={{ pointerEvents: isSaving ? 'none' : 'auto' }}
        onClick={() => setIsSaving(true)}
      >
        Save
      </button>
      <p>Words below</p>
    </>
  )
}

test('a double click removes one item, toggles once, and presses other buttons twice', async () => {
  ignoreStrayPresses()
  await render(<Files />)
  const button = (name: string) => page.getByRole('button', { name })
  await button('Candle').dblClick()
  await expect.element(button('Candle')).not.toBeInTheDocument()
  await expect.element(button('Vase')).toBeVisible()
  await button('Opened').dblClick()
  await expect.element(button('Opened 2')).toBeVisible()
  await button('Summary').dblClick()
  await expect.element(button('Summary')).toHaveAttribute('aria-pressed', 'true')
  // The button is busy after the first half of the double click, so the second half would select
  // the text next to it.
  await button('Save').dblClick()
  expect(getSelection()?.toString()).toBe('')
  await button('Vase').click()
  await expect.element(button('Vase')).not.toBeInTheDocument()
})
