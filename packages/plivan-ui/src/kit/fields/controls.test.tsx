import '../../styles.css'
import { type SyntheticEvent, useState } from 'react'
import { expect, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import { page, userEvent } from 'vitest/browser'
import { ListRow } from '../tables/row.tsx'
import { Checkbox } from './checkbox.tsx'
import { Chip } from './chip.tsx'
import { Field } from './field.tsx'
import { Input } from './input.tsx'
import { Select, SelectContent, SelectItem, SelectTrigger, SelectValue } from './select.tsx'
import { Stepper } from './stepper.tsx'
import { Switch } from './switch.tsx'
import { UploadZone } from './upload-zone.tsx'

const button = (name: string) => page.getByRole('button', { name, exact: true })

test('a stepper disables a step that would cross a bound, and its clicks do not select the row around it', async () => {
  const onRow = vi.fn<() => void>()
  function Count() {
    const [value, setValue] = useState(3)
    return (
      <ListRow title="Videos" onSelect={onRow}>
        <Stepper label="Videos" value={value} onValueChange={setValue} min={0} max={8} step={3} />
      </ListRow>
    )
  }
  await render(<Count />)
  await button('More').click()
  await expect.element(page.getByText('6', { exact: true })).toBeVisible()
  await expect.element(button('More')).toBeDisabled()
  await button('Fewer').click()
  await button('Fewer').click()
  await expect.element(button('Fewer')).toBeDisabled()
  expect(onRow).not.toHaveBeenCalled()
})

test('a busy switch ignores clicks, also when it holds its own state', async () => {
  const onCheckedChange = vi.fn<(checked: boolean) => void>()
  const toggle = page.getByRole('switch')
  const screen = await render(<Switch busy defaultChecked onCheckedChange={onCheckedChange} />)
  await toggle.click({ force: true })
  await expect.element(toggle).toBeChecked()
  await expect.element(toggle).toHaveAttribute('aria-busy', 'true')
  expect(onCheckedChange).not.toHaveBeenCalled()
  await screen.rerender(<Switch defaultChecked onCheckedChange={onCheckedChange} />)
  await toggle.click()
  expect(onCheckedChange).toHaveBeenCalledExactlyOnceWith(false)
})

test('a checkbox shows the state that its caller gives it, not the one that was clicked', async () => {
  const onCheckedChange = vi.fn<(checked: boolean) => void>()
  await render(<Checkbox aria-label="All" checked onCheckedChange={onCheckedChange} />)
  await page.getByRole('checkbox').click()
  expect(onCheckedChange).toHaveBeenCalledExactlyOnceWith(false)
  await expect.element(page.getByRole('checkbox')).toBeChecked()
})

test('a click on a control inside a row does not select the row', async () => {
  const onSelect = vi.fn<() => void>()
  await render(
    <ListRow title="Mara" onSelect={onSelect} right={<Switch aria-label="On" />}>
      <button type="button">Mail</button>
    </ListRow>,
  )
  await page.getByRole('switch').click()
  button('Mail').element().focus()
  await userEvent.keyboard('{Shift>}{Tab}{/Shift}')
  expect(onSelect).not.toHaveBeenCalled()
  await userEvent.keyboard('{Enter} ')
  expect(onSelect).toHaveBeenCalledTimes(2)
})

test('a select shows the text of a tagged option and describes it by the tag', async () => {
  await render(
    <Select>
      <SelectTrigger aria-label="Goal">
        <SelectValue placeholder="Choose a goal" />
      </SelectTrigger>
      <SelectContent>
        <SelectItem value="leads" disabled tag="Soon">
          Leads
        </SelectItem>
        <SelectItem value="sales" tag="Best">
          Sales
        </SelectItem>
      </SelectContent>
    </Select>,
  )
  const goal = page.getByRole('combobox', { name: 'Goal' })
  await goal.click()
  const disabled = page.getByRole('option', { name: 'Leads' })
  await expect.element(disabled).toHaveAccessibleDescription('Soon')
  const opacity = (text: string) => getComputedStyle(page.getByText(text).element()).opacity
  expect([opacity('Soon'), getComputedStyle(disabled.element()).opacity]).toEqual(['1', '1'])
  await page.getByRole('option', { name: 'Sales' }).click()
  await expect.element(goal).toHaveTextContent(/^Sales$/)
})

test('a chip toggles unless its caller prevents it, and its remove button does not toggle it', async () => {
  const onSelectedChange = vi.fn<(selected: boolean) => void>()
  const onRemove = vi.fn<() => void>()
  await render(
    <>
      <Chip selected onSelectedChange={onSelectedChange}>
        Cosy
      </Chip>
      <Chip onSelectedChange={onSelectedChange} onClick={(event) => event.preventDefault()}>
        Loud
      </Chip>
      <Chip onSelectedChange={onSelectedChange} onRemove={onRemove} tag="Later">
        candle.jpg
      </Chip>
    </>,
  )
  await expect.element(button('Cosy')).toHaveAttribute('aria-pressed', 'true')
  await button('Cosy').click()
  await button('Loud').click()
  await button('Remove').click()
  expect(onSelectedChange.mock.calls).toEqual([[false]])
  expect(onRemove).toHaveBeenCalledOnce()
  await expect.element(page.getByText('Later')).not.toBeInTheDocument()
})

test('the error of a field replaces its help and belongs to the control', async () => {
  const field = (error?: string) => (
    <Field label="Website" htmlFor="site" help="Your shop" error={error}>
      <Input id="site" />
    </Field>
  )
  const screen = await render(field())
  const input = page.getByLabelText('Website')
  await expect.element(input).toHaveAccessibleDescription('Your shop')
  await screen.rerender(field('It does not open'))
  await expect.element(page.getByRole('alert')).toHaveTextContent('It does not open')
  await expect.element(input).toHaveAccessibleDescription('It does not open')
  await expect.element(input).toBeInvalid()
})

const FILES = ['a.png', 'b.png'].map((name) => new File(['x'], name, { type: 'image/png' }))

function dropOn(zone: Element) {
  const dataTransfer = new DataTransfer()
  for (const file of FILES) dataTransfer.items.add(file)
  const events = ['dragenter', 'dragover', 'drop'].map(
    (type) => new DragEvent(type, { dataTransfer, bubbles: true, cancelable: true }),
  )
  for (const event of events) zone.dispatchEvent(event)
  return events.every((event) => event.defaultPrevented)
}

test.each([
  ['the first dropped file', {}, [['a.png']]],
  ['all dropped files in order', { multiple: true }, [['a.png', 'b.png']]],
  ['nothing while disabled', { disabled: true, multiple: true }, []],
])('an upload zone passes on %s', async (_, settings, expected) => {
  const names: string[][] = []
  await render(
    <UploadZone {...settings} onFiles={(files) => names.push(files.map(({ name }) => name))} />,
  )
  const zone = page.getByRole('button', { name: 'Drop a photo' })
  // An unhandled drop would open the file in place of the page.
  expect(dropOn(zone.element())).toBe(true)
  expect(names).toEqual(expected)
  await expect.element(zone).not.toHaveAttribute('data-over')
})

test('files dropped on an upload zone do not reach the card around it', async () => {
  const ofCard = vi.fn<(event: SyntheticEvent) => void>()
  const onFiles = vi.fn<(files: File[]) => void>()
  await render(
    <div onDragEnter={ofCard} onDragOver={ofCard} onDrop={ofCard} onPaste={ofCard}>
      <UploadZone onFiles={onFiles} />
    </div>,
  )
  const zone = page.getByRole('button', { name: 'Drop a photo' }).element()
  dropOn(zone)
  expect(pasteOn(zone, FILES)).toBe(true)
  expect(onFiles).toHaveBeenCalledTimes(2)
  expect(ofCard).not.toHaveBeenCalled()
  // Pasted text is left to the components around the zone.
  expect(pasteOn(zone, [])).toBe(false)
  expect(ofCard).toHaveBeenCalledOnce()
})

function pasteOn(zone: Element, files: File[]) {
  const clipboardData = new DataTransfer()
  clipboardData.setData('text/plain', 'Two candles')
  for (const file of files) clipboardData.items.add(file)
  const event = new ClipboardEvent('paste', { clipboardData, bubbles: true, cancelable: true })
  zone.dispatchEvent(event)
  return event.defaultPrevented
}

test('an upload zone says why it did not take a file', async () => {
  await render(<UploadZone onFiles={() => {}} hint="JPG or PNG" refusal="That is no photo" />)
  await expect.element(page.getByRole('alert')).toHaveTextContent('That is no photo')
  await expect.element(page.getByText('JPG or PNG')).not.toBeInTheDocument()
})

test('an upload zone stays highlighted while files are dragged over its text', async () => {
  await render(<UploadZone onFiles={() => {}} />)
  const zone = page.getByRole('button', { name: 'Drop a photo' })
  const move = (type: string, relatedTarget: Element) =>
    page
      .getByText('Drop a photo')
      .element()
      .dispatchEvent(new DragEvent(type, { relatedTarget, bubbles: true, cancelable: true }))
  move('dragenter', zone.element())
  await expect.element(zone).toHaveAttribute('data-over')
  move('dragleave', zone.element())
  // Waits for the next frame, in which a lost highlight would show.
  await new Promise(requestAnimationFrame)
  await expect.element(zone).toHaveAttribute('data-over')
  move('dragleave', document.body)
  await expect.element(zone).not.toHaveAttribute('data-over')
})

test('the same file can be chosen twice in a row', async () => {
  const onFiles = vi.fn<(files: File[]) => void>()
  await render(<UploadZone onFiles={onFiles} />)
  const picker = document.querySelector('input')
  if (!picker) throw new Error('The zone has no picker')
  await userEvent.upload(picker, FILES[0] ?? [])
  await userEvent.upload(picker, FILES[0] ?? [])
  expect(onFiles).toHaveBeenCalledTimes(2)
  expect(picker.value).toBe('')
})
