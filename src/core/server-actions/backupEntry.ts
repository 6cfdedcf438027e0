import { asList } from '@/core/api/answers'
import { apiClient } from '@/core/api/apiClient'
import { serviceAddress } from '@/core/services/addresses'
import { useLoading } from '@/core/widgets/useLoading'
import type { ServerProps } from './serverAction'

export interface BackupEntry {
  service: string
  type: string
  name: string
  size: string
  date?: string
}

/** A server's current backups, or all of them. */
export const useBackups = ({ module, id }: ServerProps, { isAll = false } = {}) =>
  useLoading(async () => {
    const address = serviceAddress(module, id, 'backups') + (isAll ? '?all=1' : '')
    return asList(await apiClient.get<BackupEntry[] | null>(address))
  })
