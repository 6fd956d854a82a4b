import { expect, test } from 'vitest'
import { readProductPage } from './read-page.ts'

const read = (url: string) => readProductPage(url, [])

test('the name of a product is read from the end of its address', () => {
  expect(read('https://shop.example/p/blue-bowl.html?size=2').name).toBe('Blue bowl')
  expect(read('https://shop.example/p/caf%C3%A9-mug').name).toBe('Café mug')
  expect(read('https://shop.example/p/100%-wool').name).toBe('100 wool')
  expect(read('https://shop.example/')).toEqual({ name: '', description: '', sizes: [] })
  expect(() => read('https://offline.example/p/mug')).toThrow('does not answer')
})
