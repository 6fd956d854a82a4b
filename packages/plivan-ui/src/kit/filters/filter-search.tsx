import type { ComponentProps } from 'react'
import { cn } from '../../lib/cn.ts'
import { Button } from '../buttons/button.tsx'
import { PIECES_COPY } from '../copy/pieces-copy.ts'
import { InputGroup } from '../fields/input-group.tsx'
import { Input } from '../fields/input.tsx'
import { useOwnEscape } from '../layers/take-escape.ts'
import { Icon } from '../look/icon.tsx'

type FilterSearchProps = Omit<ComponentProps<'input'>, 'value'> & {
  value: string
  onValueChange: (text: string) => void
}

/** The search field of a filter bar. The first Escape only clears the text. */
export function FilterSearch({
  value,
  onValueChange,
  placeholder = PIECES_COPY.filters.search,
  onBlur,
  className,
  ...rest
}: FilterSearchProps) {
  const takeFocus = useOwnEscape(value !== '', () => onValueChange(''))
  return (
    <InputGroup
      data-slot="filter-search"
      icon={<Icon name="search" size={14} />}
      action={
        value && (
          <Button
            size="icon-xs"
            variant="ghost"
            aria-label={PIECES_COPY.filters.clearSearch}
            // Keeps the focus in the field, so that the next search can be typed immediately.
            onMouseDown={(event) => event.preventDefault()}
            onClick={() => onValueChange('')}
            className="-mr-1"
          >
            <Icon name="x" />
          </Button>
        )
      }
      className={cn('w-49 shrink-0 [&_input]:pr-8 [&_input]:pl-[34px]', className)}
    >
      <Input
        type="text"
        role="searchbox"
        fieldSize="sm"
        aria-label={placeholder}
        placeholder={placeholder}
        value={value}
        onChange={({ currentTarget }) => onValueChange(currentTarget.value)}
        onFocus={takeFocus.onFocus}
        onBlur={(event) => {
          takeFocus.onBlur()
          onBlur?.(event)
        }}
        {...rest}
      />
    </InputGroup>
  )
}
