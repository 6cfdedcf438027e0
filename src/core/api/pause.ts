/** Resolves after a number of milliseconds. */
export const pause = (milliseconds: number) => new Promise(resolve => setTimeout(resolve, milliseconds))
