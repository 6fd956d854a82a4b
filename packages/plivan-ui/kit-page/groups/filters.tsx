import { useId, useState } from 'react'
import { Button } from '../../src/kit/buttons/button.tsx'
import { Switch } from '../../src/kit/fields/switch.tsx'
import { DateRange } from '../../src/kit/filters/date-range.tsx'
import { type DayRange, rangeWords } from '../../src/kit/filters/days.ts'
import { FilterBar } from '../../src/kit/filters/filter-bar.tsx'
import { FilterButton } from '../../src/kit/filters/filter-button.tsx'
import { FilterMenu, MenuFoot } from '../../src/kit/filters/filter-menu.tsx'
import { FilterSearch } from '../../src/kit/filters/filter-search.tsx'
import {
  DropdownMenuCheckboxItem,
  DropdownMenuRadioGroup,
  DropdownMenuRadioItem,
} from '../../src/kit/layers/menu.tsx'
import { Banner } from '../../src/kit/layout/banner.tsx'
import { Icon } from '../../src/kit/look/icon.tsx'
import { LoadNotice } from '../../src/kit/progress/load-notice.tsx'
import { Progress } from '../../src/kit/progress/progress.tsx'
import { Spinner } from '../../src/kit/progress/spinner.tsx'
import { SelectionBar } from '../../src/kit/tables/selection-bar.tsx'
import { Specimen, State } from '../specimen.tsx'

const TYPES = ['All', 'Videos', 'Pictures']
const PRODUCTS = ['Hearth candle', 'Speckle mug', 'Soap trio']
const PRESETS = [
  { value: 'any', label: 'Any time' },
  { value: 'today', label: 'Today' },
  { value: '7', label: 'Last 7 days' },
  { value: '30', label: 'Last 30 days' },
]
const TODAY = '2026-11-12'

export const FiltersGroup = () => (
  <>
    <Specimen title="Filter bar" uses="FilterBar, FilterSearch, FilterMenu, DateRange" span={12}>
      <LibraryFilters />
      <LibraryFilters words="evening" type="Videos" products={PRODUCTS} />
      <State name="Short of room">
        <div className="w-110 max-w-full">
          <LibraryFilters type="Videos" products={['Speckle mug']} />
        </div>
      </State>
    </Specimen>
    <Specimen title="Selection bar" uses="SelectionBar" span={6}>
      <SelectionBar label="Picked files" count="2 picked" className="static">
        <Button size="sm" variant="ghost">
          Clear
        </Button>
        <Button size="sm">
          <Icon name="download" />
          Download
        </Button>
        <Button size="sm" variant="primary">
          <Icon name="upload" />
          Upload to a campaign
        </Button>
      </SelectionBar>
      <SelectionBar
        label="Files being saved"
        className="static"
        count={
          <>
            <Spinner />
            Saving 1 of 2
          </>
        }
      >
        <Progress value={50} label="Saved" className="mx-2 w-50" />
        <Button size="sm" variant="ghost">
          Cancel
        </Button>
      </SelectionBar>
      <SelectionBar
        label="Picked files, some out of sight"
        className="static"
        count="5 picked"
        note="3 are hidden by the filters"
      >
        <Button size="sm" variant="danger">
          <Icon name="trash" />
          Delete
        </Button>
      </SelectionBar>
    </Specimen>
    <Specimen title="Banner and notice" uses="Banner, LoadNotice" span={6}>
      <div className="flex flex-col gap-2">
        <Banner title="Read only." onClose={() => {}}>
          Jon is editing this.
        </Banner>
        <Banner tone="blue" title="3 videos are new." action={<Button size="sm">Review</Button>} />
        <Banner tone="green" title="Meta is connected." onClose={() => {}} />
        <Banner
          tone="amber"
          title="Today’s files are missing."
          action={<Button size="sm">Try again</Button>}
        />
        <Banner
          tone="red"
          title="Meta refused 2 ads."
          action={<Button size="sm">See why</Button>}
        />
      </div>
      <LoadNotice
        icon="clock"
        title="Meta is slow today"
        message="We keep asking. Your ads keep running."
        onRetry={() => {}}
      />
      <LoadNotice
        role="alert"
        icon="alert"
        title="Couldn’t load the campaigns"
        message="Your ads keep running."
        onRetry={() => {}}
        actions={
          <Button size="sm" variant="ghost">
            <Icon name="external" />
            Ads Manager
          </Button>
        }
      />
    </Specimen>
  </>
)

type LibraryFiltersProps = { words?: string; type?: string; products?: string[] }

function LibraryFilters(initial: LibraryFiltersProps) {
  const [words, setWords] = useState(initial.words ?? '')
  const [type, setType] = useState(initial.type ?? 'All')
  const [products, setProducts] = useState(initial.products ?? [])
  const [open, setOpen] = useState(false)
  const [days, setDays] = useState<string | DayRange>('any')
  const [first, ...others] = products
  const adsOnly = useId()
  const changed = [type !== 'All', products.length > 0, days !== 'any'].filter(Boolean).length

  function clear() {
    setType('All')
    setProducts([])
    setDays('any')
  }

  return (
    <FilterBar
      search={<FilterSearch value={words} onValueChange={setWords} />}
      changed={changed}
      onClear={clear}
      found={changed > 0 && '14 of 248'}
      actions={
        changed === 0 && (
          <>
            <label htmlFor={adsOnly} className="text-13 text-ink-2">
              Ads only
            </label>
            <Switch id={adsOnly} defaultChecked className="-ml-1" />
            <Button size="sm" variant="toggle" aria-pressed={false}>
              <Icon name="check-circle" />
              Select
            </Button>
          </>
        )
      }
    >
      <FilterMenu
        kind="type"
        icon="film"
        name="Type"
        value={type}
        rawValue={type}
        on={type !== 'All'}
      >
        <DropdownMenuRadioGroup value={type} onValueChange={setType}>
          {TYPES.map((each) => (
            <DropdownMenuRadioItem key={each} value={each}>
              {each}
            </DropdownMenuRadioItem>
          ))}
        </DropdownMenuRadioGroup>
      </FilterMenu>
      <FilterMenu
        kind="product"
        icon="package"
        name="Product"
        value={
          first
            ? [first, others.length > 0 && `+${others.length}`].filter(Boolean).join(' ')
            : 'All'
        }
        rawValue={products.join(',')}
        on={products.length > 0}
        open={open}
        onOpenChange={setOpen}
      >
        {PRODUCTS.map((product) => (
          <DropdownMenuCheckboxItem
            key={product}
            indicator="box"
            checked={products.includes(product)}
            onCheckedChange={(on) =>
              setProducts(on ? [...products, product] : products.filter((each) => each !== product))
            }
            onSelect={(event) => event.preventDefault()}
          >
            {product}
          </DropdownMenuCheckboxItem>
        ))}
        <MenuFoot
          clearDisabled={products.length === 0}
          onClear={() => setProducts([])}
          onDone={() => setOpen(false)}
        />
      </FilterMenu>
      <DateRange label="Created" presets={PRESETS} value={days} onChange={setDays} today={TODAY}>
        <FilterButton
          icon="calendar"
          name="Created"
          value={
            typeof days === 'string'
              ? (PRESETS.find(({ value }) => value === days)?.label ?? '')
              : rangeWords(days)
          }
          on={days !== 'any'}
        />
      </DateRange>
    </FilterBar>
  )
}
