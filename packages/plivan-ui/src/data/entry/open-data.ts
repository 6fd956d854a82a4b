import { ROUTES } from '../../core/routes.ts'

/** The page Data, which asks this question once as it opens. */
export const askRoute = (question: string) =>
  `${ROUTES.dataSub('ask')}?${new URLSearchParams({ question })}`

export const askedIn = (search: string) => new URLSearchParams(search).get('question')?.trim() ?? ''
