import { useState } from 'react'
import { expect, test } from 'vitest'
import { render } from 'vitest-browser-react'
import { page } from 'vitest/browser'
import { CountriesField } from './countries-field.tsx'

function Countries() {
  const [chosen, setChosen] = useState<readonly string[]>([])
  const [typed, setTyped] = useState('')
  return (
    <CountriesField
      choices={[{ code: 'IE', from: 'account' }]}
      chosen={chosen}
      onChange={setChosen}
      typed={typed}
      onType={setTyped}
    />
  )
}

test('a press on a country also adds the one that is still being typed', async () => {
  await render(<Countries />)
  await page.getByRole('textbox').fill('FR')
  await page.getByRole('button', { name: 'Add Ireland' }).click()
  await expect.element(page.getByRole('button', { name: 'Remove Ireland' })).toBeVisible()
  await expect.element(page.getByRole('button', { name: 'Remove France' })).toBeVisible()
})
