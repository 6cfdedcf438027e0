import { fileURLToPath } from 'node:url'

const folder = (name: string) => fileURLToPath(new URL(name, import.meta.url))

export const alias = {
  '@': folder('src'),
  '#tests': folder('tests'),
  '#fake-provider': folder('fake-provider'),
}
