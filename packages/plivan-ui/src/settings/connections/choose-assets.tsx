import type { MetaLoginAssets, MetaLoginConnection } from '@plivan/contract/records/connections.ts'
import {
  type FormEvent,
  type KeyboardEvent,
  useEffect,
  useEffectEvent,
  useRef,
  useState,
} from 'react'
import { track } from '../../core/analytics/track.ts'
import { errorMessage } from '../../core/errors/api-error.ts'
import { Button } from '../../kit/buttons/button.tsx'
import { LoadingButton } from '../../kit/buttons/loading-button.tsx'
import { InlineError } from '../../kit/text/inline-error.tsx'
import { AssetRow } from './asset-row.tsx'
import { META_COPY } from './meta-copy.ts'
import { MetaDialogHead } from './meta-dialog-head.tsx'
import {
  defaultChoiceOf,
  formerChoiceOf,
  formerLink,
  type MetaAssetChoice,
  pageChoice,
  saveChoice,
} from './meta-login.ts'

const COPY = META_COPY.choice

interface ChooseAssetsProps {
  attempt: string
  assets: MetaLoginAssets
  onCancel: () => void
  onConnected: (link: MetaLoginConnection) => void
}

/** What of the login the shop works with. Most only look at it and connect. */
export function ChooseAssets({ attempt, assets, onCancel, onConnected }: ChooseAssetsProps) {
  const [choice, setChoice] = useState(() => defaultChoiceOf(assets))
  const [touched, setTouched] = useState(false)
  const [saving, setSaving] = useState(false)
  const [error, setError] = useState<string>()
  const before = useLinkBefore((link) => {
    if (!touched) setChoice((chosen) => ({ ...chosen, ...formerChoiceOf(assets, link) }))
  })
  const { adAccountId, pageId } = choice
  function pick(part: MetaAssetChoice) {
    setTouched(true)
    setChoice((chosen) => ({ ...chosen, ...part }))
  }

  async function save(event: FormEvent) {
    event.preventDefault()
    if (!adAccountId || !pageId || saving) return
    track('connection_flow_assets_submitted', {
      has_business: Boolean(choice.businessId),
      has_instagram: Boolean(choice.instagramUserId),
      has_pixel: Boolean(choice.pixelId),
      changed_from_default: JSON.stringify(choice) !== JSON.stringify(defaultChoiceOf(assets)),
    })
    setSaving(true)
    setError(undefined)
    try {
      onConnected(await saveChoice({ ...choice, attempt, adAccountId, pageId }, before.current))
    } catch (failure) {
      setError(errorMessage(failure, COPY.failed))
      setSaving(false)
    }
  }

  return (
    // It only hears keys that the options ignore.
    // oxlint-disable-next-line jsx-a11y/no-noninteractive-element-interactions
    <form onSubmit={(event) => void save(event)} onKeyDown={submitByEnter} className="contents">
      <MetaDialogHead title={COPY.title} sub={COPY.sub} />
      <fieldset disabled={saving} className="flex min-w-0 flex-col gap-4">
        <AssetRow
          icon="store"
          {...COPY.rows.business}
          options={assets.businesses.map(withId)}
          value={choice.businessId}
          onPick={(businessId) => pick({ businessId })}
        />
        <AssetRow
          icon="wallet"
          {...COPY.rows.adAccount}
          options={assets.adAccounts.map(({ id, name, currency }) => ({
            id,
            name,
            hint: [id, currency].filter(Boolean).join(' · '),
          }))}
          value={adAccountId}
          onPick={(id) => pick({ adAccountId: id })}
        />
        <AssetRow
          icon="flag"
          {...COPY.rows.page}
          options={assets.pages.map(({ id, name, instagramUsername }) => ({
            id,
            name,
            hint: instagramUsername ? COPY.withInstagram(instagramUsername) : COPY.withoutInstagram,
          }))}
          value={pageId}
          onPick={(id) => pick(pageChoice(assets, id))}
        />
        <AssetRow
          icon="target"
          {...COPY.rows.pixel}
          options={assets.pixels.map(withId)}
          value={choice.pixelId}
          onPick={(pixelId) => pick({ pixelId })}
        />
      </fieldset>
      {error && <InlineError className="text-13">{error}</InlineError>}
      <div className="flex items-center gap-4">
        <Button variant="ghost" type="button" onClick={onCancel} className="-ml-4">
          {COPY.cancel}
        </Button>
        <span className="flex-1 text-right text-13 text-ink-3">
          {(!adAccountId || !pageId) && COPY.missing}
        </span>
        <Button variant="primary" type="submit" disabled={!adAccountId || !pageId || saving}>
          <LoadingButton isLoading={saving} loadingText={COPY.saving}>
            {COPY.save}
          </LoadingButton>
        </Button>
      </div>
    </form>
  )
}

const withId = ({ id, name }: { id: string; name: string }) => ({ id, name, hint: id })

/** Options keep Enter to themselves, though here it connects. */
function submitByEnter({ key, target, currentTarget }: KeyboardEvent<HTMLFormElement>) {
  if (key === 'Enter' && target instanceof Element && target.role === 'radio') {
    currentTarget.requestSubmit()
  }
}

/**
 * When the link was made that this one replaces. It tells them apart when an answer is lost.
 * `onFormer` hears of that link, also when Meta no longer accepts it.
 */
function useLinkBefore(onFormer: (link: MetaLoginConnection) => void) {
  const before = useRef<string>(undefined)
  const hear = useEffectEvent(onFormer)
  useEffect(() => {
    void formerLink().then((link) => {
      if (!link) return
      before.current = link.status === 'connected' ? link.connectedAt : undefined
      hear(link)
    })
  }, [])
  return before
}
