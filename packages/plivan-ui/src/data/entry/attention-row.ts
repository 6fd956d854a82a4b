import type { IconName } from '../../kit/look/icon.tsx'

/** The row that asks to connect Meta. It can be put off. */
export const META_ROW_ID = 'meta'

/** A short alarm with one way to act on it. */
export interface AttentionRow {
  id: string
  tone: 'red' | 'amber' | ''
  ico: IconName
  title: string
  sub: string
  link: string
  /** The page that the link opens. */
  route: string
  /** A page outside the application that the link opens instead of the route. */
  href?: string
  /** The row can be put off. */
  later?: true
}
