import { useEffect, useRef, useState } from 'react'
import { api } from '../../core/api/api.ts'
import { errorMessage } from '../../core/errors/api-error.ts'
import { PRODUCTS_COPY } from '../products-copy.ts'
import { fieldsOnPage, PAGE_FIELDS, type PageFieldName } from './product-form.ts'
import { productLink } from './product-link.ts'

const COPY = PRODUCTS_COPY.page

type PageRead = { status: 'idle' } | { status: 'reading' } | { status: 'failed'; message: string }

/** Reads a product's web page through the server. A newer read replaces an older one. */
export function useProductPageRead() {
  const [state, setState] = useState<PageRead>({ status: 'idle' })
  const newest = useRef(0)
  const drop = () => {
    newest.current += 1
  }
  useEffect(() => drop, [])

  const fail = (message: string) => {
    setState({ status: 'failed', message })
    return null
  }

  /** Resolves to the page if it has content for one of the fields. */
  async function read(typed: string, fields: readonly PageFieldName[] = PAGE_FIELDS) {
    const link = productLink(typed)
    if (!link) return fail(COPY.readNeedsLink)
    drop()
    const reading = newest.current
    setState({ status: 'reading' })
    try {
      const page = await api.readProductPage(link)
      if (reading !== newest.current) return null
      const found = fieldsOnPage(page, fields)
      if (found.length === 0) return fail(COPY.readNothing)
      setState({ status: 'idle' })
      return { page, found }
    } catch (error) {
      return reading === newest.current ? fail(errorMessage(error, COPY.readFailed)) : null
    }
  }

  function reset() {
    drop()
    setState({ status: 'idle' })
  }

  return { state, read, reset }
}
