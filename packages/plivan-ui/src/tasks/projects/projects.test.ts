import { expect, test } from 'vitest'
import { filterProjects } from './project-chats.ts'
import { projectCovers } from './project-pictures.ts'

const item = (createdAt: string, made: object = {}) => ({
  createdAt: `2026-05-${createdAt}T08:00:00Z`,
  verdict: 'approved' as const,
  projectId: 'p1',
  ticketId: null,
  posterUrl: null,
  url: `${createdAt}.png`,
  ...made,
})

test.each([
  [
    'the three newest',
    [item('01'), item('04'), item('02'), item('03')],
    ['04.png', '03.png', '02.png'],
  ],
  [
    'no picture that was declined or failed',
    [
      item('01', { verdict: 'declined' }),
      item('02', { verdict: 'failed' }),
      item('03', { verdict: 'skipped' }),
    ],
    ['03.png'],
  ],
  ['the still of a video', [item('01', { posterUrl: 'still.png' })], ['still.png']],
  [
    'what a chat of the project made, when no project is named',
    [
      item('01', { projectId: undefined, ticketId: 'own' }),
      item('02', { projectId: null, ticketId: 'other' }),
    ],
    ['01.png'],
  ],
  ['nothing of another project', [item('01', { projectId: 'p2', ticketId: 'own' })], []],
])('a project shows %s', (_what, items, covers) => {
  expect(projectCovers(items, 'p1', new Set(['own']))).toEqual(covers)
})

test.each([
  ['', 2],
  ['  AUTUMN sale ', 1],
  ['sale autumn', 0],
])('a search for "%s" finds %i projects', (search, count) => {
  const projects = ['Autumn sale', 'Winter'].map((name) => ({
    id: name,
    name,
    visibility: 'private' as const,
    createdByUserId: null,
    createdAt: '',
    updatedAt: '',
  }))
  expect(filterProjects(projects, search)).toHaveLength(count)
})
