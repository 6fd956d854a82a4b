import { expect, test } from 'vitest'
import { appScreens } from '../assistant/skills/screens.ts'
import { SECTIONS } from '../settings/sections.ts'
import { SETTINGS_COPY } from '../settings/settings-copy.ts'

test('the assistant knows every section of the settings by its name', () => {
  const screens = appScreens('enterprise').map(({ name, route }) => ({ name, route }))
  const sections = SECTIONS.map(({ id, to }) => ({
    name: `Settings › ${SETTINGS_COPY.tabs[id]}`,
    route: to,
  }))
  expect(screens).toEqual(expect.arrayContaining(sections))
})
