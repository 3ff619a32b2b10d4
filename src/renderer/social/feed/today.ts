/** The device's day as the server is asked for it, and as a card is hidden for it. */
export function today() {
  const now = new Date();
  const two = (n: number) => String(n).padStart(2, '0');
  const day = `${two(now.getMonth() + 1)}-${two(now.getDate())}`;
  const year = now.getFullYear();
  return { query: `d=${day}&y=${year}`, key: `${year}-${day}` };
}

export function isHidden(key: string): boolean {
  try {
    return localStorage.getItem(key) === '1';
  } catch {
    return false;
  }
}

export function hide(key: string): void {
  try {
    localStorage.setItem(key, '1');
  } catch {
    // It shows again at the next look.
  }
}
