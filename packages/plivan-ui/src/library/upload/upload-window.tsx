import type { LibraryItem } from '@plivan/contract/records/library.ts'
import { type KeyboardEvent, useRef, useState } from 'react'
import { useNavigate } from 'react-router'
import { useFreshProducts, useProducts } from '../../brands/entry/use-products.ts'
import { campaigns as shopCampaigns } from '../../campaigns/entry/campaigns.ts'
import type { UploadAdSet, UploadCampaign } from '../../campaigns/entry/upload-list.ts'
import { track } from '../../core/analytics/track.ts'
import { Button } from '../../kit/buttons/button.tsx'
import { LoadingButton } from '../../kit/buttons/loading-button.tsx'
import { PIECES_COPY } from '../../kit/copy/pieces-copy.ts'
import { InputGroup } from '../../kit/fields/input-group.tsx'
import { Input } from '../../kit/fields/input.tsx'
import {
  DialogContent,
  DialogDescription,
  DialogHeader,
  DialogTitle,
} from '../../kit/layers/dialog.tsx'
import { toast } from '../../kit/layers/toast.tsx'
import { ErrorState } from '../../kit/layout/error-state.tsx'
import { Icon } from '../../kit/look/icon.tsx'
import { useMountedRef } from '../../kit/watch/mounted-ref.ts'
import { AdSetChoices } from './ad-set-choices.tsx'
import { filterCampaigns, orderCampaigns, commonProduct, guessedAdSet } from './upload-choices.ts'
import { UPLOAD_COPY as COPY } from './upload-copy.ts'
import { UploadStrip } from './upload-strip.tsx'

interface UploadWindowProps {
  items: readonly LibraryItem[]
  /** Null while they are loading. */
  campaigns: readonly UploadCampaign[] | null
  /** Why the campaigns could not be loaded, or null. */
  failure: string | null
  /** An ad set that was just created for the items. */
  made: string | null
  onRetry: () => void
  onNewCampaign: () => void
  onAdded: () => void
}

/** Chooses the ad set to which creatives are added as ads. */
export function UploadWindow({
  items,
  campaigns,
  failure,
  made,
  onRetry,
  onNewCampaign,
  onAdded,
}: UploadWindowProps) {
  const navigate = useNavigate()
  useFreshProducts()
  const { find } = useProducts()
  const [search, setSearch] = useState('')
  const [chosenId, setChosenId] = useState<string>()
  const [adding, setAdding] = useState(false)
  const isAdding = useRef(false)
  const isShown = useMountedRef()
  // A new ad set replaces the earlier choice.
  const [known, setKnown] = useState(made)
  if (made !== known) {
    setKnown(made)
    setChosenId(undefined)
    setSearch('')
  }

  const productId = commonProduct(items)
  const product = (productId && find(productId)) || null
  const all = orderCampaigns(campaigns ?? [], product)
  const found = filterCampaigns(all, search)
  const adSets = found.flatMap((campaign) => campaign.adSets)
  const guessed = guessedAdSet(all, product)?.id
  // The list is refreshed while the window is open. The first suggestion is kept, so that Enter
  // always adds to the same ad set.
  const [guess, setGuess] = useState(guessed)
  if (guess === undefined && guessed) setGuess(guessed)
  const wanted = adSets.find(({ id }) => id === (chosenId ?? made ?? guess))
  // Enter never adds to an ad set that the search hides. If the search finds only one, it is
  // selected.
  const chosen = wanted ?? (search.trim() && adSets.length === 1 ? adSets[0] : undefined)

  async function add() {
    if (!chosen || isAdding.current) return
    isAdding.current = true
    setAdding(true)
    const result = await shopCampaigns().queueCreatives(items, chosen.id)
    track('library_campaign_upload_confirmed', {
      count: items.length,
      ad_set_was_guessed: guess !== undefined,
      guess_kept: guess === chosen.id,
      outcome: result.ok ? 'added' : 'failed',
    })
    isAdding.current = false
    setAdding(false)
    if (!result.ok) return
    toast.success(result.message, { duration: TOAST_MS })
    if (!isShown.current) return
    onAdded()
    if (result.route) void navigate(result.route)
  }

  function press(event: KeyboardEvent) {
    if (event.key !== 'Enter' || event.nativeEvent.isComposing) return
    if (!(event.target instanceof HTMLButtonElement && !isRadio(event))) {
      event.preventDefault()
      void add()
    }
  }

  /** The arrow keys move through the ad sets while the focus stays in the search field. */
  function walk(event: KeyboardEvent) {
    const step = { ArrowDown: 1, ArrowUp: -1 }[event.key]
    if (!step) return
    event.preventDefault()
    const at = adSets.findIndex(({ id }) => id === chosen?.id)
    const next = adSets.at((at < 0 && step < 0 ? 0 : at + step) % adSets.length)
    if (next) setChosenId(next.id)
  }

  return (
    <DialogContent className="gap-4" onKeyDown={press}>
      <DialogHeader>
        <DialogTitle>{COPY.title}</DialogTitle>
        <DialogDescription>{COPY.sub}</DialogDescription>
      </DialogHeader>
      <div className="flex items-end gap-4">
        <UploadStrip items={items} />
        <p className="text-13 text-ink-3">
          {product ? COPY.allWith(items.length, product.name) : COPY.picked(items.length)}
        </p>
      </div>
      {failure === null ? (
        <>
          <InputGroup icon={<Icon name="search" />}>
            <Input
              type="search"
              aria-label={COPY.search}
              placeholder={COPY.search}
              value={search}
              onChange={({ currentTarget }) => setSearch(currentTarget.value)}
              onKeyDown={walk}
            />
          </InputGroup>
          <AdSetChoices
            campaigns={campaigns && found}
            search={search}
            product={product}
            chosen={chosen}
            onChoose={setChosenId}
          />
        </>
      ) : (
        <ErrorState
          title={COPY.failed}
          message={failure}
          retryLabel={PIECES_COPY.notice.retry}
          onRetry={onRetry}
        />
      )}
      <div className="flex items-center justify-between gap-3">
        <Button variant="ghost" className="-ml-4" disabled={adding} onClick={onNewCampaign}>
          <Icon name="plus" />
          {COPY.newCampaign}
        </Button>
        <Button
          variant="primary"
          className="min-w-0"
          disabled={!chosen || adding}
          aria-busy={adding}
          onClick={() => void add()}
        >
          <LoadingButton isLoading={adding} loadingText={COPY.adding}>
            <span className="truncate">{addWords(items.length, chosen)}</span>
          </LoadingButton>
        </Button>
      </div>
    </DialogContent>
  )
}

/** Longer than usual, because the message also lists what was already there. */
const TOAST_MS = 6000

const isRadio = ({ target }: KeyboardEvent) =>
  target instanceof HTMLElement && target.role === 'radio'

const addWords = (count: number, adSet: UploadAdSet | undefined) =>
  adSet ? COPY.add(count, adSet.name) : COPY.choose
