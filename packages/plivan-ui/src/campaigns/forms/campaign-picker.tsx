import { useId, useState } from 'react'
import { Checkbox } from '../../kit/fields/checkbox.tsx'
import { FilterSearch } from '../../kit/filters/filter-search.tsx'
import { CampaignStatus } from '../campaign-status.tsx'
import type { CampaignView } from '../state/campaigns-data.ts'
import { FORMS_COPY } from './forms-copy.ts'

const COPY = FORMS_COPY.group

/** The search field is shown from this many campaigns on. */
const SEARCH_FROM = 8

interface CampaignPickerProps {
  campaigns: readonly CampaignView[]
  picked: readonly string[]
  onChange: (picked: readonly string[]) => void
  disabled?: boolean
}

/** A list of campaigns to tick. Campaigns that the search hides stay ticked. */
export function CampaignPicker({
  campaigns,
  picked,
  onChange,
  disabled = false,
}: CampaignPickerProps) {
  const listId = useId()
  const [search, setSearch] = useState('')
  const wanted = search.trim()
  const shown = campaigns.filter(({ name }) => name.toLowerCase().includes(wanted.toLowerCase()))
  const toggle = (id: string, on: boolean) => {
    const others = picked.filter((other) => other !== id)
    onChange(on ? [...others, id] : others)
  }

  return (
    <div className="flex flex-col gap-2">
      {campaigns.length >= SEARCH_FROM && (
        <FilterSearch
          value={search}
          onValueChange={setSearch}
          placeholder={COPY.search}
          aria-controls={listId}
          onKeyDown={(event) => {
            // Prevents Enter from submitting the surrounding form.
            if (event.key === 'Enter') event.preventDefault()
          }}
          className="w-full"
        />
      )}
      <ul id={listId} aria-label={COPY.campaigns} className="-mx-2 max-h-60 overflow-y-auto">
        {shown.map(({ id, name, status }) => (
          <li key={id}>
            <label className="flex h-9 cursor-pointer items-center gap-3 rounded-sm px-2 hover:bg-glass-1">
              <Checkbox
                aria-label={COPY.tick(name)}
                checked={picked.includes(id)}
                disabled={disabled}
                onCheckedChange={(on) => toggle(id, on)}
              />
              <span title={name} className="min-w-0 flex-1 truncate text-14">
                {name}
              </span>
              <CampaignStatus status={status} />
            </label>
          </li>
        ))}
        {shown.length === 0 && (
          <li className="px-2 py-1 text-13 text-ink-3">{COPY.noMatch(wanted)}</li>
        )}
      </ul>
    </div>
  )
}
