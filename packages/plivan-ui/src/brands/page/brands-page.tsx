import type { Brand } from '@plivan/contract/records/brand.ts'
import { useEffect, useState } from 'react'
import { useSearchParams } from 'react-router'
import { PageHead } from '../../frame/page-head.tsx'
import { Button } from '../../kit/buttons/button.tsx'
import { Segmented } from '../../kit/fields/segmented.tsx'
import { toast } from '../../kit/layers/toast.tsx'
import { Card } from '../../kit/layout/card.tsx'
import { EmptyState } from '../../kit/layout/empty-state.tsx'
import { ErrorState } from '../../kit/layout/error-state.tsx'
import { PageInner } from '../../kit/layout/page-frame.tsx'
import { Icon } from '../../kit/look/icon.tsx'
import { showFailure } from '../../work/answers/show-result.ts'
import { BRANDS_COPY as COPY } from '../brands-copy.ts'
import { BrandCreateDialog } from '../dialogs/brand-create-dialog.tsx'
import { BrandDeleteDialog } from '../dialogs/brand-delete-dialog.tsx'
import { BrandEditDialog } from '../dialogs/brand-edit-dialog.tsx'
import { BRANDS_POLL_MS, brandsReading, useBrandsStore } from '../entry/brands-store.ts'
import { BrandCard, BrandCardSkeleton } from './brand-card.tsx'
import type { BrandActions } from './brand-menu.tsx'
import { brandsViewOf } from './brand-picture.ts'
import { BrandRow } from './brand-row.tsx'

const BRANDS_SKELETON_COUNT = 4
const GRID = 'grid grid-cols-4 gap-3 @max-[1100px]/page:grid-cols-3 @max-[800px]/page:grid-cols-2'

const VIEWS = [
  { value: 'grid', icon: <Icon name="grid" />, ariaLabel: COPY.views.grid },
  { value: 'list', icon: <Icon name="list" />, ariaLabel: COPY.views.list },
]

/** Lists the shop's brands, each with a picture of its website. */
export function BrandsPage() {
  const { status, brands } = useBrands()
  const [query, setQuery] = useSearchParams()
  const view = brandsViewOf(query)
  const [adding, setAdding] = useState(false)

  return (
    <PageInner width="wide">
      <PageHead
        title={COPY.title}
        sub={
          status === 'error' ? '' : status === 'ready' ? COPY.sub(brands.length) : COPY.subLoading
        }
        actions={
          <>
            <Segmented
              aria-label={COPY.views.label}
              options={VIEWS}
              value={view}
              onValueChange={(next) =>
                setQuery(next === 'list' ? { view: next } : {}, { replace: true })
              }
            />
            {/* Secondary when there are no brands, because the empty page has its own primary
                button. */}
            <Button
              variant={status === 'ready' && brands.length === 0 ? 'secondary' : 'primary'}
              onClick={() => setAdding(true)}
            >
              <Icon name="plus" />
              {COPY.newBrand}
            </Button>
          </>
        }
      />
      <ShownBrands view={view} onAdd={() => setAdding(true)} />
      <BrandCreateDialog open={adding} onClose={() => setAdding(false)} />
    </PageInner>
  )
}

interface ShownBrandsProps {
  view: ReturnType<typeof brandsViewOf>
  onAdd: () => void
}

function ShownBrands({ view, onAdd }: ShownBrandsProps) {
  const { status, errorCode, brands, load } = useBrandsStore()
  const { actions, dialogs } = useBrandDialogs(brands)

  if (status === 'error') {
    return (
      <ErrorState
        title={COPY.loadFailed}
        code={errorCode}
        retryLabel={COPY.retry}
        onRetry={() => void load()}
      />
    )
  }
  if (status !== 'ready') {
    return (
      <ul aria-busy className={GRID}>
        {Array.from({ length: BRANDS_SKELETON_COUNT }, (_, place) => (
          <BrandCardSkeleton key={place} />
        ))}
      </ul>
    )
  }
  return (
    <>
      {brands.length === 0 && (
        <EmptyState
          icon={<Icon name="globe" />}
          title={COPY.empty.title}
          description={COPY.empty.body}
          action={
            <Button variant="primary" onClick={onAdd}>
              {COPY.empty.action}
            </Button>
          }
        />
      )}
      {brands.length > 0 && view === 'grid' && (
        <ul className={GRID}>
          {brands.map((brand) => (
            <BrandCard key={brand.id} brand={brand} {...actions} />
          ))}
        </ul>
      )}
      {brands.length > 0 && view === 'list' && (
        <Card className="py-1">
          {brands.map((brand) => (
            <BrandRow key={brand.id} brand={brand} {...actions} />
          ))}
        </Card>
      )}
      {dialogs}
    </>
  )
}

/** Loads the brands when the page opens, and polls while a website is being read. */
function useBrands() {
  const state = useBrandsStore()
  const { load } = state
  const isReading = brandsReading(state.brands)
  useEffect(() => {
    void load({ force: useBrandsStore.getState().status === 'ready' })
  }, [load])
  useEffect(() => {
    if (!isReading) return
    const timer = setInterval(() => void load({ force: true }), BRANDS_POLL_MS)
    return () => clearInterval(timer)
  }, [isReading, load])
  return state
}

/** The dialogs that a brand's menu opens. They close if the brand is deleted elsewhere. */
function useBrandDialogs(brands: readonly Brand[]) {
  const [open, setOpen] = useState<{ dialog: 'edit' | 'delete'; id: string } | null>(null)
  const brand = brands.find(({ id }) => id === open?.id) ?? null
  const close = () => setOpen(null)
  const actions: BrandActions = {
    onEdit: ({ id }) => setOpen({ dialog: 'edit', id }),
    onDelete: ({ id }) => setOpen({ dialog: 'delete', id }),
    onReanalyze: (asked) => void readAgain(asked),
  }
  const dialogs = (
    <>
      <BrandEditDialog brand={open?.dialog === 'edit' ? brand : null} onClose={close} />
      <BrandDeleteDialog brand={open?.dialog === 'delete' ? brand : null} onClose={close} />
    </>
  )
  return { actions, dialogs }
}

async function readAgain({ id, name }: Brand) {
  try {
    await useBrandsStore.getState().readAgain(id)
    toast.success(COPY.again.started(name))
  } catch (error) {
    showFailure(error, 'brands_reanalyze', COPY.again.failed)
  }
}
