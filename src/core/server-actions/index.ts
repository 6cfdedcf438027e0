import { defineAsyncComponent, type Component } from 'vue'
import type { ServiceScreen } from '@/core/services/view/useServiceView'
import { serverText } from './serverAction'

interface Server {
  hostname: string
  /** The server's record in its store. */
  serviceInfo: object
  /** The record of the machine that hosts the server. */
  serviceMaster: object
}

type Loader = () => Promise<Component>

/** Returns the sub-screens that virtual and rapid-deploy servers share, by link name. */
export function serverActionScreens(module: string, server: () => Server): Record<string, ServiceScreen> {
  const plain = (load: Loader, title?: string): ServiceScreen => ({
    view: defineAsyncComponent(load),
    ...(title && { title: () => serverText(module, title).trim() }),
  })
  const named = (load: Loader, title?: string) => ({
    ...plain(load, title),
    props: () => ({ curHostname: server().hostname }),
  })

  return {
    backup: named(() => import('./TakeBackup.vue'), 'backup.backupTitle'),
    backups: plain(() => import('./ServerBackups.vue'), 'backups.title'),
    restore: named(() => import('./RestoreBackup.vue')),
    change_hostname: named(() => import('./ChangeHostname.vue'), 'changeHostname.title'),
    change_root_password: named(() => import('./ChangeRootPassword.vue'), 'changeRootPassword.title'),
    change_webuzo_password: named(() => import('./ChangeWebuzoPassword.vue'), 'changeWebuzoPassword.title'),
    change_timezone: plain(() => import('./ChangeTimezone.vue'), 'changeTimezone.title'),
    insert_cd: plain(() => import('./InsertCd.vue'), 'insertCd.insertIso'),
    reset_password: named(() => import('./ResetPassword.vue'), 'resetPassword.title'),
    reinstall_os: named(() => import('./ReinstallOs.vue'), 'reinstallOs.title'),
    reverse_dns: plain(() => import('./VpsReverseDns.vue'), 'reverseDns.title'),
    traffic_usage: plain(() => import('./TrafficUsage.vue'), 'trafficUsage.title'),
    setup_vnc: {
      ...plain(() => import('./SetupVnc.vue'), 'setupVnc.title'),
      props: () => ({ serviceInfo: server().serviceInfo, serviceMaster: server().serviceMaster }),
    },
    vnc: plain(() => import('./VncInfo.vue')),
  }
}
