import './showcase.css'
import { useDocumentHidden } from '../../kit/watch/document-hidden.ts'
import type { SignInFlow } from '../flow/use-sign-in.ts'
import { Carousel } from './carousel.tsx'
import { EnterprisePane } from './enterprise-pane.tsx'
import { BrandPane, SellPane } from './panes.tsx'

/** The panel next to the steps. It shows the slides, or content of the current step. */
export function AuthShowcase({ flow }: { flow: SignInFlow }) {
  const visible = !useDocumentHidden()
  return (
    <div className="size-full bg-sign-in transition-opacity duration-slow starting:opacity-0">
      <Content flow={flow} visible={visible} />
    </div>
  )
}

function Content({ flow, visible }: { flow: SignInFlow; visible: boolean }) {
  const { step, who, what } = flow
  if (step === 'what') return <SellPane what={what} playing={visible} />
  if (step === 'link') return <BrandPane {...flow} playing={visible} />
  const forCompany = step === 'you' || step === 'company' || step === 'join' || step === 'workCode'
  if (step === 'companyDone' || (forCompany && who === 'company')) return <EnterprisePane />
  return <Carousel on={visible} />
}
