import { type FormEvent, useRef, useState } from 'react'
import { errorMessage } from '../../core/errors/api-error.ts'
import { adAccount } from '../../core/reads/ad-account.ts'
import { queryClient } from '../../core/reads/query-client.ts'
import { Button } from '../../kit/buttons/button.tsx'
import { LoadingButton } from '../../kit/buttons/loading-button.tsx'
import { DialogClose, DialogFooter } from '../../kit/layers/dialog.tsx'
import { toast } from '../../kit/layers/toast.tsx'
import { InlineError } from '../../kit/text/inline-error.tsx'
import type { CreativeProduct } from '../entry/creative-product.ts'
import { currentSlug } from '../entry/moved-products.ts'
import { slugNow, useProductsStore } from '../entry/products-store.ts'
import { PRODUCTS_COPY } from '../products-copy.ts'
import { PageAddress } from './page-address.tsx'
import { PhotoWell } from './photo-well.tsx'
import { ProductFields } from './product-fields.tsx'
import {
  currencyOfShop,
  PACK_PAGE_FIELDS,
  PAGE_FIELDS,
  type ProductForm,
  unreadableNumbers,
  withCurrency,
} from './product-form.ts'
import { productLink } from './product-link.ts'
import { collapsed, productNamed } from './product-names.ts'
import { type EditableProduct, formOf, productPatch } from './product-patch.ts'
import { RemoveProduct } from './remove-product.tsx'
import { useProductForm } from './use-product-form.ts'
import { useProductPhoto } from './use-product-photo.ts'

const COPY = PRODUCTS_COPY.edit

interface EditProductFormProps {
  product: EditableProduct
  products: readonly CreativeProduct[]
  /** True while the product is being saved or deleted. */
  busy: boolean
  onBusy: (busy: boolean) => void
  onClose: () => void
}

/** The ad account's currency, if the home page has loaded it. */
const currencyOfAds = () => queryClient.getQueryData(adAccount.queryKey)?.currency

type Refusal = { at: 'name' | 'link' | 'server' | 'theirs'; message: string }

export function EditProductForm(props: EditProductFormProps) {
  const { product, products, busy, onBusy, onClose } = props
  const { details } = product
  const slug = useProductsStore(({ moved }) => currentSlug(product.slug, moved))
  const name = useRef<HTMLInputElement>(null)
  const [refusal, setRefusal] = useState<Refusal>()
  /**
   * A colleague may change the product while this form is open. Only the fields edited here
   * overwrite those changes.
   */
  const [opened, setOpened] = useState(product)
  const fields = useProductForm(
    () => formOf(product, currencyOfShop(products, currencyOfAds())),
    details.addedByHand ? PAGE_FIELDS : PACK_PAGE_FIELDS,
  )
  const { photo, pick, save } = useProductPhoto()
  const { page } = fields
  const form = withCurrency(fields.form)
  const refusalAt = (at: Refusal['at']) => (refusal?.at === at ? refusal.message : undefined)
  const notSaved = refusalAt('server') ?? refusalAt('theirs')

  async function submit(event: FormEvent) {
    event.preventDefault()
    const wrong = unreadableNumbers(form)
    if (busy || photo.status === 'uploading' || wrong.price || wrong.stock) return
    const others = products.filter((other) => other.slug !== slug)
    const refused = refusalOf(form, details.addedByHand ? others : null)
    setRefusal(refused)
    if (refused) return refused.at === 'name' && name.current?.focus()

    const patch = productPatch(opened, form)
    const hasPhoto = photo.status === 'done' && photo.upload.kind === 'image'
    if (Object.keys(patch).length === 0 && !hasPhoto) return onClose()
    onBusy(true)
    const theirs = patch.description === undefined ? '' : await descriptionNow(slug)
    if (theirs && ![opened.details.description, patch.description].includes(theirs)) {
      // The colleague's text is shown now, so saving again may overwrite it.
      setOpened({ ...opened, details: { ...opened.details, description: theirs } })
      setRefusal({ at: 'theirs', message: COPY.changedMeanwhile(theirs) })
      return onBusy(false)
    }
    try {
      if (hasPhoto) patch.imageAssetId = await save(collapsed(form.name) || product.name)
      const saved = await useProductsStore.getState().update(slug, patch)
      toast.success(COPY.saved(saved.name))
      onClose()
    } catch (error) {
      setRefusal({ at: 'server', message: errorMessage(error, COPY.saveFailed) })
    }
    onBusy(false)
  }

  function change(changes: Partial<ProductForm>) {
    // An error stays until its own field changes, because other fields may reformat themselves.
    setRefusal((held) => (held && held.at !== 'server' && !(held.at in changes) ? held : undefined))
    fields.change(changes)
  }

  async function readPage() {
    const filled = await fields.readPage()
    // The operator has yet to decide about a colleague's text.
    if (filled) setRefusal((held) => (held?.at === 'theirs' ? held : undefined))
  }

  return (
    <>
      <PageAddress
        link={form.link}
        reading={page.status === 'reading'}
        read={fields.isRead}
        refusal={page.status === 'failed' ? page.message : refusalAt('link')}
        disabled={busy}
        onLink={(link) => change({ link })}
        onRead={() => void readPage()}
        onStop={fields.stopReading}
      />
      <form noValidate onSubmit={(event) => void submit(event)} className="flex flex-col gap-5">
        <div className="flex gap-6 max-sm:flex-col">
          <PhotoWell
            photo={photo}
            imageUrl={product.imageUrl}
            disabled={busy}
            onPick={(file) => void pick(file)}
          />
          <ProductFields
            fields={{ ...fields, change }}
            disabled={busy}
            {...(details.addedByHand && {
              own: { nameRef: name, nameRefusal: refusalAt('name') },
            })}
          />
        </div>
        {notSaved && <InlineError>{notSaved}</InlineError>}
        <DialogFooter>
          <DialogClose asChild>
            <Button type="button" variant="ghost" disabled={busy}>
              {PRODUCTS_COPY.cancel}
            </Button>
          </DialogClose>
          <RemoveProduct
            product={{ ...product, slug }}
            busy={busy}
            onBusy={onBusy}
            onRemoved={onClose}
          />
          <Button type="submit" variant="primary" disabled={busy || photo.status === 'uploading'}>
            <LoadingButton isLoading={busy} loadingText={COPY.saving}>
              {COPY.submit}
            </LoadingButton>
          </Button>
        </DialogFooter>
      </form>
    </>
  )
}

/** Reloads the description, which a colleague may have changed since the form was opened. */
async function descriptionNow(slug: string) {
  await useProductsStore.getState().refresh()
  const { real } = useProductsStore.getState()
  return real.find((product) => product.slug === slugNow(slug))?.details?.description
}

/** `others` is null for a product whose name cannot be changed. */
function refusalOf(
  { name, link }: ProductForm,
  others: readonly CreativeProduct[] | null,
): Refusal | undefined {
  if (others && !name.trim()) return { at: 'name', message: COPY.nameMissing }
  const taken = others && productNamed(others, name)
  if (taken) return { at: 'name', message: COPY.nameTaken(taken.name) }
  // Saving an invalid address would clear the product's current one.
  if (link.trim() && !productLink(link)) {
    return { at: 'link', message: PRODUCTS_COPY.page.notAnAddress }
  }
  return undefined
}
