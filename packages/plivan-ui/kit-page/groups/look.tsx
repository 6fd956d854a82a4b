import { cn } from '../../src/lib/cn.ts'
import { Row, Specimen } from '../specimen.tsx'

const SIZES = ['text-44', 'text-32', 'text-28', 'text-24', 'text-22', 'text-20', 'text-18']

const SMALL_SIZES = {
  'Section 16': 'text-16 font-semibold',
  'Lead 15': 'text-15 font-medium',
  'Body text 14': 'text-14',
  'Control 13': 'text-13 text-ink-2',
  'Detail 12': 'text-12 text-ink-3',
  'Badge 11': 'text-11 font-medium text-ink-3',
  'Count 10': 'text-10 text-ink-3',
}

const SURFACES = {
  'bg-1': 'bg-bg-1',
  'bg-2': 'bg-bg-2',
  'bg-3': 'bg-bg-3',
  'bg-4': 'bg-bg-4',
  'bg-5': 'bg-bg-5',
  'bg-6': 'bg-bg-6',
}

const SHADOWS = {
  edge: 'shadow-edge',
  card: 'shadow-card',
  raised: 'shadow-raised',
  pop: 'shadow-pop',
  modal: 'shadow-modal',
  glow: 'shadow-glow',
}

export const LookGroup = () => (
  <>
    <Specimen title="Type" uses="text-10 … text-44" span={7}>
      <Row className="items-baseline gap-5">
        {SIZES.map((size) => (
          <span key={size} className={cn('font-semibold whitespace-nowrap', size)}>
            Aa {size.slice(-2)}
          </span>
        ))}
      </Row>
      <Row className="items-baseline gap-5">
        {Object.entries(SMALL_SIZES).map(([name, look]) => (
          <span key={name} className={look}>
            {name}
          </span>
        ))}
      </Row>
    </Specimen>
    <Specimen title="Surfaces and ink" uses="bg-bg-1 … 6, text-ink-1 … 4" span={5}>
      <div className="flex overflow-hidden rounded-md shadow-edge">
        {Object.entries(SURFACES).map(([name, look]) => (
          <div key={name} className={cn('flex-1 p-3 text-12', look)}>
            <div className="font-semibold text-ink-1">Ink 1</div>
            <div className="text-ink-2">Ink 2</div>
            <div className="text-ink-3">Ink 3</div>
            <div className="text-ink-4">Ink 4</div>
            <div className="mt-2 text-11 text-ink-3">{name}</div>
          </div>
        ))}
      </div>
    </Specimen>
    <Specimen title="Depth" uses="shadow-edge … shadow-glow" span={12}>
      <div className="flex gap-7 py-3">
        {Object.entries(SHADOWS).map(([name, look]) => (
          <div
            key={name}
            className={cn(
              'flex h-16 flex-1 items-center justify-center rounded-md bg-bg-4 text-13 text-ink-2',
              look,
            )}
          >
            {name}
          </div>
        ))}
      </div>
    </Specimen>
  </>
)
