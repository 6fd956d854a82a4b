import { useRef } from 'react'
import { DiscoverBody } from '../entry/discover-body.tsx'

export function SellerHome() {
  const page = useRef<HTMLDivElement>(null)
  return (
    <div
      ref={page}
      className="min-h-full animate-page-in bg-home-glow bg-no-repeat px-top pt-13 pb-top"
    >
      <DiscoverBody surface="home" page={page} />
    </div>
  )
}
