import { ROUTES } from '../../core/routes.ts'

/** What an address below the Library page opens. */
export type DeepLink =
  | { kind: 'approve' | 'pending' }
  | { kind: 'review'; variantId?: string }
  | { kind: 'text'; assetId: string }

const FIXED: Readonly<Record<string, DeepLink>> = {
  [ROUTES.libraryApprove]: { kind: 'approve' },
  [ROUTES.libraryPending]: { kind: 'pending' },
  [ROUTES.libraryReview]: { kind: 'review' },
}

export function deepLinkOf(pathname: string): DeepLink | null {
  const path = pathname.replace(/\/+$/, '')
  const fixed = FIXED[path]
  if (fixed) return fixed
  const assetId = idBelow(ROUTES.libraryText, path)
  if (assetId !== null) return assetId ? { kind: 'text', assetId } : null
  const variantId = idBelow(ROUTES.libraryReview, path)
  if (variantId === null) return null
  return variantId ? { kind: 'review', variantId } : { kind: 'review' }
}

/** Empty for an id that cannot be decoded; null if the address is not below `route`. */
function idBelow(route: string, path: string) {
  if (!path.startsWith(`${route}/`)) return null
  try {
    return decodeURIComponent(path.slice(route.length + 1))
  } catch {
    return ''
  }
}
