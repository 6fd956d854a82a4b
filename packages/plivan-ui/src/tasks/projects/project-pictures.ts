import type { LibraryItem } from '@plivan/contract/records/library.ts'

const PROJECT_COVER_MAX = 3
/** Results with these verdicts are not shown on projects and chats. */
const NOT_AN_OUTPUT: readonly string[] = ['declined', 'failed']

type Item = Pick<
  LibraryItem,
  'createdAt' | 'verdict' | 'projectId' | 'ticketId' | 'posterUrl' | 'url'
>

/** The newest pictures of a project. `ticketIds` are the `remoteId`s of its chats and their jobs. */
export const projectCovers = (
  items: readonly Item[],
  projectId: string,
  ticketIds: ReadonlySet<string>,
  max = PROJECT_COVER_MAX,
) =>
  newestPictures(
    items,
    // Older servers do not send the project of an item.
    (item) => (item.projectId ? item.projectId === projectId : isMadeIn(item, ticketIds)),
    max,
  )

/** The newest pictures that a chat and its jobs have made. */
export const chatPosters = (items: readonly Item[], ticketIds: ReadonlySet<string>) =>
  newestPictures(items, (item) => isMadeIn(item, ticketIds), PROJECT_COVER_MAX)

const isMadeIn = ({ ticketId }: Item, ticketIds: ReadonlySet<string>) =>
  ticketId !== null && ticketIds.has(ticketId)

const newestPictures = (
  items: readonly Item[],
  belongs: (item: Item) => boolean,
  max: number,
): string[] =>
  items
    .filter((item) => !NOT_AN_OUTPUT.includes(item.verdict) && belongs(item))
    .sort((a, b) => Date.parse(b.createdAt) - Date.parse(a.createdAt))
    .slice(0, max)
    .map(({ posterUrl, url }) => posterUrl ?? url)
