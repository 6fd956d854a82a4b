import { type KeyboardEvent, useEffect, useEffectEvent, useState } from 'react'
import { Chip, Chips } from '../../kit/fields/chip.tsx'
import { Field } from '../../kit/fields/field.tsx'
import { Input } from '../../kit/fields/input.tsx'
import { Icon } from '../../kit/look/icon.tsx'
import { countryName } from '../rows/words.ts'
import { type CountryChoice, META_COUNTRIES_MAX, parseCountryCode } from './countries.ts'
import { FORMS_COPY } from './forms-copy.ts'

const COPY = FORMS_COPY.adSet.countries

interface CountriesFieldProps {
  /** Suggested countries, each offered until it is selected. */
  choices: readonly CountryChoice[]
  chosen: readonly string[]
  onChange: (chosen: readonly string[]) => void
  /** The text typed for another country, which is not selected yet. */
  typed: string
  onType: (typed: string) => void
}

/** Selects the countries in which an ad set shows its ads. */
export function CountriesField({ choices, chosen, onChange, typed, onType }: CountriesFieldProps) {
  const [error, setError] = useState<string>()
  const [pressed, setPressed] = useState(false)
  const offered = choices.filter(({ code }) => !chosen.includes(code))

  function add(code: string | undefined) {
    if (!code) return setError(COPY.unknown)
    if (chosen.length >= META_COUNTRIES_MAX) return setError(COPY.full(META_COUNTRIES_MAX))
    onType('')
    setError(undefined)
    onChange([...new Set([...chosen, code])])
  }

  function addTyped() {
    if (typed.trim()) add(parseCountryCode(typed))
  }

  /**
   * Adding the typed country moves the chips. It therefore waits until the click that took the
   * focus from the field has reached its target.
   */
  const onClick = useEffectEvent(() => {
    setPressed(false)
    addTyped()
  })
  useEffect(() => {
    if (!pressed) return
    window.addEventListener('click', onClick, true)
    return () => window.removeEventListener('click', onClick, true)
  }, [pressed])

  function onKeyDown(event: KeyboardEvent) {
    if (event.key !== 'Enter' || !typed.trim()) return
    // Enter submits the form only if the field is empty.
    event.preventDefault()
    add(parseCountryCode(typed))
  }

  return (
    <Field label={COPY.label} help={offered.length > 0 && COPY.help} error={error}>
      <Chips className="gap-2">
        {chosen.map((code) => (
          <Chip
            key={code}
            selected
            onRemove={() => onChange(chosen.filter((other) => other !== code))}
            removeLabel={COPY.remove(countryName(code))}
          >
            {countryName(code)}
          </Chip>
        ))}
        {offered.map(({ code }) => (
          <Chip
            key={code}
            dashed
            icon={<Icon name="plus" />}
            aria-label={COPY.add(countryName(code))}
            onClick={() => add(code)}
          >
            {countryName(code)}
          </Chip>
        ))}
        <Input
          aria-label={COPY.other}
          placeholder={COPY.other}
          value={typed}
          onChange={({ target }) => {
            onType(target.value)
            setError(undefined)
          }}
          onKeyDown={onKeyDown}
          onBlur={() => (document.querySelector(':active') ? setPressed(true) : addTyped())}
          className="h-8 w-31 rounded-pill text-13"
        />
      </Chips>
    </Field>
  )
}
