import type { IconName } from '../../kit/look/icon.tsx'

/** The row that asks to connect Meta. The operator can postpone it. */
export const META_ROW_ID = 'meta'

/** A short alert with one action. */
export interface AttentionRow {
  id: string
  tone: 'red' | 'amber' | ''
  ico: IconName
  title: string
  sub: string
  link: string
  /** The page that the link opens. */
  route: string
  /** An external page that the link opens instead of the route. */
  href?: string
  /** The operator can postpone the row. */
  later?: true
}
