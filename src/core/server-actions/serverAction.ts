import { useI18n } from 'vue-i18n'
import { translator } from '@/core/messages/translator'
import type { ActionRules } from '@/core/services/actions/useServiceAction'

export interface ServerProps {
  id: string
  module: string
}

/** Texts of the `vps` namespace that say "VPS", and their replacements for other servers. */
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

/** Returns a text of the `vps` namespace, or its replacement if the server isn't a VPS. */
export const serverText = (module: string, key: string) =>
  translator.global.t((module !== 'vps' && withoutVps[key]) || `vps.${key}`, {
    name: '',
    module: translator.global.t(`portal.kinds.${module}`),
  })

/** Returns the texts of an action's dialogs, from the action's own section in the `vps` namespace. */
export function useSectionTexts(section: string, failureField: 'text' | 'message'): ActionRules {
  const { t } = useI18n()
  return {
    wait: () => t(`vps.${section}.pleaseWait`),
    success: ({ text = '' }) => ({ markup: t(`vps.${section}.success`, { text }) }),
    failure: text => t(`vps.${section}.gotError`, { [failureField]: text }),
  }
}
