import { AUTH_COPY } from '../auth-copy.ts'
import picture from '../media/zorvel-enterprise.jpg'
import { Pane } from './pane.tsx'

export const EnterprisePane = () => (
  <Pane title={AUTH_COPY.enterprisePane.title} body={AUTH_COPY.enterprisePane.body}>
    <div className="size-full overflow-hidden [mask-image:linear-gradient(#000_72%,transparent_96%)] perspective-distant">
      <img
        src={picture}
        alt=""
        draggable={false}
        className="mt-16 ml-14 w-160 max-w-none -rotate-x-4 rotate-y-16 rounded-14 shadow-modal"
      />
    </div>
  </Pane>
)
