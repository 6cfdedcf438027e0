import { defineAsyncComponent, type Component } from 'vue'
import type { ServiceScreen } from '@/core/services/view/useServiceView'

interface Server {
  /** The server's host name, and the rows that its store holds of it and of its host. */
  hostname: string
  serviceInfo: object
  serviceMaster: object
}

type Loader = () => Promise<Component>

/** The screens that virtual and rapid-deploy servers share, by link name. */
export function serverActionScreens(server: () => Server): Record<string, ServiceScreen> {
  const plain = (load: Loader) => ({ view: defineAsyncComponent(load) })
  const named = (load: Loader) => ({ ...plain(load), props: () => ({ curHostname: server().hostname }) })

  return {
    backup: named(() => import('./TakeBackup.vue')),
    backups: plain(() => import('./ServerBackups.vue')),
    restore: named(() => import('./RestoreBackup.vue')),
    change_hostname: named(() => import('./ChangeHostname.vue')),
    change_root_password: named(() => import('./ChangeRootPassword.vue')),
    change_webuzo_password: named(() => import('./ChangeWebuzoPassword.vue')),
    change_timezone: plain(() => import('./ChangeTimezone.vue')),
    insert_cd: plain(() => import('./InsertCd.vue')),
    reset_password: named(() => import('./ResetPassword.vue')),
    reinstall_os: plain(() => import('./ReinstallOs.vue')),
    reverse_dns: plain(() => import('./VpsReverseDns.vue')),
    traffic_usage: plain(() => import('./TrafficUsage.vue')),
    setup_vnc: {
      ...plain(() => import('./SetupVnc.vue')),
      props: () => ({ serviceInfo: server().serviceInfo, serviceMaster: server().serviceMaster }),
    },
    vnc: plain(() => import('./VncInfo.vue')),
  }
}
