export default import.meta.glob<Record<string, unknown>>('./*.json', { import: 'default' })
