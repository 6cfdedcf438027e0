import { must, type Read } from '@/core/api/readAs'

/** A rule by which the relay refuses mail. */
export const denyRule = { id: must(0), created: '', type: '', data: '' }
export type DenyRule = Read<typeof denyRule>

export const denyRuleTypes: Record<string, { label: string; example: string } | undefined> = {
  domain: { label: 'Sender Domain', example: 'example: example.com' },
  email: { label: 'Sender Email', example: 'example: someone@example.com' },
  startswith: { label: 'Sender Email Starts With', example: 'example: msgid-' },
  destination: { label: 'Destination Email', example: 'example: someone@example.com' },
}
