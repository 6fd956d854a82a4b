import { expect, test } from 'vitest'
import { ignoreStrayFiles } from './stray-files.ts'

test('a file dropped outside the places that accept files is not opened', () => {
  ignoreStrayFiles()
  const dropped = (fill: (data: DataTransfer) => void) => {
    const dataTransfer = new DataTransfer()
    fill(dataTransfer)
    const drop = new DragEvent('drop', { bubbles: true, cancelable: true, dataTransfer })
    document.body.dispatchEvent(drop)
    return drop.defaultPrevented
  }
  expect(dropped((data) => data.items.add(new File(['x'], 'cup.png')))).toBe(true)
  // Text may be dropped into a field.
  expect(dropped((data) => data.setData('text/plain', 'cup'))).toBe(false)
})
