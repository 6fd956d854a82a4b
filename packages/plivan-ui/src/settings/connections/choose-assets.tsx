import type { MetaLoginAssets, MetaLoginConnection } from '@plivan/contract/records/connections.ts'
import { type FormEvent, type KeyboardEvent, useEffect, useState } from 'react'
import { track } from '../../core/analytics/track.ts'
import { errorMessage } from '../../core/errors/api-error.ts'
import { Button } from '../../kit/buttons/button.tsx'
import { LoadingButton } from '../../kit/buttons/loading-button.tsx'
import { toast } from '../../kit/layers/toast.tsx'
import { InlineError } from '../../kit/text/inline-error.tsx'
import { useMountedRef } from '../../kit/watch/mounted-ref.ts'
import { useConnectionsStore } from '../entry/connections.ts'
import { AssetRow } from './asset-row.tsx'
import { META_COPY } from './meta-copy.ts'
import { MetaDialogHead } from './meta-dialog-head.tsx'
import { useMetaLinkStore } from './meta-link-store.ts'
import {
  defaultChoiceOf,
  formerChoiceOf,
  fetchMetaLink,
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

/**
 * Lets the operator choose which assets of a login the shop uses. Most operators accept the
 * preselected ones.
 */
export function ChooseAssets({ attempt, assets, onCancel, onConnected }: ChooseAssetsProps) {
  /** The connection that will be replaced, or null. Undefined while loading. */
  const [former, setFormer] = useState(knownLink)
  const [picked, setPicked] = useState<MetaAssetChoice>({})
  const [saving, setSaving] = useState(false)
  const [error, setError] = useState<string>()
  const isShown = useMountedRef()
  useEffect(() => {
    void fetchMetaLink().then((link) => setFormer((known) => link ?? known ?? null))
  }, [])
  const choice = {
    ...defaultChoiceOf(assets),
    ...(former && formerChoiceOf(assets, former)),
    ...picked,
  }
  const { adAccountId, pageId } = choice
  // Until the previous connection is known, the preselected ad account may be the wrong one.
  const isReading = former === undefined && !picked.adAccountId
  const ready = !isReading && adAccountId && pageId
  const pick = (part: MetaAssetChoice) => setPicked((held) => ({ ...held, ...part }))

  async function save(event: FormEvent) {
    event.preventDefault()
    if (!ready || saving) return
    track('connection_flow_assets_submitted', {
      has_business: Boolean(choice.businessId),
      has_instagram: Boolean(choice.instagramUserId),
      has_pixel: Boolean(choice.pixelId),
      changed_from_default: JSON.stringify(choice) !== JSON.stringify(defaultChoiceOf(assets)),
    })
    setSaving(true)
    setError(undefined)
    // Distinguishes the new connection from the old one if the response is lost.
    const before = former?.status === 'connected' ? former.connectedAt : undefined
    try {
      onConnected(await saveChoice({ ...choice, attempt, adAccountId, pageId }, before))
    } catch (failure) {
      const message = errorMessage(failure, COPY.failed)
      if (isShown.current) setError(message)
      else toast.error(message, { source: 'connection_flow', error: failure })
      setSaving(false)
    }
  }

  return (
    // Handles only Enter, which radio options do not use.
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
          options={assets.pages.map(({ id, name, instagramUserId, instagramUsername }) => ({
            id,
            name,
            hint: instagramUserId ? COPY.withInstagram(instagramUsername) : COPY.withoutInstagram,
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
        <Button variant="primary" type="submit" disabled={!ready || saving}>
          <LoadingButton
            isLoading={saving || isReading}
            loadingText={saving ? COPY.saving : COPY.save}
          >
            {COPY.save}
          </LoadingButton>
        </Button>
      </div>
    </form>
  )
}

const withId = ({ id, name }: { id: string; name: string }) => ({ id, name, hint: id })

/** Radio options prevent Enter from submitting the form, so it is submitted here. */
function submitByEnter({ key, target, currentTarget }: KeyboardEvent<HTMLFormElement>) {
  if (key === 'Enter' && target instanceof Element && target.role === 'radio') {
    currentTarget.requestSubmit()
  }
}

function knownLink(): MetaLoginConnection | null | undefined {
  const { connections } = useConnectionsStore.getState()
  if (connections?.meta.status === 'disconnected') return null
  return useMetaLinkStore.getState().link ?? undefined
}
