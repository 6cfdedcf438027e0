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
  useLoading(() =>
    apiClient.get<BackupEntry[]>(serviceAddress(module, id, 'backups') + (isAll ? '?all=1' : '')),
  )
