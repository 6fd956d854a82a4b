import { useState } from 'react'
import { Combobox } from '../../src/kit/fields/combobox.tsx'
import { Field } from '../../src/kit/fields/field.tsx'
import { InputGroup } from '../../src/kit/fields/input-group.tsx'
import { Input } from '../../src/kit/fields/input.tsx'
import {
  Select,
  SelectContent,
  SelectItem,
  SelectTrigger,
  SelectValue,
} from '../../src/kit/fields/select.tsx'
import { Textarea } from '../../src/kit/fields/textarea.tsx'
import { UploadZone } from '../../src/kit/fields/upload-zone.tsx'
import { Icon } from '../../src/kit/look/icon.tsx'
import { Specimen } from '../specimen.tsx'

const PRODUCTS = ['Hearth candle', 'Fluted vase', 'Speckle mug', 'Dusk lamp', 'Soap trio'].map(
  (title) => ({ id: title, title, label: title, meta: 'Fern & Ember' }),
)

export const FieldsGroup = () => (
  <>
    <Specimen title="Fields" uses="Field, Input, InputGroup" span={4}>
      <Field label="Campaign name" htmlFor="campaign" help="Only you see this name.">
        <Input id="campaign" defaultValue="Autumn candles" data-show="focus-visible" />
      </Field>
      <Field
        label="Website"
        htmlFor="website"
        error="That address does not open. Check the spelling."
      >
        <InputGroup icon={<Icon name="globe" />}>
          <Input id="website" defaultValue="fernandember" />
        </InputGroup>
      </Field>
      <Field label="Budget" htmlFor="budget">
        <InputGroup prefix="$" suffix="a day">
          <Input id="budget" defaultValue="40" />
        </InputGroup>
      </Field>
      <Field label="Disabled" htmlFor="disabled">
        <Input id="disabled" defaultValue="Set by your plan" disabled />
      </Field>
    </Specimen>
    <Specimen title="Pickers" uses="Select, Combobox" span={4}>
      <Select>
        <SelectTrigger aria-label="Goal">
          <SelectValue placeholder="Choose a goal" />
        </SelectTrigger>
        <Goals />
      </Select>
      <Select defaultValue="sales">
        <SelectTrigger aria-label="Goal, quiet" variant="ghost" size="sm">
          <SelectValue />
        </SelectTrigger>
        <Goals />
      </Select>
      <ProductPicker />
      <Combobox aria-label="Audience" options={[]} onValueChange={() => {}} disabled />
      <Input aria-label="Small" fieldSize="sm" placeholder="Small, 30 px" />
      <Input aria-label="Medium" placeholder="Medium, 36 px" />
      <Input aria-label="Large" fieldSize="lg" placeholder="Large, 44 px" />
    </Specimen>
    <Specimen title="Longer answers and files" uses="Textarea, UploadZone" span={4}>
      <Textarea aria-label="Change" placeholder="Say what to change" />
      <UploadZone onFiles={() => {}} />
      <UploadZone
        onFiles={() => {}}
        title="Drop a video"
        hint="MP4, up to 200 MB"
        icon={<Icon name="video" size={22} />}
        data-over
      />
      <UploadZone onFiles={() => {}} disabled />
    </Specimen>
  </>
)

const Goals = () => (
  <SelectContent>
    <SelectItem value="sales">Sales</SelectItem>
    <SelectItem value="visits">Visits</SelectItem>
    <SelectItem value="leads" disabled>
      Leads
    </SelectItem>
  </SelectContent>
)

function ProductPicker() {
  const [value, setValue] = useState('Hearth candle')
  const [search, setSearch] = useState('')
  const found = PRODUCTS.filter(({ title }) => title.toLowerCase().includes(search.toLowerCase()))
  return (
    <Combobox
      aria-label="Product"
      options={found}
      value={value}
      shown={value}
      onValueChange={setValue}
      search={{ value: search, onValueChange: setSearch, placeholder: 'Search products' }}
    />
  )
}
