import { Button } from '../../../kit/buttons/button.tsx'
import { Label } from '../../../kit/fields/label.tsx'
import { Icon } from '../../../kit/look/icon.tsx'
import type { LightboxMedia } from '../../../kit/media/lightbox.ts'
import { Spinner } from '../../../kit/progress/spinner.tsx'
import { clockWords } from '../../../lib/format-time.ts'
import { showResult } from '../../../work/answers/show-result.ts'
import type { LintIssue } from '../../checks/lint-copy.ts'
import { campaigns } from '../../entry/campaigns.ts'
import { textWithLink } from '../../rows/publish-words.ts'
import type { AdView } from '../../state/campaigns-data.ts'
import type { PendingEntry, StoredCreative } from '../../state/campaigns-state.ts'
import { fileOf, useHeldMedia } from '../list/creative-media.ts'
import { PUBLISH_COPY } from '../publish-copy.ts'
import {
  waitsForWords,
  AD_COPY_FIELDS,
  type WordField as FieldName,
  type WordsState,
} from '../words/row-words.ts'
import { CardPicture } from './card-picture.tsx'
import { Flash } from './flash.tsx'
import { LinkField } from './link-field.tsx'
import { PageSelect } from './page-select.tsx'
import { linkAfterPage, type RowChecks, type RowContext } from './row-checks.ts'
import { StrongerPanel, useStrongerText } from './stronger.tsx'
import { quietAction, WordField } from './word-field.tsx'

const COPY = PUBLISH_COPY.card

interface PendingRowProps {
  row: PendingEntry
  creative: StoredCreative | undefined
  /** Whether the service can write ad copy, and its progress for this row. */
  hasIdeas: boolean
  writing: WordsState | undefined
  /** True if the row was just added. */
  isNew: boolean
  /** The best running ad of this ad set. */
  live: AdView | undefined
  context: RowContext
  checks: RowChecks
  /** True while this window publishes the row, which can then no longer be changed. */
  sending: boolean
  /**
   * Set while another window publishes the row. If that window was closed, the row can be published
   * again from this time on.
   */
  sendingUntil: number | undefined
  onOpen: (media: LightboxMedia) => void
}

/** A creative on the publish list, with the copy for its future ad. */
export function PendingRow({
  row,
  creative,
  hasIdeas,
  writing,
  isNew,
  live,
  context,
  checks: { links, lint, product, likely, better },
  sending,
  sendingUntil,
  onOpen,
}: PendingRowProps) {
  const stronger = useStrongerText(row, product)
  const isOther = useHasOtherVersion(creative)
  const isSending = sending || sendingUntil !== undefined
  const isFilling = AD_COPY_FIELDS.some((field) => waitsForWords(writing, field))
  const field = (name: FieldName) => ({
    row,
    field: name,
    hasIdeas,
    writing,
    remarks: !waitsForWords(writing, name) && <Remarks issues={lint} field={name} />,
  })
  const liveLine = (line: string | undefined) =>
    live && line ? { name: live.name, line } : undefined

  const writeText = (text: string) => campaigns().updatePending(row.id, 'text', text)
  function writeHook(hook: string) {
    const [first = '', ...rest] = row.text.split('\n')
    // Replaces the first line. If the text has only one line, that line is kept below the new hook.
    writeText([hook, ...(rest.length > 0 ? rest : [first])].join('\n'))
  }
  function mendLink(link: string) {
    campaigns().updatePending(row.id, 'link', link)
    if (!waitsForWords(writing, 'text')) writeText(textWithLink(row.text, link))
  }
  function changePage(pageId: string) {
    const link = linkAfterPage(row, pageId, likely, context)
    campaigns().updatePending(row.id, 'pageId', pageId)
    if (link) campaigns().updatePending(row.id, 'link', link)
  }

  return (
    <li
      aria-label={row.name}
      data-row={row.id}
      className="relative flex gap-4 rounded-14 bg-bg-3 p-4 shadow-card"
    >
      {isNew && <Flash className="rounded-14" />}
      <CardPicture creative={creative} name={row.name} onOpen={onOpen} />
      <fieldset
        disabled={isSending}
        aria-busy={isFilling || isSending}
        className="grid min-w-0 flex-1 grid-cols-2 content-start gap-x-3 gap-y-2"
      >
        <WordField {...field('name')} />
        <div className="flex min-w-0 items-start gap-1">
          <WordField {...field('headline')} live={liveLine(live?.headline)} className="flex-1" />
          <Button
            size="icon-xs"
            variant="ghost"
            title={COPY.remove(row.name)}
            aria-label={COPY.remove(row.name)}
            className="mt-6.25 -mr-1.5"
            onClick={() => showResult(campaigns().removePending(row.id), 'ad_remove')}
          >
            <Icon name="x" />
          </Button>
        </div>
        <WordField
          {...field('text')}
          multiline
          live={liveLine(live && textWithLink(live.text, row.link))}
          className="col-span-full"
          action={
            <Button
              variant="ghost"
              className={quietAction}
              disabled={!row.text.trim() || stronger.state.phase === 'loading'}
              onClick={() => void stronger.ask()}
            >
              <Icon name="wand" size={12} />
              {PUBLISH_COPY.stronger.ask}
            </Button>
          }
        />
        <StrongerPanel
          state={stronger.state}
          onUse={(text) => {
            writeText(text)
            stronger.close()
          }}
          onHook={writeHook}
          onClose={stronger.close}
        />
        {writing?.status === 'failed' && (
          <p className="col-span-full flex items-center gap-1.5 text-12 text-ink-3">
            <Icon name="info" size={14} />
            {COPY.wordsFailed(live !== undefined)}
          </p>
        )}
        {isOther && (
          <p className="col-span-full flex items-center gap-1.5 text-12 text-ink-3">
            <Icon name="info" size={14} />
            {COPY.changed}
          </p>
        )}
        <LinkField
          row={row}
          issues={links}
          better={better}
          onMend={mendLink}
          className="col-span-full"
        />
        <WordField {...field('description')} />
        <div className="flex min-w-0 flex-col gap-1">
          <Label htmlFor={`${row.id}-page`} className="flex h-5 items-center">
            {COPY.page}
          </Label>
          <PageSelect
            id={`${row.id}-page`}
            value={row.pageId ?? ''}
            pages={context.pages}
            onChange={changePage}
          />
        </div>
        {isSending && (
          <p role="status" className="col-span-full flex items-center gap-2 text-13 text-blue-text">
            <Spinner size="sm" />
            {sendingWords(sendingUntil)}
          </p>
        )}
      </fieldset>
    </li>
  )
}

/**
 * Whether the Library now uses another version than the one that was listed. Removing the music
 * does not count, because the still image and the ad copy remain the same.
 */
function useHasOtherVersion(creative: StoredCreative | undefined) {
  const added = creative?.media
  const shown = useHeldMedia(creative?.id ?? '')
  return (
    added &&
    shown &&
    fileOf(added.url) !== fileOf(shown.url) &&
    fileOf(added.src) !== fileOf(shown.src)
  )
}

const sendingWords = (until = Number.NaN) =>
  Number.isFinite(until) ? COPY.sendingElsewhere(clockWords(until)) : COPY.sending

/** Shows remarks on the wording. They are advice and do not prevent publishing. */
const Remarks = ({ issues, field }: { issues: readonly LintIssue[]; field: FieldName }) =>
  issues.map(
    (issue) =>
      issue.field === field && (
        <p key={issue.id} className="text-12 text-ink-3">
          {issue.message}
        </p>
      ),
  )
