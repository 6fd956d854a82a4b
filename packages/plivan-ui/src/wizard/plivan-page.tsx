import { useEffect, useState } from 'react'
import { useLocation, useNavigate } from 'react-router'
import { AddProductDialog, type ProductToAdd } from '../brands/entry/add-product-dialog.tsx'
import { isUnnamed } from '../brands/entry/creative-product.ts'
import { useFreshProducts, useProducts } from '../brands/entry/use-products.ts'
import { addProductGroup } from '../campaigns/entry/product-group.ts'
import { ROUTES } from '../core/routes.ts'
import { PageHead } from '../frame/page-head.tsx'
import { tourAnchorSelector } from '../frame/tour-anchors.ts'
import { PageInner } from '../kit/layout/page-frame.tsx'
import { prefersReducedMotion } from '../lib/reduced-motion.ts'
import { useWizardMemory } from './memory/use-wizard-memory.ts'
import { NoCatalogue, PlivanFirstPage } from './page/first-page.tsx'
import { PlivanSteps } from './page/plivan-steps.tsx'
import { PlivanProductRow } from './page/product-row.tsx'
import { ProductsDialog } from './page/products-dialog.tsx'
import { useGenerate } from './page/use-generate.ts'
import { useProductOfAddress } from './page/use-product-of-address.ts'
import { useScriptDrafts } from './page/use-script-drafts.ts'
import { hasProduct } from './plan/draft.ts'
import { PLIVAN_COPY as COPY } from './plivan-copy.ts'
import { hasLines } from './scripts/script-length.ts'
import { draftScripts } from './scripts/script-state.ts'
import { scriptsGate } from './state/can-generate.ts'
import { usePlivanWizard } from './state/wizard-store.ts'
import { SummaryStep } from './steps/summary-step.tsx'

/** Turns one product into ads, step by step. */
export function PlivanPage() {
  const catalogue = useProducts()
  const { state, products, addProduct } = catalogue
  useFreshProducts()
  useWizardMemory()
  useScriptDrafts()
  useProductOfAddress(catalogue)
  const { draft, photos, hydrated, chooseProduct, setPhoto } = usePlivanWizard()
  const chosen = catalogue.find(draft.product.slug)?.slug ?? draft.product.slug
  const [allOpen, setAllOpen] = useState(false)
  const adding = useAdding()

  // An operator who has just added a product wants ads for it.
  const first = products.findLast(({ isNew }) => isNew) ?? products[0]
  const isEmpty = first !== undefined && !hasProduct(draft)
  useEffect(() => {
    if (hydrated && isEmpty) chooseProduct(first)
  }, [hydrated, isEmpty, first, chooseProduct])

  async function add({ input, photo, price }: ProductToAdd) {
    const product = await addProduct(input)
    if (photo) setPhoto(product.slug, { ...photo, role: 'product' })
    chooseProduct(product)
    // The plan does not wait for the product group, which the operator can also make later.
    void addProductGroup(product, price)
    return product
  }

  const isFirstPage = state === 'empty' || state === 'unsupported'
  return (
    <PageInner width="wide" className="flex min-h-full flex-col">
      <PageHead title={COPY.title} sub={!isFirstPage && COPY.sub} className="mb-4" />
      {state === 'empty' && <PlivanFirstPage onAdd={adding.begin} />}
      {state === 'unsupported' && <NoCatalogue />}
      {!isFirstPage && (
        <div className="grid grid-cols-[minmax(0,1fr)_316px] items-start gap-6 @max-[1200px]/page:grid-cols-[minmax(0,1fr)_292px] @max-[760px]/page:grid-cols-1">
          <div className="min-w-0">
            <PlivanProductRow
              catalogue={catalogue}
              chosen={chosen}
              photos={photos}
              onChoose={chooseProduct}
              onAll={() => setAllOpen(true)}
              onAdd={adding.begin}
            />
            <PlivanSteps />
          </div>
          <div className="sticky top-7 @max-[760px]/page:static low:static">
            <Summary loading={state === 'loading' || isEmpty} />
          </div>
        </div>
      )}
      <ProductsDialog
        open={allOpen}
        onClose={() => setAllOpen(false)}
        products={products}
        selected={chosen}
        photos={photos}
        onChoose={chooseProduct}
        onAdd={adding.begin}
      />
      <AddProductDialog
        open={adding.open}
        onClose={adding.end}
        products={products}
        addedMessage={COPY.product.addedMessage}
        onAdd={add}
      />
    </PageInner>
  )
}

function Summary({ loading }: { loading: boolean }) {
  const {
    draft,
    scripts,
    scriptsStatus,
    creating,
    error,
    photos,
    draftScripts: write,
  } = usePlivanWizard()
  const generate = useGenerate()

  /** Writes only the missing scripts, or all of them if there are none yet. */
  function writeScripts() {
    const rows = draftScripts(draft, scripts)
    const missing = rows.filter((row) => !hasLines(row)).map(({ key }) => key)
    const some = missing.length < rows.length ? { keys: missing } : {}
    void write({ ...some, keepEdits: true, trigger: 'summary' })
    showScripts()
  }

  const { slug, imageUrl } = draft.product
  const isUnseen = hasProduct(draft) && !(imageUrl ?? photos[slug])
  const instead = [
    isUnseen ? COPY.summary.noPhoto : undefined,
    draft.kind === 'video' && isUnnamed(draft.product) ? COPY.summary.noName : undefined,
    ...(draft.kind === 'video' ? draftScripts(draft, scripts).map((row) => row.instead) : []),
  ]
  return (
    <SummaryStep
      draft={draft}
      instead={[...new Set(instead.filter((words) => words !== undefined))]}
      loading={loading}
      previewUrl={photos[slug]?.previewUrl}
      creating={creating !== null}
      error={error}
      scriptsGate={scriptsGate(draft, scriptsStatus)}
      onGenerate={() => void generate()}
      onWriteScripts={writeScripts}
    />
  )
}

/** Moves from the button to the scripts: the operator should read them before buying anything. */
function showScripts() {
  const card = document.querySelector<HTMLElement>(tourAnchorSelector('plivanScriptStep'))
  if (!card) return
  card.scrollIntoView({ behavior: prefersReducedMotion() ? 'instant' : 'smooth' })
  card.tabIndex = -1
  card.focus({ preventScroll: true })
}

/** The dialog for a new product. It also has its own route. */
function useAdding() {
  const { pathname } = useLocation()
  const navigate = useNavigate()
  const [pressed, setPressed] = useState(false)
  const isAddress = pathname === ROUTES.plivanAdd
  return {
    open: pressed || isAddress,
    begin: () => setPressed(true),
    end: () => {
      setPressed(false)
      if (isAddress) void navigate(ROUTES.plivan, { replace: true })
    },
  }
}
