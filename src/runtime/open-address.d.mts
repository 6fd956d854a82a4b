export function openAddress(url: string): Promise<void>
