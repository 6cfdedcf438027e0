/** Without the characters that are easily taken for others. */
const sets = {
  l: 'abcdefghjkmnpqrstuvwxyz',
  u: 'ABCDEFGHJKMNPQRSTUVWXYZ',
  d: '23456789',
  s: '!@#$%*?',
}

/** A number from 0 up to and without the limit, each as likely as any other. */
function randomBelow(limit: number): number {
  const range = 2 ** 32
  const fair = range - (range % limit)
  const [draw = range] = crypto.getRandomValues(new Uint32Array(1))
  return draw < fair ? draw % limit : randomBelow(limit)
}

const pick = (characters: string) => characters.charAt(randomBelow(characters.length))

/** A random password with a character of each named set: letters, capitals, digits, symbols. */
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
