import { useState } from 'react'
import { toast } from '../../kit/layers/toast.tsx'
import { PRODUCTS_COPY } from '../products-copy.ts'
import { type PageFieldName, type ProductForm, withPage } from './product-form.ts'
import { useProductPageRead } from './use-product-page-read.ts'

export type ProductFormHandle = ReturnType<typeof useProductForm>

/** The fields of a product's dialog, which the product's own page may fill. */
export function useProductForm(start: () => ProductForm, pageFields: readonly PageFieldName[]) {
  const [form, setForm] = useState(start)
  const [fromPage, setFromPage] = useState<readonly PageFieldName[]>([])
  const [readLink, setReadLink] = useState<string>()
  const { state: page, read, reset } = useProductPageRead()

  function change(changes: Partial<ProductForm>) {
    setForm((held) => ({ ...held, ...changes }))
    setFromPage((fields) => fields.filter((field) => !(field in changes)))
    if ('link' in changes) reset()
  }

  /** Resolves to true if the page filled a field. */
  async function readPage() {
    const answer = await read(form.link, pageFields)
    if (!answer) return false
    setForm((held) => withPage(held, answer.page, answer.found))
    setFromPage(answer.found)
    setReadLink(form.link)
    toast.success(PRODUCTS_COPY.page.readDone)
    return true
  }

  return {
    form,
    change,
    page,
    readPage,
    stopReading: reset,
    /** The fields that still hold the page's text. */
    fromPage,
    /** True if the page at the address in the field has been read. */
    isRead: readLink === form.link,
  }
}
