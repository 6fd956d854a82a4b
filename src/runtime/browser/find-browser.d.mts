export function findBrowser(
  env?: Record<string, string | undefined>,
  platform?: string,
  exists?: (file: string) => boolean,
): string | null

export declare function programBehind(command: string, exists?: (file: string) => boolean): string
