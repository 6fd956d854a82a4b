import type { MetaTree } from '@plivan/contract/records/meta-tree.ts'
import { queryOptions, type QueryState, useQuery } from '@tanstack/react-query'
import type { ActionResult } from '../../core/actions/action-result.ts'
import { errorCodeOf } from '../../core/analytics/track.ts'
import { api } from '../../core/api/api.ts'
import { errorMessage } from '../../core/errors/api-error.ts'
import { keepQuery, queryClient, refetchQuery } from '../../core/reads/query-client.ts'
import { onSignOut } from '../../core/sign-out.ts'
import { isMetaQuery } from '../../settings/entry/connections.ts'
import { OPERATIONS_COPY } from '../operations/operations-copy.ts'
import { refuseWithCode } from '../state/refusals.ts'
import { withToday } from '../state/with-today.ts'
import { withOwnSteps } from './own-steps.ts'

const TODAY = 'today'
const AND_TODAY = `_and_${TODAY}`

/** The range that every page except the table of ads shows. */
export const TREE_RANGE = `last_30d${AND_TODAY}`
const ALWAYS_READ = [TREE_RANGE, TODAY]
/**
 * Finds campaigns and ads that have not run lately, which a server may leave out of a shorter
 * range. Ends yesterday.
 */
export const LONG_RANGE = 'last_90d'

/** A purchase counts for an ad that was clicked up to seven days before. */
const ATTRIBUTION = 'click_7d'

const TREES = 'meta-tree'
const trees = new Map<string, ReturnType<typeof createTree>>()

/** Meta may still list ads for a while after it has deleted them. */
const deletedAds = new Set<string>()
onSignOut(() => deletedAds.clear())

const withoutDeleted = (tree: MetaTree) => ({
  ...tree,
  ads: tree.ads.filter(({ id }) => !deletedAds.has(id)),
})

/** Removes deleted ads from every page immediately, and keeps them hidden. */
export function hideDeleted(ids: readonly string[]) {
  for (const id of ids) deletedAds.add(id)
  queryClient.setQueriesData<MetaTree>(
    { queryKey: [TREES] },
    (tree) => tree && withoutDeleted(tree),
  )
  // Totals have to exclude the deleted ads too, even those that other pages cache for longer.
  void queryClient.invalidateQueries({ predicate: isMetaQuery })
}

/** Returns the query for the ad account with its figures for a range of days. All pages share it. */
export function treeFor(range = TREE_RANGE) {
  const tree = trees.get(range) ?? createTree(range)
  trees.set(range, tree)
  return tree
}

/** The same query for sources that only follow it. Pages that need its figures read them. */
export const quietTree = (range?: string) => ({ ...treeFor(range), enabled: false })

const createTree = (range: string) =>
  keepQuery(
    queryOptions({
      queryKey: [TREES, range],
      queryFn: async () => withoutDeleted(await readTree(range)),
    }),
  )

/** The server's ranges end yesterday, so today's figures are requested separately. */
async function readTree(range: string) {
  if (!range.endsWith(AND_TODAY)) return ask(range)
  const [before, today] = await Promise.all([ask(range.slice(0, -AND_TODAY.length)), ask(TODAY)])
  return withToday(before, today)
}

/** Shares requests that start in the same tick, since most trees need today's figures. */
const asked = new Map<string, Promise<MetaTree>>()

function ask(range: string) {
  const asking =
    asked.get(range) ?? api.meta.campaigns({ range, attribution: ATTRIBUTION }).then(withOwnSteps)
  asked.set(range, asking)
  queueMicrotask(() => asked.delete(range))
  return asking
}

/** Returns the last tree that was read. It is kept while a newer one loads, and if that fails. */
export const heldTree = (range?: string) =>
  queryClient.getQueryData<MetaTree>(treeFor(range).queryKey)

/** Reads the account unless its figures are fresh. Never rejects. */
export async function loadTree(range?: string) {
  await queryClient.fetchQuery(treeFor(range)).catch(() => {})
}

/** Reads the current account, for changes that must not be sent without checking it first. */
export async function readAccount(): Promise<ActionResult<{ tree: MetaTree }>> {
  const query = treeFor()
  await refetchQuery(query)
  const { data, error } = queryClient.getQueryState<MetaTree>(query.queryKey) ?? {}
  return data && !error
    ? { ok: true, tree: data }
    : refuseWithCode('ACCOUNT_UNREAD', OPERATIONS_COPY.account.unread(errorMessage(error)))
}

/**
 * Reads the account again after a change at Meta. Resolves when all visible figures are up to date.
 */
export async function reloadTrees() {
  await Promise.all(
    [...trees].map(async ([range, tree]) => {
      const query = queryClient.getQueryCache().find(tree)
      const isWanted = query?.isActive() || query?.state.fetchStatus === 'fetching'
      if (ALWAYS_READ.includes(range) || isWanted) await refetchQuery(tree)
      // Read again the next time a page shows it.
      else query?.invalidate()
    }),
  )
}

/** Returns the status and the error of a tree's last read. */
export function treeReading(state: Pick<QueryState<MetaTree>, 'status' | 'error'> | undefined) {
  const { status = 'pending', error = null } = state ?? {}
  return {
    status: ({ pending: 'loading', error: 'error', success: 'ready' } as const)[status],
    error: error && errorMessage(error),
    /** "META_TOKEN_REJECTED" if Meta no longer accepts the shop's access. */
    errorCode: error && errorCodeOf(error),
  }
}

/** Returns the tree for a page. It is read when the page opens and when the window regains focus. */
export function useTree(range?: string, enabled = true) {
  const { data, dataUpdatedAt, ...state } = useQuery({ ...treeFor(range), enabled }, queryClient)
  return { tree: data ?? null, loadedAt: dataUpdatedAt || null, ...treeReading(state) }
}
