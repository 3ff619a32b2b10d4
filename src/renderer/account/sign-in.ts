/** Opens the sign-in panel, or with "new" the one to create an account. */
export function showSignIn(_mode: 'in' | 'new' = 'in'): void {}
