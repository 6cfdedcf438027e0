import { maybe, readAs, type Read } from '@/core/api/readAs'
import { serviceModules, titleFields } from '@/core/services/modules'
import { settings } from '@/core/settings'

/** The provider's own settings for a kind of service, with its names. No screen reads them. */
export const moduleSettings = {
  SERVICE_ID_OFFSET: 0,
  USE_REPEAT_INVOICE: true,
  USE_PACKAGES: true,
  BILLING_DAYS_OFFSET: 0,
  IMGNAME: '',
  REPEAT_BILLING_METHOD: 2,
  DELETE_PENDING_DAYS: 45,
  SUSPEND_DAYS: 14,
  SUSPEND_WARNING_DAYS: 7,
  TITLE: '',
  MENUNAME: '',
  EMAIL_FROM: settings.supportEmail,
  TBLNAME: '',
  TABLE: '',
  TITLE_FIELD: '',
  TITLE_FIELD2: maybe(''),
  TITLE_FIELD3: maybe(''),
  PREFIX: '',
}
export type ModuleSettings = Read<typeof moduleSettings>

type Names = Pick<
  ModuleSettings,
  'TITLE' | 'MENUNAME' | 'TBLNAME' | 'TABLE' | 'IMGNAME' | 'SERVICE_ID_OFFSET'
>

function row(module: string, names: Names, own: Partial<ModuleSettings> = {}): ModuleSettings {
  const [TITLE_FIELD = '', TITLE_FIELD2, TITLE_FIELD3] = titleFields(module)
  return {
    ...readAs(moduleSettings, {}),
    PREFIX: serviceModules[module]?.prefix ?? '',
    TITLE_FIELD,
    TITLE_FIELD2,
    TITLE_FIELD3,
    ...names,
    ...own,
  }
}

const names = (
  TITLE: string,
  MENUNAME: string,
  TBLNAME: string,
  TABLE: string,
  IMGNAME: string,
  SERVICE_ID_OFFSET: number,
): Names => ({ TITLE, MENUNAME, TBLNAME, TABLE, IMGNAME, SERVICE_ID_OFFSET })

const rapid = 'Rapid Deploy Servers'

export const builtInModules = (): Record<string, ModuleSettings> => ({
  domains: row(
    'domains',
    names('Domain Registrations', 'Domains', 'Domains', 'domains', 'domain.png', 10000),
    {
      BILLING_DAYS_OFFSET: 45,
    },
  ),
  vps: row('vps', names('VPS', 'VPS', 'VPS', 'vps', 'root-server.png', 0)),
  backups: row(
    'backups',
    names('Backup Services', 'Storage', 'Storage', 'backups', 'network-drive.png', 2000),
  ),
  mail: row('mail', names('Mail Services', 'Mail', 'Mail', 'mail', 'e-mail.png', 11000)),
  licenses: row(
    'licenses',
    names('Licensing', 'Licensing', 'Licenses', 'licenses', 'certificate.png', 5000),
    {
      REPEAT_BILLING_METHOD: 1,
      SUSPEND_DAYS: 9,
      EMAIL_FROM: 'invoice@licenses.halvex.example',
    },
  ),
  ssl: row('ssl', names('SSL Certificates', 'SSL', 'SSL', 'ssl_certs', 'security-ssl.png', 3000), {
    USE_REPEAT_INVOICE: false,
    EMAIL_FROM: 'support@ssl.halvex.example',
  }),
  floating_ips: row(
    'floating_ips',
    names('Floating IPs', 'Floating IPs', 'Floating IPs', 'floating_ips', 'e-mail.png', 12000),
  ),
  webhosting: row(
    'webhosting',
    names('Web Hosting', 'Web Hosting', 'Websites', 'websites', 'website.png', 1000),
    {
      EMAIL_FROM: 'invoice@halvex.example',
    },
  ),
  quickservers: row('quickservers', names(rapid, rapid, rapid, 'quickservers', 'server.png', 0), {
    USE_PACKAGES: false,
    DELETE_PENDING_DAYS: 30,
  }),
  servers: row('servers', names('Dedicated Servers', 'Servers', 'Servers', 'servers', 'stack.png', 4000), {
    USE_PACKAGES: false,
  }),
})
