import { expect, test } from 'vitest'
import { COMPOSE_COPY } from '../compose/box/compose-copy.ts'
import { useComposeStore } from './compose-store.ts'

const [first, second] = COMPOSE_COPY.ideas.map(({ text }) => text)
const template = (name: string) => ({ id: name, name, prompt: `An ad like ${name}.` })
const { takeIdea, recreate, stopRecreating, write } = useComposeStore.getState()
const words = () => useComposeStore.getState().words

test('an idea replaces another idea, but nothing that the operator wrote', () => {
  takeIdea(first ?? '')
  takeIdea(second ?? '')
  expect(words()).toBe(second)
  write(`${second} for my mug `)
  takeIdea(first ?? '')
  expect(words()).toBe(`${second} for my mug\n${first}`)
})

test('the words of an example come and go without those of the operator', () => {
  write('For my mug')
  recreate(template('Evening'))
  recreate(template('Wrapped'))
  expect(words()).toBe('An ad like Wrapped. For my mug')
  stopRecreating()
  expect(words()).toBe('For my mug')
})

test('an idea takes the place of another one below the operator’s own words', () => {
  write('For my mug')
  takeIdea('Gifts')
  takeIdea('Lights off')
  expect(words()).toBe('For my mug\nLights off')
  recreate(template('Evening'))
  expect(words()).toBe('An ad like Evening. For my mug')
})
