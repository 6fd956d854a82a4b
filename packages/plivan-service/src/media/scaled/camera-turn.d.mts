export function turnOf(bytes: Buffer): number
