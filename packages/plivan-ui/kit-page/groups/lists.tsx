import { Button } from '../../src/kit/buttons/button.tsx'
import { ContactUsProvider } from '../../src/kit/buttons/contact-us.tsx'
import { CreditLine } from '../../src/kit/buttons/credit-chip.tsx'
import { Switch } from '../../src/kit/fields/switch.tsx'
import {
  Card,
  CardContent,
  CardFooter,
  CardHeader,
  CardMeta,
  CardTitle,
} from '../../src/kit/layout/card.tsx'
import { EmptyState } from '../../src/kit/layout/empty-state.tsx'
import { ErrorState } from '../../src/kit/layout/error-state.tsx'
import { SectionHead } from '../../src/kit/layout/section.tsx'
import { Icon } from '../../src/kit/look/icon.tsx'
import { StepFoot } from '../../src/kit/progress/step-foot.tsx'
import { List } from '../../src/kit/tables/list.tsx'
import { ListRow, Pair, RowsSkeleton } from '../../src/kit/tables/row.tsx'
import { InlineError } from '../../src/kit/text/inline-error.tsx'
import { AiNote, Evidence, Note } from '../../src/kit/text/note.tsx'
import { TileIcon } from '../../src/kit/tiles/tile-icon.tsx'
import { SPANS, Specimen } from '../specimen.tsx'

export const ListsGroup = () => (
  <>
    <Specimen title="Rows" uses="List, ListRow, TileIcon, Pair" span={4} className="pt-2">
      <div>
        <ListRow
          leading={
            <TileIcon>
              <Icon name="mail" />
            </TileIcon>
          }
          title="Weekly summary"
          sub="Every Monday at 9"
          right={<Switch aria-label="Weekly summary" defaultChecked />}
        />
        <ListRow
          leading={
            <TileIcon>
              <Icon name="shield" />
            </TileIcon>
          }
          title="Spending limit"
          sub="Stops at 500 credits a day"
          right={<Button size="sm">Change</Button>}
        />
        <ListRow title="A row that opens something" sub="Press it" onSelect={() => {}} />
        <Pair label="Daily budget" value="$40" />
        <Pair label="Runs until" value="Nov 30" />
      </div>
    </Specimen>
    <Card variant="ai" className={SPANS[4]}>
      <CardHeader>
        <CardTitle>A card with its parts</CardTitle>
        <CardMeta className="font-mono text-11">Card variant="ai"</CardMeta>
      </CardHeader>
      <CardContent className="gap-3">
        <AiNote>
          Videos that open on the flame sell for <strong>38% less</strong> per order. Make the next
          two that way.
        </AiNote>
        <Evidence icon="trending">171 orders from 3 ads in 14 days</Evidence>
        <Note>A quiet line below a list.</Note>
      </CardContent>
      <CardFooter>
        <Button variant="gen" cost={160} size="sm">
          Make two
        </Button>
        <Button variant="ghost" size="sm">
          Not now
        </Button>
      </CardFooter>
    </Card>
    <Card selected className={SPANS[4]}>
      <CardHeader>
        <CardTitle>A chosen card</CardTitle>
        <CardMeta className="font-mono text-11">List, RowsSkeleton, StepFoot</CardMeta>
      </CardHeader>
      <List>
        <RowsSkeleton rows={2} />
      </List>
      <StepFoot>
        <CreditLine cost={240} />
        <Button size="sm" variant="primary">
          Continue
        </Button>
      </StepFoot>
    </Card>
    <Specimen title="Nothing here yet" uses="EmptyState" span={4}>
      <EmptyState
        icon={<Icon name="megaphone" size={28} />}
        title="No campaigns yet"
        description="Pick a few finished videos and put them to work on Meta."
        action={
          <Button variant="primary">
            <Icon name="plus" />
            New campaign
          </Button>
        }
      />
    </Specimen>
    <Specimen title="It did not work" uses="ErrorState, InlineError" span={4}>
      <ContactUsProvider contact={SupportDoor}>
        <ErrorState title="Couldn’t load" message="The server took too long." onRetry={() => {}} />
      </ContactUsProvider>
      <ErrorState message="Trying once more." onRetry={() => {}} retrying />
      <InlineError>That name is taken.</InlineError>
    </Specimen>
    <Specimen title="Headings" uses="SectionHead, SectionTitle" span={4}>
      <SectionHead
        first
        title="Campaign breakdown"
        meta="4 campaigns"
        right={
          <Button size="icon-sm" variant="ghost" aria-label="Add to the board">
            <Icon name="grid" />
          </Button>
        }
      />
      <EmptyState size="compact" title="Compact" description="For a place inside a card." />
    </Specimen>
  </>
)

const SupportDoor = () => (
  <Button variant="ghost" size="sm">
    Contact us
  </Button>
)
