import { useState } from 'react'
import { Combobox } from '../../kit/fields/combobox.tsx'
import { Icon } from '../../kit/look/icon.tsx'
import { CdnImg } from '../../kit/media/cdn-img.tsx'
import { cn } from '../../lib/cn.ts'
import { formatMoney } from '../../lib/currency.ts'
import { plural } from '../../lib/words.ts'
import { FORMS_COPY } from './forms-copy.ts'
import type { Subject } from './what-it-sells.ts'

const COPY = FORMS_COPY.campaign

interface SubjectSelectProps {
  subjects: readonly Subject[]
  chosen: Subject | undefined
  onChoose: (id: string) => void
}

/** Offers the shop's products, and its groups for campaigns that are not about a single product. */
export function SubjectSelect({ subjects, chosen, onChoose }: SubjectSelectProps) {
  const [search, setSearch] = useState('')
  const wanted = search.trim().toLowerCase()
  return (
    <Combobox
      aria-label={COPY.what}
      options={subjects
        .filter(({ name }) => name.toLowerCase().includes(wanted))
        .map((subject) => ({
          id: subject.id,
          label: subject.name,
          title: <SubjectLine subject={subject} />,
        }))}
      value={chosen?.id ?? null}
      onValueChange={onChoose}
      search={{ value: search, onValueChange: setSearch, placeholder: COPY.search }}
      placeholder={COPY.choose}
      shown={chosen && <SubjectLine subject={chosen} large />}
      empty={subjects.length > 0 ? COPY.noMatch : COPY.noProducts}
      className={cn('h-13.5', chosen && 'pl-2')}
    />
  )
}

const SubjectLine = ({ subject, large = false }: { subject: Subject; large?: boolean }) => (
  <span className="flex min-w-0 items-center gap-3">
    <SubjectPicture subject={subject} className={large ? 'size-10' : 'size-8'} />
    <span className="min-w-0">
      <span className="block truncate text-14 font-medium text-ink-1">{subject.name}</span>
      <span className="block truncate text-12 font-normal text-ink-3">{detailOf(subject)}</span>
    </span>
  </span>
)

function SubjectPicture({ subject, className }: { subject: Subject; className: string }) {
  const look = cn('shrink-0 rounded-sm', className)
  const picture = subject.product?.imageUrl
  return picture ? (
    <CdnImg src={picture} alt="" drawn={40} className={cn('object-cover', look)} />
  ) : (
    <span className={cn('flex items-center justify-center bg-glass-2 text-ink-3', look)}>
      <Icon name={subject.product ? 'package' : 'folder'} size={16} />
    </span>
  )
}

function detailOf({ product, group }: Subject) {
  if (product) return product.price ? formatMoney(product.price, product.currency) : ''
  return `${COPY.group} · ${plural(group?.campaignIds.length ?? 0, 'campaign')}`
}
