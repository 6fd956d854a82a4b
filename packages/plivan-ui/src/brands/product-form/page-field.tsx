import type { ReactNode } from 'react'
import { Field } from '../../kit/fields/field.tsx'
import { Badge } from '../../kit/look/badge.tsx'
import { PRODUCTS_COPY } from '../products-copy.ts'

interface PageFieldProps {
  label: string
  htmlFor: string
  /** The field's text comes from the product's web page. */
  fromPage: boolean
  help?: string | null
  error?: string | undefined
  children: ReactNode
}

/** A field that the product's web page may fill. */
export const PageField = ({ label, htmlFor, fromPage, help, error, children }: PageFieldProps) => (
  <Field
    htmlFor={htmlFor}
    help={help}
    error={error}
    label={
      <span className="flex h-5 items-center gap-2">
        {label}
        {fromPage && <Badge tone="blue">{PRODUCTS_COPY.page.fromPage}</Badge>}
      </span>
    }
  >
    {children}
  </Field>
)
