import { useEffect } from 'react'
import { create } from 'zustand'
import { FEATURE_LATER } from '../../core/feature-later.ts'
import { useEnterpriseModules } from '../../frame/use-face.ts'

const useOffFlows = create<{ count: number }>(() => ({ count: 0 }))

/**
 * How many flows are off, for the rail. The rail is part of the window's first paint, so the code
 * of the flows is loaded later, and not at all while the feature is closed.
 */
export function useOffFlowCount() {
  const isOpen = useEnterpriseModules() && FEATURE_LATER.retargeting
  useEffect(() => {
    if (!isOpen) return
    let stop = () => {}
    let isOver = false
    void import('../state/count-off.ts').then(({ followOffCount }) => {
      if (!isOver) stop = followOffCount((count) => useOffFlows.setState({ count }))
    })
    return () => {
      isOver = true
      stop()
    }
  }, [isOpen])
  return useOffFlows(({ count }) => (isOpen ? count : 0))
}
