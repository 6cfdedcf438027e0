/** Whose mail the relay refuses. */
export interface DenyRule {
  id: number | string
  created: string
  type: string
  data: string
}

/** By type. */
export const denyRuleTypes: Record<string, { label: string; example: string } | undefined> = {
  domain: { label: 'Sender Domain', example: 'example: example.com' },
  email: { label: 'Sender Email', example: 'example: someone@example.com' },
  startswith: { label: 'Sender Email Starts With', example: 'example: msgid-' },
  destination: { label: 'Destination Email', example: 'example: someone@example.com' },
}
