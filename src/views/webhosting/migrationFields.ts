interface MigrationField {
  name: string
  label: string
  hint?: string
  kind?: 'text' | 'password' | 'question'
}

/** What support needs to move a site here: first of the old host, then of the domain's registry. */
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

/** What was typed, by the names of the fields. */
type MigrationRequest = Record<string, string>

const fields = Object.values(migrationFields).flat()

/** The form as it begins: nothing typed, and no to every question. */
export const newMigration = (): MigrationRequest =>
  Object.fromEntries(fields.map(({ name, kind }) => [name, kind === 'question' ? 'No' : '']))
