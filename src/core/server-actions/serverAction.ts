import { useI18n } from 'vue-i18n'
import { translator } from '@/core/messages/translator'
import type { ActionRules } from '@/core/services/actions/useServiceAction'

export interface ServerProps {
  id: string
  module: string
}

/** The catalog's texts that say "VPS", and what other servers read in their place. */
const withoutVps: Record<string, string | undefined> = {
  'backups.title': 'vps.backup.currentBackups',
  'backups.vps': 'vps.backup.service',
  'changeHostname.title': 'vps.changeHostname.updateHostname',
  'changeRootPassword.title': 'vps.order.rootPassword',
  'changeTimezone.importantNote2': 'portal.server.restarts',
  'resetPassword.title': 'vps.resetPassword.resetPasswordButton',
  'setupVnc.vpsIp': 'common.labels.ip',
  'setupVnc.vpsName': 'common.labels.hostname',
  'vnc.remoteDesktopStep1': 'portal.server.passwordFirst',
  'vnc.vncClientNote': 'portal.server.vncClient',
}

/** A text about a server, by its key in the catalog of virtual ones. */
export const serverText = (module: string, key: string) =>
  translator.global.t((module !== 'vps' && withoutVps[key]) || `vps.${key}`, {
    name: '',
    module: translator.global.t(`portal.kinds.${module}`),
  })

/** The texts of the actions with a section of their own: a wait dialog, and the answer's `text` in their words. */
export function useSectionTexts(section: string, failureField: 'text' | 'message'): ActionRules {
  const { t } = useI18n()
  return {
    wait: () => t(`vps.${section}.pleaseWait`),
    success: ({ text = '' }) => ({ markup: t(`vps.${section}.success`, { text }) }),
    failure: text => t(`vps.${section}.gotError`, { [failureField]: text }),
  }
}
