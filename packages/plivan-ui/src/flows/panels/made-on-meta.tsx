import { Link } from 'react-router'
import { Bench } from '../canvas/parts.tsx'
import { RETARGETING_COPY } from '../retargeting-copy.ts'

const COPY = RETARGETING_COPY.side.budget

/** Once the ads are created, they are edited on the same page as all other ads. */
export const MadeOnMeta = ({ route }: { route?: string | undefined }) => (
  <Bench icon="lock">
    {COPY.madeOnMeta}{' '}
    {route && (
      <Link to={route} className="font-medium text-blue-text hover:underline">
        {COPY.openCampaign}
      </Link>
    )}
  </Bench>
)
