import { UploadZone } from '../../src/kit/fields/upload-zone.tsx'
import { Disclosure, DisclosureLine } from '../../src/kit/layout/disclosure.tsx'
import { Fact, Facts } from '../../src/kit/layout/facts.tsx'
import { FileRow } from '../../src/kit/layout/file-row.tsx'
import { picture } from '../media.ts'
import { Specimen, State } from '../specimen.tsx'

const cup = picture('products/speckle-mug', '').url

const nothing = () => {}

export const FilesGroup = () => (
  <>
    <Specimen title="Files on their way" uses="FileRow, UploadZone" span={6}>
      <UploadZone
        onFiles={nothing}
        multiple
        title="Drop pictures or videos"
        hint="or choose them · JPG, PNG, WebP, MP4, MOV"
      />
      <UploadZone
        onFiles={nothing}
        title="Drop a photo of the product"
        refusal="price-list.pdf is no photo. JPG and PNG are."
      />
      <ul>
        <FileRow name="Steam, close up" media="video" state={{ phase: 'waiting' }} line="Waiting" />
        <FileRow
          name="First cup, kitchen"
          media="video"
          picture={cup}
          state={{ phase: 'uploading', percent: 64 }}
          line="Uploading, 64%"
          onRemove={nothing}
        />
        <FileRow
          name="Speckle mug, studio"
          media="image"
          picture={cup}
          state={{ phase: 'saving' }}
          line="Saving to the Library"
        />
        <FileRow
          name="One more cup"
          media="image"
          picture={cup}
          state={{ phase: 'done' }}
          line="In the Library, with Speckle mug"
          onRemove={nothing}
        />
        <FileRow
          name="Market stall"
          media="video"
          state={{ phase: 'failed' }}
          line="The connection broke off"
          onRetry={nothing}
          onRemove={nothing}
        />
        <FileRow
          name="price-list.pdf"
          media="file"
          state={{ phase: 'failed' }}
          line="Only pictures and videos can join"
          onRemove={nothing}
        />
      </ul>
    </Specimen>
    <Specimen title="What opens, and what is known" uses="Disclosure, Facts" span={6}>
      <div className="flex flex-col gap-2.5">
        <Disclosure icon="message" title="How you asked for it">
          <p>Three short videos for people who buy gifts too late.</p>
        </Disclosure>
        <Disclosure icon="alert" tone="red" title="2 files left out" defaultOpen>
          <LeftOut file="The vase stays.mp4" reason="Gone from the server" />
          <LeftOut file="Clean.png" reason="The link has expired" />
        </Disclosure>
        <DisclosureLine before="Done in 45s · " title="3 updates">
          <ul className="pt-1">
            <li>Read the shop page</li>
            <li>Wrote three openings</li>
            <li>Picked one</li>
          </ul>
        </DisclosureLine>
      </div>
      <State name="On a page">
        <Facts>
          <Fact label="Price">$22.00</Fact>
          <Fact label="In stock">120</Fact>
          <Fact label="Sizes">300 ml, 400 ml</Fact>
          <Fact label="Page">fernandember.com/speckle-mug</Fact>
        </Facts>
      </State>
      <State name="In a side panel">
        <Facts stacked className="w-75">
          <Fact label="Type">Evening mood</Fact>
          <Fact label="Size">1080 × 1920</Fact>
          <Fact label="Made">Nov 5, 4:40 PM</Fact>
          <Fact label="By">You</Fact>
        </Facts>
      </State>
    </Specimen>
  </>
)

const LeftOut = ({ file, reason }: { file: string; reason: string }) => (
  <p className="text-ink-3">
    <span className="text-ink-1">{file}</span> · {reason}
  </p>
)
