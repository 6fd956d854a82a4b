import { create } from 'zustand'

const FIRST_PAGE_LEFT_KEY = 'mp-tasks-first-left'

const useFirstPage = create(() => ({ left: readFirstPageLeft() }))

/** Whether a chat was started in this window, so that the introduction is no longer needed. */
export const useFirstPageLeft = () => useFirstPage(({ left }) => left)

export function leaveFirstPage() {
  writeFirstPageLeft()
  useFirstPage.setState({ left: true })
}

function readFirstPageLeft() {
  try {
    return sessionStorage.getItem(FIRST_PAGE_LEFT_KEY) === '1'
  } catch {
    return false
  }
}

function writeFirstPageLeft() {
  try {
    sessionStorage.setItem(FIRST_PAGE_LEFT_KEY, '1')
  } catch {
    // Without session storage, the introduction returns when the window is reloaded.
  }
}
