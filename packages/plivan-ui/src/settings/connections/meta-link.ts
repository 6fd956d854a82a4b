import {
  META_CHECK_ROW_IDS,
  type MetaCheck,
  type MetaCheckRow,
  type MetaLoginConnection,
} from '@plivan/contract/records/connections.ts'
import type { IconName } from '../../kit/look/icon.tsx'
import { clockWords } from '../../lib/format-time.ts'
import { META_COPY } from './meta-copy.ts'

const COPY = META_COPY.manage

/** Returns "refused" if Meta rejects the stored access token, so that only a new login helps. */
export function reconnectReason({ lastError, lastCheck }: MetaLoginConnection) {
  const hasFailed = lastCheck?.rows.some(({ id, status }) => id === 'token' && status === 'fail')
  return lastError === 'unauthorized' || hasFailed ? 'refused' : null
}

/** Summarises the connected assets in one line. */
export const manageSubOf = (link: MetaLoginConnection) =>
  [
    link.adAccountName,
    link.adAccountId && COPY.act(link.adAccountId),
    link.pageName && COPY.page(link.pageName),
    link.instagramUsername && COPY.instagram(link.instagramUsername),
  ]
    .filter(Boolean)
    .join(' · ')

type KnownId = (typeof META_CHECK_ROW_IDS)[number]

const ICONS: Record<KnownId, IconName> = {
  token: 'shield',
  accounts: 'wallet',
  objects: 'layers',
  insights: 'chart',
  video: 'video',
  image: 'image',
  creative: 'sparkle',
  ad: 'pause',
  status: 'zap',
  pixel: 'target',
  limits: 'clock',
}

/** One row of the check. */
export interface ManageRow extends Pick<MetaCheckRow, 'id' | 'call' | 'result' | 'error'> {
  icon: IconName
  title: string
  detail: string
  /** The server's status, or "idle" if this row was never checked. */
  state: string
}

/** The known rows in their fixed order, followed by any that a newer server adds. */
export function metaRowsOf(check?: MetaCheck | null, source?: string): ManageRow[] {
  const tried = new Map(check?.rows.map((row) => [row.id, row]))
  const known = META_CHECK_ROW_IDS.map((id): ManageRow => {
    const { title, detail, call } = COPY.rows[id]
    const isPasted = id === 'token' && source === 'pasted'
    const row = tried.get(id)
    return {
      id,
      icon: ICONS[id],
      title,
      detail: isPasted ? COPY.pastedToken : detail,
      call,
      state: row?.status ?? 'idle',
      result: row?.result,
      error: row?.error,
    }
  })
  const ids: readonly string[] = META_CHECK_ROW_IDS
  const others = (check?.rows ?? []).flatMap(({ status, ...row }): ManageRow[] =>
    ids.includes(row.id) ? [] : [{ ...row, icon: 'zap', title: row.id, detail: '', state: status }],
  )
  return [...known, ...others]
}

/** Summarises the check in a few words. `total` is the number of visible rows. */
export function checkHeadline(
  check: MetaCheck | null | undefined,
  total: number,
  now = Date.now(),
) {
  const words = COPY.headline
  if (!check) return words.notRun(total)
  const at = clockWords(check.ranAt, now)
  const count = (...wanted: string[]) =>
    check.rows.filter(({ status }) => wanted.includes(status)).length
  const [worked, failed, noted] = [count('ok', 'warn'), count('fail'), count('warn')]
  // The check can fail for a reason that has no row.
  if (!check.ok && failed === 0) return words.someFail(at)
  const left = Math.max(0, total - worked - failed)
  if (failed + left + noted === 0) return words.allWork(total, at)
  const rest = [
    ...(failed > 0 ? [words.failed(failed)] : []),
    ...(left > 0 ? [words.notTried(left)] : []),
    ...(noted > 0 ? [words.withNote(noted)] : []),
  ]
  return words.some(worked, total, rest, at)
}
