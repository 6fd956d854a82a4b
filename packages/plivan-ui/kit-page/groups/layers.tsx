import { cn } from '../../src/lib/cn.ts'
import { LAYERS } from '../layers.tsx'
import { Specimen } from '../specimen.tsx'

/** Layers take the focus and the whole window, so each is shown open in a frame of its own. */
export const LayersGroup = () =>
  Object.entries(LAYERS).map(([name, { uses, span, tall, view: Layer }]) => (
    <Specimen key={name} title={name} uses={uses} span={span}>
      <iframe
        src={`?layer=${name}`}
        title={`${name}, open`}
        loading="lazy"
        inert
        className={cn('w-full rounded-md shadow-edge', tall ? 'h-180' : 'h-96')}
      />
      <div className="flex justify-center">
        <Layer />
      </div>
    </Specimen>
  ))
