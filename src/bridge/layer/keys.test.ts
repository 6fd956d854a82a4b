import { expect, test } from 'vitest'
import { opensBrowserPart } from './keys.ts'

const none = { ctrlKey: false, metaKey: false, shiftKey: false, altKey: false }

test.each([
  ['a new tab', { key: 't', ctrlKey: true }, true, true],
  ['the help of the browser', { key: 'F1' }, true, true],
  ['the processes of the browser', { key: 'Escape', shiftKey: true }, true, true],
  ['clearing its data', { key: 'Delete', ctrlKey: true, shiftKey: true }, true, true],
  ['a group of tabs', { key: 'P', altKey: true, shiftKey: true }, true, true],
  ['closing a dialog', { key: 'Escape' }, true, false],
  ['a capital letter', { key: 'P', shiftKey: true }, true, false],
  ['cutting', { key: 'Delete', shiftKey: true }, true, false],
  ['a private window', { key: 'N', ctrlKey: true, shiftKey: true }, true, true],
  ['the history of the browser', { key: 'h', ctrlKey: true }, true, true],
  ['hiding the application on a Mac', { key: 'h', metaKey: true }, true, false],
  ['a letter', { key: 't' }, true, false],
  ['copying', { key: 'c', ctrlKey: true }, true, false],
  ['a letter typed with the right Alt key', { key: 's', ctrlKey: true, altKey: true }, true, false],
  ['the inspector, for a developer', { key: 'I', ctrlKey: true, shiftKey: true }, true, false],
  ['the inspector, for an operator', { key: 'F12' }, false, true],
  ['picking an element, for an operator', { key: 'C', ctrlKey: true, shiftKey: true }, false, true],
])(
  '%s with %j, where developer tools are %s: stopped %s',
  (_, pressed, developerTools, stopped) => {
    expect(opensBrowserPart({ ...none, ...pressed }, developerTools)).toBe(stopped)
  },
)
