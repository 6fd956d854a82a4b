import type { MessageQuote } from '@plivan/contract/records/message.ts'
import type { Variant } from '@plivan/contract/records/variant.ts'
import { expect, test } from 'vitest'
import { snapshotOf } from '../../../testing/records.ts'
import { messageOf, variantOf } from '../../../testing/ticket-parts.ts'
import { nextVersion } from '../notes/picture-notes.ts'
import { changedItem, editRounds, heldBefore, itemsRound, knownVersion } from './edit-rounds.ts'
import { quotedResult, noteQuote } from './quoted-results.ts'

const at = (clock: string) => `2026-03-02T${clock}:00Z`
const said = (revision: number, clock: string, quote?: MessageQuote) =>
  messageOf(`m${revision}`, {
    revision,
    role: 'user',
    text: 'Slower',
    createdAt: at(clock),
    ...(quote && { quote }),
  })
const round = (revision: number, clock: string, variants: Variant[]) => ({
  id: `r${revision}`,
  ticketId: 'a',
  revision,
  finishedAt: at(clock),
  result: { kind: 'ad_run', variants: JSON.parse(JSON.stringify(variants)) },
})
const opens = (variantId: string, version: number, name?: string): MessageQuote => ({
  variantId,
  version,
  opensRound: true,
  ...(name && { name }),
})

/** The first video, a change of it, and a change of that change. */
const first = variantOf('first', { version: 2, createdAt: at('10:01') })
const second = variantOf('second', { createdAt: at('10:11') })
const third = variantOf('third', { createdAt: at('10:21'), keyframeUrl: 'https://a.example/3' })
const chat = {
  ...snapshotOf('a'),
  messages: [
    said(0, '10:00'),
    said(1, '10:10', opens('first', 2)),
    said(2, '10:20', opens('second', 1)),
  ],
  results: [round(0, '10:05', [first]), round(1, '10:15', [second])],
}
chat.ticket.variants = [third]

test('a changed result continues the version numbers, even after several changes', () => {
  const rounds = editRounds(chat)
  expect([...rounds].map(([revision, { shift }]) => [revision, shift.by])).toEqual([
    [1, 2],
    [2, 3],
  ])
  expect(chat.messages.map((message) => noteQuote(chat, message)?.version)).toEqual([
    undefined,
    2,
    3,
  ])
  expect(knownVersion(chat, third)).toBe(4)
  const open = [{ ticket: chat.ticket, variant: third, notes: [], from: 1 }]
  expect(nextVersion(open, [chat])).toBe(5)
})

test('a plan that changes a result names the result and its next version', () => {
  const plan = (revision: number, clock: string, media = 'video') => ({
    revision,
    createdAt: at(clock),
    planSteps: [
      { skill: 'run_ad_pipeline', label: 'Make 1', cost: 'paid' as const, args: { media } },
    ],
  })
  expect(changedItem(chat, plan(2, '10:11'), [])).toEqual({ name: 'first', version: 3 })
  expect(changedItem(chat, plan(3, '10:21'), [])).toEqual({ name: 'second', version: 4 })

  // A plain message does not say which result it is about, so it refers to the only one.
  const finished = variantOf('only', { status: 'approved', createdAt: at('10:01') })
  const told = { ...chat, messages: [said(0, '10:00'), said(1, '10:10')], results: [] }
  const holding = (variants: Variant[]) => ({ ...told, ticket: { ...chat.ticket, variants } })
  expect(changedItem(holding([finished]), plan(2, '10:11'), [])).toEqual({
    name: 'only',
    version: 2,
  })
  const other = { ...finished, id: 'other', name: 'other' }
  expect(changedItem(holding([finished, other]), plan(2, '10:11'), [])).toBeNull()
  const later = { ...holding([finished]), results: [round(0, '10:01', [other])] }
  expect(changedItem(later, plan(2, '10:11'), [])).toBeNull()
  expect(changedItem(holding([finished]), plan(2, '10:11', 'image'), [])).toBeNull()
})

test('results belong to the last round that was opened before they were made', () => {
  const messages = [said(0, '10:00'), said(1, '10:05'), said(2, '10:20')]
  expect(itemsRound(messages, [{ createdAt: at('10:10') }])).toBe(1)
  expect(itemsRound(messages, [{ createdAt: at('09:00') }])).toBe(0)
  expect(itemsRound(messages, [{ createdAt: 'soon' }])).toBeNull()
})

test('if two results have the quoted id, the quoted name decides between them', () => {
  const others = [variantOf('x', { name: 'A' }), variantOf('x', { name: 'B', version: 2 })]
  const found = (quote: MessageQuote) => heldBefore(chat, quote, 3, others)?.variant.name
  expect(found(opens('x', 2, 'A'))).toBe('A')
  expect(found(opens('x', 2))).toBe('B')
  expect(found(opens('x', 7, 'C'))).toBe('A')
  expect(found(opens('gone', 1))).toBeUndefined()
})

test('a quoted video is shown by its key frame, and a picture by the quoted version', () => {
  expect(quotedResult({ ...third, url: 'https://a.example/3.mp4' }).picture).toBe(
    'https://a.example/3',
  )
  const before = { step: 'images', version: 1, concept: null, url: 'https://a.example/1' }
  const picture = variantOf('p', {
    media: 'image',
    step: 'images',
    version: 2,
    url: 'https://a.example/2',
    history: [{ ...before, at: at('10:30') }],
  })
  expect(quotedResult(picture, 1).picture).toBe('https://a.example/1')
  expect(quotedResult(picture, 2, at('10:40')).picture).toBe('https://a.example/2')
})

test('a message keeps the picture that it quoted, even if the video has a newer version', () => {
  const quote = { variantId: 'third', version: 1, pictureUrl: 'https://a.example/then' }
  const picture = (version: number) => {
    const ticket = { ...chat.ticket, variants: [{ ...third, version }] }
    return noteQuote({ ...chat, ticket }, said(2, '10:30', quote))?.picture
  }
  expect([picture(1), picture(2)]).toEqual(['https://a.example/3', 'https://a.example/then'])
})
