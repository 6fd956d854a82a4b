import type { MetaTree } from '@plivan/contract/records/meta-tree.ts'
import { derive } from '../core/adapters/derive.ts'
import { createQuerySource } from '../core/reads/query-client.ts'
import { onSignOut } from '../core/sign-out.ts'
import { getStateStore } from '../core/slots/server-state.ts'
import type { StateSlot } from '../core/slots/state-slot.ts'
import { TREE_RANGE, treeFor, treeReading } from './entry/meta-tree.ts'
import { useSwitching } from './operations/switch-ads.ts'
import { useNewRows } from './publish/list/new-rows.ts'
import { publishListSource, pendingNow } from './publish/list/publish-list.ts'
import { type UploadRow, useUploads } from './publish/list/uploads.ts'
import { useUnsavedOps } from './publish/sending/batches.ts'
import { usePublishing } from './publish/sending/publish-rows.ts'
import { recentBatchesSource } from './publish/sending/recent-batches.ts'
import { useWritings } from './publish/words/ad-words.ts'
import type { WordsState } from './publish/words/row-words.ts'
import { shownTree, useAdSetRange } from './state/ad-set-range.ts'
import { type AdView, adsOfTree } from './state/campaigns-data.ts'
import { type Campaigns, campaignsNow, campaignsSource } from './state/campaigns-now.ts'
import type { PublishBatch } from './state/publish-batches.ts'
import { CAMPAIGNS_STATE_KEY } from './state/slot-keys.ts'
import { useUnsavedChanges } from './state/write-campaigns.ts'
import { useUnsavedLinks } from './state/write-links.ts'

/**
 * The state of the shop's campaigns. Each change creates a new object that reuses the unchanged
 * parts.
 */
export interface CampaignsSnapshot extends Campaigns {
  /** The outcome of the last read of the account. If it failed, the old figures are kept. */
  status: 'loading' | 'ready' | 'error'
  error: string | null
  errorCode: ReturnType<typeof treeReading>['errorCode']
  /** When the figures were read from Meta. */
  fetchedAt: number | null
  /** True if the groups, the publish list and the log could not be read. */
  groupsFailed: boolean

  /**
   * The date range of the table of ads, and its ads with their figures. The ads are null until they
   * have been read.
   */
  adSetRange: string
  rangeAds: readonly AdView[] | null
  rangeStatus: CampaignsSnapshot['status']
  rangeErrorCode: CampaignsSnapshot['errorCode']
  /** The ads that are being turned on or off at Meta. */
  switching: readonly string[]

  /** Whether the service suggests ad copy for the publish list, and its progress for each row. */
  writesWords: boolean
  words: ReadonlyMap<string, WordsState>
  /** Rows that this window has just added. */
  newRows: ReadonlySet<string>
  /** Files that are added to the publish list once they are in the Library. */
  uploads: readonly UploadRow[]
  /** Why the last changes could not be saved. They are kept and can be saved again. */
  saveError: string | null

  /** The rows that this window is publishing. */
  publishing: readonly string[]
  /** The batches of the opened ad sets that the member has not cleared, newest first. */
  justPublished: readonly PublishBatch[]
  /** The batches that are still being published, by this window or another. */
  running: readonly PublishBatch[]
}

const tree = createQuerySource(treeFor())
const rangeTree = createQuerySource(treeFor())

onSignOut(() => setAdSetRange(TREE_RANGE))

/** Sets the date range of the table of ads. */
export function setAdSetRange(range: string) {
  useAdSetRange.setState({ range })
  rangeTree.turnTo(treeFor(range))
}

const rangeAds = derive(
  [
    { getState: shownTree, subscribe: rangeTree.subscribe },
    { getState: () => campaignsNow().published, subscribe: campaignsSource.subscribe },
  ],
  () => {
    const shown = shownTree()
    return shown ? adsOfTree(shown, campaignsNow().published) : null
  },
)

const arranged = () => getStateStore().slot('org', CAMPAIGNS_STATE_KEY)

export const campaignsSnapshot = derive(
  [
    campaignsSource,
    tree,
    { getState: arranged, subscribe: getStateStore().subscribe },
    useAdSetRange,
    rangeTree,
    useSwitching,
    publishListSource,
    useWritings,
    useNewRows,
    useUploads,
    useUnsavedChanges,
    useUnsavedLinks,
    usePublishing,
    recentBatchesSource,
  ],
  (): CampaignsSnapshot => ({
    ...campaignsNow(),
    ...treeReading(tree.getState()),
    fetchedAt: readAt(tree.getState()),
    groupsFailed: couldNotBeRead(arranged()),
    adSetRange: useAdSetRange.getState().range,
    rangeAds: rangeAds.getSnapshot(),
    rangeStatus: treeReading(rangeTree.getState()).status,
    rangeErrorCode: treeReading(rangeTree.getState()).errorCode,
    switching: useSwitching.getState().ids,
    pending: pendingNow(),
    writesWords: true,
    words: useWritings.getState().writings,
    newRows: useNewRows.getState().ids,
    uploads: useUploads.getState().files,
    saveError:
      [useUnsavedChanges, useUnsavedLinks, useUnsavedOps]
        .map((unsaved) => unsaved.getState().error)
        .find((error) => error !== null) ?? null,
    publishing: usePublishing.getState().ids,
    ...recentBatchesSource.getSnapshot(),
  }),
)

/** If the first read has failed, it still counts as failed during a retry. */
const couldNotBeRead = ({ status, value, error }: StateSlot) =>
  status === 'error' || (status === 'loading' && value === null && error !== null)

/**
 * Returns when the figures were read from Meta, which can be some time before the server sent them.
 */
function readAt(state: { data?: MetaTree | undefined; dataUpdatedAt: number } | undefined) {
  if (!state?.data) return null
  return Date.parse(state.data.fetchedAt ?? '') || state.dataUpdatedAt
}
