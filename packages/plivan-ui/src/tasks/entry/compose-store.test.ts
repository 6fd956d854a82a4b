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

test('adding and removing an example keeps the operator’s own text', () => {
  write('For my mug')
  recreate(template('Evening'))
  recreate(template('Wrapped'))
  expect(words()).toBe('An ad like Wrapped. For my mug')
  stopRecreating()
  expect(words()).toBe('For my mug')
})

test.each([
  ['a word in it', ['15', '10'], 'For my mug'],
  ['its beginning', ['A 15 second video', 'Two pictures'], 'For my mug'],
  ['much of it', ['before', 'when the kettle is on and the light comes in, before'], null],
  ['the middle', ['video of a morning, before anybody', 'picture of my mug, and now nobody'], null],
])(
  'the text that stays when an example is replaced after a change to %s',
  (_, [from = '', to = ''], own) => {
    const prompt = 'A 15 second video of a morning, before anybody needs anything.'
    recreate({ id: 'morning', name: 'Morning', prompt })
    write(`${words().replace(from, to)}For my mug`)
    const written = own ?? words()
    recreate(template('Evening'))
    expect(words()).toBe(`An ad like Evening. ${written}`)
  },
)

test('an edited example leaves its text behind when it is removed', () => {
  recreate(template('Evening'))
  write('One ad like Evening. For my mug')
  stopRecreating()
  expect(words()).toBe('One ad like Evening. For my mug')
})

test('an idea replaces the previous one below the operator’s own text', () => {
  write('For my mug')
  takeIdea('Gifts')
  takeIdea('Lights off')
  expect(words()).toBe('For my mug\nLights off')
  recreate(template('Evening'))
  expect(words()).toBe('An ad like Evening. For my mug')
})
