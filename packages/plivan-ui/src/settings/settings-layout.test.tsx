import { MemoryRouter, Route, Routes } from 'react-router'
import { expect, test } from 'vitest'
import { render } from 'vitest-browser-react'
import { page } from 'vitest/browser'
import { SettingsLayout } from './settings-layout.tsx'

test.each([
  ['beside a wide page', 900, false],
  ['above a narrow one, as the assistant leaves it', 500, true],
])('the sections are %s', async (_, width, above) => {
  await page.viewport(1200, 700)
  const screen = await render(
    <MemoryRouter initialEntries={['/settings/account']}>
      <div style={{ width }}>
        <Routes>
          <Route element={<SettingsLayout />}>
            <Route path="/settings/account" element={<p>The account</p>} />
          </Route>
        </Routes>
      </div>
    </MemoryRouter>,
  )
  const sections = screen.getByRole('navigation').element().getBoundingClientRect()
  const section = screen.getByText('The account').element().getBoundingClientRect()
  expect(section.top >= sections.bottom).toBe(above)
})
