interface MigrationField {
  name: string
  label: string
  hint?: string
  kind?: 'text' | 'password' | 'question'
}

/** The data that support needs to migrate a site: first about the current host, then about the domain's registry. */
export const migrationFields: Record<string, MigrationField[]> = {
  currentWebHostInfo: [
    { name: 'custPortal', label: 'customerPortalUrl', hint: 'portalExample' },
    { name: 'regEmail', label: 'registeredUsername' },
    { name: 'password', label: 'password', kind: 'password' },
    { name: 'ctrlPanel', label: 'controlPanelUrl', hint: 'controlPanelExample' },
    { name: 'ftpUsername', label: 'ftpUsername' },
    { name: 'ftpPassword', label: 'ftpPassword', kind: 'password' },
    { name: 'siteBusyMig', label: 'holdingPageQuestion', kind: 'question' },
    { name: 'splReqMig', label: 'specialRequirementsQuestion' },
  ],
  domainRegistryInfo: [
    { name: 'domainReg', label: 'transferDomainQuestion', kind: 'question' },
    { name: 'dataMig', label: 'updateNameserversQuestion', kind: 'question' },
    { name: 'domainRegPortal', label: 'domainRegistryPortal' },
    { name: 'domainRegEmail', label: 'registeredUsername' },
    { name: 'domainRegPassword', label: 'password', kind: 'password' },
  ],
}

/** The form's values by field name. */
type MigrationRequest = Record<string, string>

const fields = Object.values(migrationFields).flat()

/** Returns an empty form, with "No" as the answer to every question. */
export const newMigration = (): MigrationRequest =>
  Object.fromEntries(fields.map(({ name, kind }) => [name, kind === 'question' ? 'No' : '']))
