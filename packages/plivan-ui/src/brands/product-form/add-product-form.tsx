import { useQuery } from '@tanstack/react-query'
import { type FormEvent, useEffect, useEffectEvent, useRef, useState } from 'react'
import { track } from '../../core/analytics/track.ts'
import { errorMessage } from '../../core/errors/api-error.ts'
import { adAccount } from '../../core/reads/ad-account.ts'
import { queryClient } from '../../core/reads/query-client.ts'
import { Button } from '../../kit/buttons/button.tsx'
import { LoadingButton } from '../../kit/buttons/loading-button.tsx'
import type { ComboboxHandle } from '../../kit/fields/combobox.tsx'
import { DialogClose, DialogFooter } from '../../kit/layers/dialog.tsx'
import { toast } from '../../kit/layers/toast.tsx'
import { InlineError } from '../../kit/text/inline-error.tsx'
import type { AddProductOptions } from '../entry/add-product-dialog.tsx'
import { PRODUCTS_COPY } from '../products-copy.ts'
import { type AddRefusal, addRefusal } from './add-refusal.ts'
import { PageAddress } from './page-address.tsx'
import { PhotoWell } from './photo-well.tsx'
import { ProductFields } from './product-fields.tsx'
import {
  currencyOfShop,
  PAGE_FIELDS,
  priceOf,
  type ProductForm,
  withCurrency,
} from './product-form.ts'
import { productLink } from './product-link.ts'
import { productToAdd } from './product-to-add.ts'
import { useProductForm } from './use-product-form.ts'
import { useProductPhoto } from './use-product-photo.ts'

const COPY = PRODUCTS_COPY.add

type AddProductFormProps = AddProductOptions & {
  adding: boolean
  onAdding: (adding: boolean) => void
  onClose: () => void
}

/** The form for a new product. Its fields are empty each time the dialog opens. */
export function AddProductForm(props: AddProductFormProps) {
  const { products, onAdd, initialFile, requirePhoto, addedMessage, render } = props
  const { adding, onAdding, onClose } = props
  const name = useRef<HTMLInputElement>(null)
  const industry = useRef<ComboboxHandle>(null)
  const [refusal, setRefusal] = useState<AddRefusal | { at: 'server'; message: string }>()
  const fields = useProductForm(() => EMPTY_FORM, PAGE_FIELDS)
  const { photo, pick, save, handOver } = useProductPhoto(() =>
    toast.success(PRODUCTS_COPY.photo.photoToast),
  )
  // Only uses the cached ad account, which the home page loads if Meta is connected.
  const { data: account } = useQuery({ ...adAccount, enabled: false }, queryClient)
  const { page } = fields
  // Computed on every render, since the products may load after the dialog has opened.
  const typed = {
    ...fields.form,
    currency: fields.form.currency || currencyOfShop(products, account?.currency),
  }
  const form = withCurrency(typed)

  const takeInitialFile = useEffectEvent(() => {
    if (initialFile) void pick(initialFile)
  })
  useEffect(() => takeInitialFile(), [])

  const upload = photo.status === 'done' && photo.upload.kind === 'image' ? photo.upload : null
  const report = (failure?: string) =>
    track('plivan_product_added', {
      result: failure ? 'failed' : 'succeeded',
      failure,
      industry: form.industry || undefined,
      has_link: productLink(form.link) !== '',
      picture_source: render ? 'library_render' : upload ? 'upload' : 'none',
      has_price: priceOf(form) !== null,
      has_description: form.description.trim() !== '',
    })

  function refuse(next: AddRefusal) {
    setRefusal(next)
    if ('why' in next) report(next.why)
    if (next.at === 'name') {
      if (next.why === 'name_missing') toast.error(COPY.nameMissing)
      name.current?.focus()
    } else if (next.at === 'industry') industry.current?.open()
  }

  async function submit(event: FormEvent) {
    event.preventDefault()
    if (adding || photo.status === 'uploading') return
    const lacksPhoto = requirePhoto === true && !render && !upload
    const refused = addRefusal(form, products, lacksPhoto)
    if (refused) return refuse(refused)
    setRefusal(undefined)
    onAdding(true)
    let failure = 'picture_save_failed'
    try {
      const imageAssetId = render ? render.id : upload ? await save(form.name.trim()) : undefined
      failure = 'server_refused'
      const added = await onAdd({
        ...productToAdd(form, imageAssetId),
        photo:
          photo.status === 'done'
            ? { uploadId: photo.upload.id, name: photo.upload.name, previewUrl: photo.previewUrl }
            : null,
      })
      if (added) {
        report()
        handOver()
        toast.success((addedMessage ?? COPY.added)(added.name))
        onClose()
      }
    } catch (error) {
      report(failure)
      setRefusal({ at: 'server', message: errorMessage(error, COPY.addFailed) })
    }
    onAdding(false)
  }

  function change(changes: Partial<ProductForm>) {
    // An error stays until its own field changes, because other fields may reformat themselves.
    setRefusal((held) => (held && held.at !== 'server' && !(held.at in changes) ? held : undefined))
    fields.change(changes)
  }

  return (
    <>
      <PageAddress
        link={form.link}
        reading={page.status === 'reading'}
        read={fields.isRead}
        refusal={linkRefusal(page, refusal?.at === 'link')}
        disabled={adding}
        onLink={(link) => change({ link })}
        onRead={() => void fields.readPage().then((filled) => filled && setRefusal(undefined))}
        onStop={fields.stopReading}
      />
      <form noValidate onSubmit={(event) => void submit(event)} className="flex flex-col gap-5">
        <div className="flex gap-6 max-sm:flex-col">
          <PhotoWell
            photo={photo}
            imageUrl={render && (render.posterUrl ?? render.url)}
            missing={refusal?.at === 'photo'}
            disabled={adding || render !== undefined}
            onPick={(file) => {
              setRefusal(undefined)
              void pick(file)
            }}
          />
          <ProductFields
            fields={{ ...fields, form: typed, change }}
            disabled={adding}
            own={{
              nameRef: name,
              industryRef: industry,
              nameRefusal:
                refusal?.at === 'name' && 'message' in refusal ? refusal.message : undefined,
              industryMissing: refusal?.at === 'industry',
            }}
          />
        </div>
        {refusal?.at === 'server' && <InlineError>{refusal.message}</InlineError>}
        <DialogFooter>
          <DialogClose asChild>
            <Button type="button" variant="ghost" disabled={adding}>
              {PRODUCTS_COPY.cancel}
            </Button>
          </DialogClose>
          <Button type="submit" variant="primary" disabled={adding || photo.status === 'uploading'}>
            <LoadingButton isLoading={adding} loadingText={COPY.adding}>
              {COPY.submit}
            </LoadingButton>
          </Button>
        </DialogFooter>
      </form>
    </>
  )
}

const EMPTY_FORM: ProductForm = {
  name: '',
  link: '',
  industry: '',
  description: '',
  sizes: [],
  sizeDraft: '',
  price: '',
  /** Empty means the shop's currency. */
  currency: '',
  stock: '',
}

const linkRefusal = (page: ReturnType<typeof useProductForm>['page'], isNoAddress: boolean) => {
  if (page.status === 'failed') return page.message
  return isNoAddress ? PRODUCTS_COPY.page.notAnAddress : undefined
}
