/** Returns the requirements for a new password and whether each is met. Only a hint: the provider decides. */
export const passwordChecks = (password: string) => [
  { key: 'login.atLeast8Chars', isMet: Array.from(password).length >= 8 },
  { key: 'login.atLeast1Lowercase', isMet: /[a-z]/.test(password) },
  { key: 'login.atLeast1Uppercase', isMet: /[A-Z]/.test(password) },
  { key: 'login.atLeast1Number', isMet: /[0-9]/.test(password) },
  { key: 'login.atLeast1SpecialChar', isMet: /[^A-Za-z0-9\- ]/.test(password) },
]
