import { check, object, pipe, regex, string } from 'valibot'
import { useI18n } from 'vue-i18n'
import { useForm } from '@/core/widgets/useForm'
import { isStrongPassword, nameSpecials } from '@/core/widgets/passwordRequirements'

/** The form values of a new server, apart from its parts. */
export const newServerDetails = () => ({ hostname: '', password: '', comments: '', hasAgreed: false })
export type ServerDetails = ReturnType<typeof newServerDetails>

/** Validates the host name and the root password before the order is sent. */
export function useServerDetails(details: () => ServerDetails) {
  const { t } = useI18n()
  return useForm(
    () => {
      const { hostname, password } = details()
      return { hostname, password }
    },
    () =>
      object({
        hostname: pipe(string(), regex(/^[^\s.]+(\.[^\s.]+)+$/, t('servers.order.hostnameHelp'))),
        password: pipe(
          string(),
          check(isStrongPassword, nameSpecials(t('servers.order.passwordRequirement'))),
        ),
      }),
  )
}
