import type { ReactNode } from 'react'
import { Button, type ButtonVariant } from '../../src/kit/buttons/button.tsx'
import { CreditLine } from '../../src/kit/buttons/credit-chip.tsx'
import { LoadingButton } from '../../src/kit/buttons/loading-button.tsx'
import { OutLink } from '../../src/kit/buttons/out-link.tsx'
import { Icon } from '../../src/kit/look/icon.tsx'
import { Kbd, ShortcutHint } from '../../src/kit/look/kbd.tsx'
import { Row, Specimen } from '../specimen.tsx'

const withIcon = (name: Parameters<typeof Icon>[0]['name'], text: string) => (
  <>
    <Icon name={name} />
    {text}
  </>
)

const LEVELS: [ButtonVariant, ReactNode, cost?: number][] = [
  ['secondary', 'Duplicate'],
  ['primary', 'Publish'],
  ['gen', 'Make', 80],
  ['ghost', 'Not now'],
  ['danger', withIcon('trash', 'Delete')],
  ['danger-solid', 'Delete'],
  ['contrast', 'Open'],
  ['ai', withIcon('sparkle', 'Ideas')],
  ['toggle', withIcon('check-circle', 'Select')],
  ['amber', 'Answer'],
  ['success', withIcon('check', 'Done')],
  ['link', 'Open the brand'],
]

const STATES = {
  Rest: {},
  Hover: { 'data-show': 'hover' },
  Focus: { 'data-show': 'focus-visible' },
}

export const ButtonsGroup = () => (
  <>
    <Specimen title="Levels" uses="Button variant" span={7}>
      <table className="w-full text-left text-12 text-ink-3 [&_td]:py-1 [&_th]:font-normal">
        <thead>
          <tr>
            <th>Level</th>
            {[...Object.keys(STATES), 'Disabled'].map((state) => (
              <th key={state} className="pb-1">
                {state}
              </th>
            ))}
          </tr>
        </thead>
        <tbody>
          {LEVELS.map(([variant, label, cost]) => (
            <tr key={variant}>
              <th scope="row">{variant}</th>
              {Object.entries(STATES).map(([state, marks]) => (
                <td key={state}>
                  <Button
                    variant={variant}
                    cost={cost}
                    aria-pressed={variant === 'toggle' ? state === 'Hover' : undefined}
                    {...marks}
                  >
                    {label}
                  </Button>
                </td>
              ))}
              <td>
                <Button variant={variant} cost={cost} disabled>
                  {label}
                </Button>
              </td>
            </tr>
          ))}
        </tbody>
      </table>
    </Specimen>
    <Specimen title="Sizes and parts" uses="Button size, LoadingButton, OutLink" span={5}>
      <Row>
        <Button variant="primary" size="sm">
          Small
        </Button>
        <Button variant="primary">Medium</Button>
        <Button variant="primary" size="first">
          {withIcon('plus', 'First page')}
        </Button>
        <Button variant="primary" size="lg">
          Large
        </Button>
        <Button variant="primary" size="field">
          Field
        </Button>
      </Row>
      <Row>
        <Button variant="gen" cost={240}>
          Generate
        </Button>
        <Button size="icon" aria-label="Add">
          <Icon name="plus" />
        </Button>
        <Button size="icon-sm" aria-label="Reload">
          <Icon name="refresh" />
        </Button>
        <Button size="icon-xs" aria-label="Remove">
          <Icon name="x" />
        </Button>
        <Button size="icon-round" aria-label="Play">
          <Icon name="play" filled />
        </Button>
        <Button variant="ghost" size="icon" aria-label="More">
          <Icon name="more-vertical" />
        </Button>
      </Row>
      <Row>
        <Button>
          Save <ShortcutHint label="⌘ S" />
        </Button>
        <Button variant="primary" disabled>
          <LoadingButton isLoading loadingText="Saving">
            Save
          </LoadingButton>
        </Button>
        <Kbd>Esc</Kbd>
        <OutLink href="https://fernandember.example" icon="external" size="sm">
          Open the shop
        </OutLink>
      </Row>
      <Button variant="primary" block>
        As wide as its place
      </Button>
      <CreditLine cost={240} detail="3 videos" leftAfter="1,000" />
      <div className="flex items-center gap-1 rounded-14 bg-linear-to-r from-[#2b3140] to-[#66738c] p-4">
        <Button variant="contrast">{withIcon('scissors', 'Open in editor')}</Button>
        <Button variant="overlay">{withIcon('download', 'Download')}</Button>
        <Button variant="overlay" data-show="hover">
          {withIcon('link', 'Share')}
        </Button>
      </div>
    </Specimen>
  </>
)
