import type { ReactNode } from 'react'
import { FilterButton } from '../../kit/filters/filter-button.tsx'
import {
  DropdownMenu,
  DropdownMenuContent,
  DropdownMenuRadioGroup,
  DropdownMenuRadioItem,
  DropdownMenuTrigger,
} from '../../kit/layers/menu.tsx'
import type { IconName } from '../../kit/look/icon.tsx'

interface Choice<Id extends string> {
  value: Id
  options: readonly { id: Id; label: string }[]
  onChange: (id: Id) => void
  /** Describes the choice, for the tooltip and the accessible name. */
  title: string
}

/** A menu of options. Its child is the button that opens it. */
export const ChoiceMenu = <Id extends string>({
  value,
  options,
  onChange,
  title,
  children,
}: Choice<Id> & { children: ReactNode }) => (
  <DropdownMenu>
    <DropdownMenuTrigger asChild>{children}</DropdownMenuTrigger>
    <DropdownMenuContent
      align="start"
      aria-label={title}
      aria-labelledby={undefined}
      className="min-w-48"
    >
      <DropdownMenuRadioGroup
        value={value}
        onValueChange={(chosen) => {
          const option = options.find(({ id }) => id === chosen)
          if (option) onChange(option.id)
        }}
      >
        {options.map(({ id, label }) => (
          <DropdownMenuRadioItem key={id} value={id}>
            {label}
          </DropdownMenuRadioItem>
        ))}
      </DropdownMenuRadioGroup>
    </DropdownMenuContent>
  </DropdownMenu>
)

type FilterSelectProps<Id extends string> = Choice<Id> & {
  name: string
  icon: IconName
  /** True if the filter is active. */
  on?: boolean
}

export const FilterSelect = <Id extends string>({
  name,
  icon,
  on,
  ...choice
}: FilterSelectProps<Id>) => (
  <ChoiceMenu {...choice}>
    <FilterButton
      icon={icon}
      name={name}
      value={choice.options.find(({ id }) => id === choice.value)?.label ?? ''}
      on={on}
      title={choice.title}
    />
  </ChoiceMenu>
)
