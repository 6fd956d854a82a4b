import { archivedDay } from '../../work/archive/archived-chats.ts'

export const SEARCH_COPY = {
  label: 'Search or jump to',
  suggested: 'Suggested',
  goTo: 'Go to',
  archived: 'Archived',
  nothing: (query: string) => `Nothing found for “${query}”`,
  archivedRow(archivedAt: string, now: number) {
    const day = archivedDay(archivedAt, now)
    return day ? `Archived ${day}` : 'Archived'
  },
}
