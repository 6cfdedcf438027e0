import { readFileSync } from 'node:fs'
import { dirname, resolve } from 'node:path'
import { expect, it } from 'vitest'

const root = resolve(import.meta.dirname, '..')
const files = Object.keys(import.meta.glob(['../src/**/*.{ts,vue}', '!**/*.test.ts'])).map(file =>
  resolve(import.meta.dirname, file),
)

/** Returns the project files that a file imports statically. Type imports and dynamic imports don't count. */
function importsOf(file: string): string[] {
  const statements = readFileSync(file, 'utf8').matchAll(
    /^(?:import|export) (?!type )(?:[^'"]*?from )?'([^']+)'/gm,
  )
  return [...statements].flatMap(([, source = '']) => {
    const target = source.startsWith('@/')
      ? resolve(root, 'src', source.slice(2))
      : resolve(dirname(file), source)
    return files.find(candidate => candidate === target || candidate === `${target}.ts`) ?? []
  })
}

it('finds no circular imports', () => {
  const done = new Set<string>()
  const circles: string[] = []
  const visit = (file: string, path: string[]) => {
    if (path.includes(file))
      circles.push([...path.slice(path.indexOf(file)), file].join(' → ').replaceAll(root, ''))
    if (done.has(file) || path.includes(file)) return
    importsOf(file).forEach(next => visit(next, [...path, file]))
    done.add(file)
  }
  files.forEach(file => visit(file, []))
  expect(circles).toEqual([])
})
