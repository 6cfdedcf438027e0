/** Lowercase, uppercase, digits and symbols, without characters that look alike, such as 0 and O. */
const sets = {
  l: 'abcdefghjkmnpqrstuvwxyz',
  u: 'ABCDEFGHJKMNPQRSTUVWXYZ',
  d: '23456789',
  s: '!@#$%*?',
}

/** Returns a random integer from 0 to `limit - 1`, all with the same probability. */
function randomBelow(limit: number): number {
  const range = 2 ** 32
  const fair = range - (range % limit)
  const [draw = range] = crypto.getRandomValues(new Uint32Array(1))
  return draw < fair ? draw % limit : randomBelow(limit)
}

const pick = (characters: string) => characters.charAt(randomBelow(characters.length))

/** Returns a random password with at least one character from each set in `names`. */
export function generatePassword(length = 8, names = 'luds') {
  const chosen = Object.entries(sets).flatMap(([name, characters]) =>
    names.includes(name) ? characters : [],
  )
  if (!chosen.length) throw new Error('No character sets selected')

  const pool = chosen.join('')
  const rest = Array.from({ length: Math.max(length - chosen.length, 0) }, () => pick(pool))
  const characters = [...chosen.map(pick), ...rest]
  for (let last = characters.length - 1; last > 0; last--) {
    const other = randomBelow(last + 1)
    ;[characters[last], characters[other]] = [characters[other] ?? '', characters[last] ?? '']
  }
  return characters.join('')
}
