/** Texts that are right although a rule says otherwise: by language (or all) and key, the beginning of the fault. */
const exceptions: Record<string, string | undefined> = {
  // "No." is an abbreviation; other languages begin with a sign.
  '* quickservers.order.qsNo': 'ends with',
}

export const exceptionOf = (language: string, key: string, fault: string) => {
  const allowed = exceptions[`${language} ${key}`] ?? exceptions[`* ${key}`]
  return allowed !== undefined && fault.startsWith(allowed)
}

/** New texts that are still to be translated: they show in English until then. */
export const untranslated: string[] = [
  'portal.sudo.title',
  'portal.sudo.question',
  'portal.order.domainInvoice',
  'portal.service.screen',
  'portal.service.autoRenew',
  'portal.service.endIp',
  'portal.kinds.domains',
  'portal.kinds.vps',
  'portal.kinds.backups',
  'portal.kinds.mail',
  'portal.kinds.licenses',
  'portal.kinds.webhosting',
  'portal.kinds.floating_ips',
  'portal.kinds.scrub_ips',
  'portal.kinds.quickservers',
  'portal.kinds.servers',
  'portal.kinds.ssl',
  'portal.states.active',
  'portal.states.pending',
]

/** Languages whose catalogs hold further keys, which no screen asks for yet. */
export const withFurtherKeys = ['bg', 'he', 'hi', 'it']

/** Languages with an older set of keys; what they lack shows in English. */
export const withOlderKeys = ['st', 'su']
