export default import.meta.glob<Record<string, unknown>>(['./*.ts', '!./index.ts'], { import: 'default' })
