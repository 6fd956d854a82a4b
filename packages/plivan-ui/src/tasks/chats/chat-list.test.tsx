import type { Project } from '@plivan/contract/records/project.ts'
import { MemoryRouter } from 'react-router'
import { beforeEach, expect, test } from 'vitest'
import { render } from 'vitest-browser-react'
import { page, userEvent } from 'vitest/browser'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { cardOf, sessionOf } from '../../testing/records.ts'
import { answer, installServer, refusal } from '../../testing/stand-in-bridge.ts'
import { ChatList } from './chat-list.tsx'

const AT = '2026-03-02T09:00:00Z'
const PROJECT: Project = {
  id: 'p1',
  name: 'Autumn sale',
  visibility: 'private',
  createdByUserId: 'mara',
  createdAt: AT,
  updatedAt: AT,
}
const NILS = { id: 'nils', name: 'Nils Berg', email: 'nils@a.example', isOwner: false }

/** What the server answers besides the operator's own chat. */
let server: {
  colleague: 'refused' | 'empty'
  choice: 'refused' | 'kept'
  writes: number
  projects: Project[]
}

beforeEach(async () => {
  server = { colleague: 'empty', choice: 'kept', writes: 0, projects: [PROJECT] }
  usePlivan.setState({ session: sessionOf('mara'), sessionStatus: 'signed-in' })
  installServer((request, body) => {
    if (request === 'GET /api/team') return answer({ members: [NILS], manageUrl: null })
    if (request === 'GET /api/projects') return answer({ projects: server.projects })
    if (request.startsWith('GET /api/state/user')) return answer({ entries: [] })
    if (request.startsWith('PUT /api/state/user')) {
      server.writes += 1
      return server.choice === 'kept' ? answer({ key: 'k', ...Object(body) }) : refused()
    }
    if (!request.startsWith('GET /api/tickets')) return refusal(404, 'NOT_FOUND')
    if (!request.includes('member=nils'))
      return answer({ tickets: [cardOf('own'), cardOf('other')], cursor: 1 })
    return server.colleague === 'empty' ? answer({ tickets: [], cursor: 1 }) : refused()
  })
  await usePlivan.getState().loadBoard()
  await render(<ChatList activeId={null} />, { wrapper: MemoryRouter })
})

const refused = () => refusal(500, 'INTERNAL')
const whose = page.getByRole('combobox', { name: 'Whose chats' })
const own = page.getByRole('link', { name: /Chat own/ })
const project = page.getByRole('link', { name: 'Autumn sale' })

async function chooseNils() {
  await whose.click()
  await page.getByRole('option', { name: 'Nils Berg' }).click()
}

test('an empty list names the colleague, and the archive also shows their chats', async () => {
  await chooseNils()
  await expect.element(page.getByText('Nils Berg has no chats.')).toBeVisible()
  await expect.element(project).not.toBeInTheDocument()
  await page.getByRole('button', { name: 'Archived' }).click()
  await expect.element(page.getByText('No chat is archived.')).toBeVisible()
  await expect.element(whose).toHaveTextContent('Nils Berg')
})

test('if a colleague’s chats fail to load, the picker returns to “My chats”', async () => {
  server.colleague = 'refused'
  await chooseNils()
  await expect.element(whose).toHaveTextContent('My chats')
  await expect.element(own).toBeVisible()
})

test('projects taken over from a colleague appear on return to the window', async () => {
  await expect.element(project).toBeVisible()
  server.projects = [PROJECT, { ...PROJECT, id: 'p2', name: 'Gifts' }]
  dispatchEvent(new Event('focus'))
  await expect.element(page.getByRole('link', { name: 'Gifts' })).toBeVisible()
})

test('folded projects stay folded if the server refuses to save a change', async () => {
  await page.getByRole('button', { name: 'Hide the projects' }).click()
  await expect.element(project).not.toBeInTheDocument()
  server.choice = 'refused'
  await page.getByRole('button', { name: 'Show the projects' }).click()
  await expect.poll(() => server.writes).toBe(2)
  await expect.element(project).not.toBeInTheDocument()
})

test('the list is a single tab stop, and keeps the focus when a row disappears', async () => {
  const other = page.getByRole('link', { name: /Chat other/ })
  await expect.element(other).toBeVisible()
  whose.element().focus()
  await userEvent.keyboard('{Tab}')
  await expect.element(page.getByRole('link', { name: 'Projects' })).toHaveFocus()
  await userEvent.keyboard('{ArrowDown}')
  await expect.element(project).toHaveFocus()
  await userEvent.keyboard('{End}')
  const last = document.activeElement?.textContent?.includes('own') ? 'own' : 'other'
  await userEvent.keyboard('{Tab}')
  await expect.element(page.getByRole('button', { name: `Archive Chat ${last}` })).toHaveFocus()
  await userEvent.keyboard('{Tab}')
  await expect.element(page.getByRole('button', { name: 'Archived' })).toHaveFocus()

  await userEvent.keyboard('{Shift>}{Tab}{Tab}{/Shift}{End}')
  usePlivan.getState().removeTicket(last)
  await expect.element(last === 'own' ? other : own).toHaveFocus()
})
