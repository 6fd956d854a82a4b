import { useEffect, useState } from 'react'
import { lockHolds } from '../../../account/entry/plan-lock.ts'
import { track } from '../../../core/analytics/track.ts'
import { readingTime, toast } from '../../../kit/layers/toast.tsx'
import type { LinkIssue } from '../../checks/check-links.ts'
import type { AdSetView } from '../../state/campaigns-data.ts'
import type { PendingEntry } from '../../state/campaigns-state.ts'
import { PUBLISH_COPY } from '../publish-copy.ts'
import { closePublishResult, publishAndTell } from '../sending/publish-and-tell.ts'
import { waitsForWords, type WordsState } from '../words/row-words.ts'
import type { OpenIssue } from './links-confirm.tsx'

interface ListedAd {
  row: PendingEntry
  writing: WordsState | undefined
  checks: { links: readonly LinkIssue[] }
}

interface Question {
  issues: readonly OpenIssue[]
  rowIds: readonly string[]
}

/**
 * Handles "Publish all", and asks first about questionable links. Only the rows that the operator
 * saw are published, because a colleague may add others at any time.
 */
export function usePublish(adSet: AdSetView, ads: readonly ListedAd[]) {
  const [question, setQuestion] = useState<Question | null>(null)
  useEffect(() => () => closePublishResult(adSet.id), [adSet.id])
  // A colleague may change a link while the dialog is open.
  const askedNow = issuesOf(ads.filter(({ row }) => question?.rowIds.includes(row.id)))

  async function press() {
    const rowIds = ads.map(({ row }) => row.id)
    const issues = issuesOf(ads)
    const isLocked = lockHolds('publish', 'campaign_publish')
    track('ad_publish_clicked', {
      rows_count: ads.length,
      words_state: wordsStateOf(ads),
      open_issues: issues.length,
      plan_locked: isLocked,
    })
    if (isLocked) return
    if (ads.some(isBeingWritten)) {
      const { stillWriting } = PUBLISH_COPY.section
      toast(stillWriting, { duration: readingTime(stillWriting) })
      return
    }
    if (issues.length > 0) setQuestion({ issues, rowIds })
    else await publishAndTell(adSet, rowIds)
  }

  return {
    asking: askedNow.length > 0 ? askedNow : (question?.issues ?? null),
    press,
    cancel: () => setQuestion(null),
    async confirm() {
      setQuestion(null)
      if (question) await publishAndTell(adSet, question.rowIds)
    },
  }
}

const issuesOf = (ads: readonly ListedAd[]): OpenIssue[] =>
  ads.flatMap(({ row, checks }) => checks.links.map((issue) => ({ row, issue })))

/**
 * True while the service writes the ad copy. The fields are empty then, even if the row already has
 * the copy of the running ad.
 */
const isBeingWritten = ({ writing }: ListedAd) =>
  waitsForWords(writing, 'headline') || waitsForWords(writing, 'text')

/** Returns the progress of the least finished ad on a list. */
const wordsStateOf = (ads: readonly ListedAd[]) =>
  (['queued', 'loading', 'failed', 'ready'] as const).find((status) =>
    ads.some(({ writing }) => writing?.status === status),
  )
