import { apiClient } from '@/core/api/apiClient'
import { must, type Read } from '@/core/api/readAs'
import { serviceAddress } from '@/core/services/addresses'
import { useLoading } from '@/core/widgets/useLoading'
import type { ServerProps } from './serverAction'

const backupEntry = { service: '', type: '', name: must(''), size: '', date: '' }
export type BackupEntry = Read<typeof backupEntry>

/** Loads a server's current backups, or all of them. */
export const useBackups = ({ module, id }: ServerProps, { isAll = false } = {}) =>
  useLoading(() =>
    apiClient.get(serviceAddress(module, id, 'backups') + (isAll ? '?all=1' : ''), [backupEntry]),
  )
