import { subscribeAdapters } from '../../core/adapters/registry.ts'
import { retargeting } from '../entry/retargeting.ts'
import { liveFlows } from '../entry/snapshot.ts'

/** Calls `tell` with the number of flows that are off, now and after every change. */
export function followOffCount(tell: (count: number) => void) {
  const count = () => {
    const data = retargeting().getSnapshot()
    tell(data.flows.length - liveFlows(data).length)
  }
  let stop = () => {}
  const follow = () => {
    stop()
    stop = retargeting().subscribe(count)
    void retargeting().load()
    count()
  }
  follow()
  // The adapter changes when a sample shop replaces the real one.
  const stopFollowing = subscribeAdapters(follow)
  return () => {
    stop()
    stopFollowing()
  }
}
