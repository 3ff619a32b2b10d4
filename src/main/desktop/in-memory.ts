/** Pictures and media that the page made itself: no request leaves the page for them, whatever the host reports. */
export function isInMemory(url: string): boolean {
  return /^(data|blob):/i.test(url);
}
