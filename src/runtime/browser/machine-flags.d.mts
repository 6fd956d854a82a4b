export function machineFlags(root?: boolean): string[]
export function isRoot(): boolean
