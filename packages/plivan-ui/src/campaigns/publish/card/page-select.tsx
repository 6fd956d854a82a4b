import {
  Select,
  SelectContent,
  SelectItem,
  SelectTrigger,
  SelectValue,
} from '../../../kit/fields/select.tsx'
import { PUBLISH_COPY } from '../publish-copy.ts'
import type { PagesRead } from './publish-pages.ts'

const COPY = PUBLISH_COPY.page
/** Represents the account's default page. No real page has this id. */
const USUAL = 'usual'

interface PageSelectProps {
  id: string
  /** Empty for the account's default page. */
  value: string
  pages: PagesRead
  onChange: (pageId: string) => void
}

export function PageSelect({ id, value, pages, onChange }: PageSelectProps) {
  const { read, status } = pages
  if (!read) {
    const isLoading = status !== 'error'
    return (
      <Select disabled value="">
        <SelectTrigger id={id} size="sm" aria-busy={isLoading}>
          <SelectValue placeholder={isLoading ? COPY.loading : COPY.unavailable} />
        </SelectTrigger>
      </Select>
    )
  }
  const usual = read.pages.find((page) => page.id === read.defaultPageId)?.name
  const isListed = !value || read.pages.some((page) => page.id === value)
  return (
    <Select
      value={value || USUAL}
      onValueChange={(pageId) => onChange(pageId === USUAL ? '' : pageId)}
    >
      <SelectTrigger id={id} size="sm">
        <SelectValue />
      </SelectTrigger>
      <SelectContent>
        <SelectItem value={USUAL}>{usual ? COPY.usualNamed(usual) : COPY.usual}</SelectItem>
        {!isListed && <SelectItem value={value}>{COPY.unknown(value)}</SelectItem>}
        {read.pages.map((page) => (
          <SelectItem key={page.id} value={page.id}>
            {page.name}
          </SelectItem>
        ))}
      </SelectContent>
    </Select>
  )
}
