import { computed, type ComputedRef } from 'vue'
import { useI18n } from 'vue-i18n'
import { asText } from '@/core/services/list/serviceRows'
import type { SelectOption } from '@/core/widgets/selectOption'
import { useScrubIpStore, type FilterRule, type FirewallRule, type GeoFirewallRule } from './scrubIpStore'

interface RuleField {
  /** The field's name in the API. */
  name: string
  label: string
  value?: string
  options?: SelectOption[]
  prompt?: string
  /** The error if the field is empty, unless the field that `instead` names has a value. */
  required?: string
  instead?: string
}

export interface Rule {
  key: string
  cells: string[]
  /** The body of the request that deletes the rule. Without it the rule can't be deleted. */
  deletion?: object
}

/** Returns a rule's key and the body of its deletion. */
const named = ({ id }: FirewallRule | GeoFirewallRule, position: number) => ({
  key: asText(id) || `at ${position}`,
  deletion: asText(id) ? { id } : undefined,
})

/** One of the three kinds of rules that protect an IP address. */
export interface RuleKind {
  /** The section of the message catalog that holds its texts. */
  section: 'filters' | 'firewallRules' | 'geoFirewallRules'
  createTitle: string
  empty: string
  question: string
  unableToCreate: string
  unableToDelete: string
  /** What follows `create_` and `delete_` in the URLs of its requests. */
  action: string
  columns: string[]
  rules: Rule[]
  fields: RuleField[]
}

/** Returns the three kinds of rules, each with its texts, columns, fields and current rules. */
export function useRuleKinds(): ComputedRef<RuleKind[]> {
  const { t } = useI18n()
  const store = useScrubIpStore()

  return computed(() => {
    const filters = (key: string) => t(`scrub_ips.filters.${key}`)
    const firewall = (key: string) => t(`scrub_ips.firewallRules.${key}`)
    const geo = (key: string) => t(`scrub_ips.geoFirewallRules.${key}`)
    const actions = ['block', 'whitelist'].map(value => ({ value, label: firewall(value) }))
    /** Returns the label of an action. An unknown action keeps the provider's word. */
    const actionWord = (word: string) =>
      actions.find(({ value }) => value === word.toLowerCase())?.label ?? word
    const countries = Object.entries(store.countries).map(([value, label]) => ({ value, label }))
    const action = (text: (key: string) => string) => ({
      name: 'xdp_action',
      label: text('xdpAction'),
      value: 'block',
      options: actions,
    })

    return [
      {
        section: 'geoFirewallRules',
        createTitle: geo('createNewGeoRule'),
        empty: geo('noRulesFound'),
        question: geo('deleteGeoRuleConfirm'),
        unableToCreate: geo('unableToCreateRule'),
        unableToDelete: geo('unableToDeleteRule'),
        action: 'geo_rule',
        columns: ['destinationIp', 'destinationPort', 'sourceCountry', 'sourceAsn', 'xdpAction'].map(geo),
        rules: store.geoFirewallRules.map((rule: GeoFirewallRule, position) => ({
          ...named(rule, position),
          cells: [
            rule.destination_ip,
            rule.destination_port,
            store.countries[rule.source_country] ?? rule.source_country,
            rule.source_asn,
            actionWord(rule.xdp_action),
          ],
        })),
        fields: [
          { name: 'destination_port', label: geo('portNo'), value: '80' },
          {
            name: 'source_country',
            label: geo('sourceCountry'),
            options: [{ value: '', label: geo('selectCountry') }, ...countries],
            // A rule without a source could block everyone.
            required: geo('selectCountry'),
            instead: 'source_asn',
          },
          { name: 'source_asn', label: geo('asn') },
          action(geo),
        ],
      },
      {
        section: 'firewallRules',
        createTitle: firewall('createNewFirewall'),
        empty: firewall('noRulesFound'),
        question: firewall('deleteRuleConfirm'),
        unableToCreate: firewall('unableToCreateRule'),
        unableToDelete: firewall('unableToDeleteRule'),
        action: 'rule',
        columns: ['protocol', 'destinationIp', 'destinationPort', 'sourceIp', 'sourcePort', 'xdpAction'].map(
          firewall,
        ),
        rules: store.firewallRules.map((rule: FirewallRule, position) => ({
          ...named(rule, position),
          cells: [
            rule.protocol.toUpperCase(),
            rule.destination_ip,
            rule.destination_port,
            rule.source_ip,
            rule.source_port,
            actionWord(rule.xdp_action),
          ],
        })),
        fields: [
          {
            name: 'protocol',
            label: firewall('protocol'),
            value: 'tcp',
            options: ['tcp', 'udp', 'icmp'].map(value => ({ value, label: value.toUpperCase() })),
          },
          { name: 'destination_port', label: firewall('destinationPort'), value: '80' },
          { name: 'source_ip', label: firewall('sourceIp'), required: firewall('ipRequired') },
          { name: 'source_port', label: firewall('sourcePort') },
          action(firewall),
        ],
      },
      {
        section: 'filters',
        createTitle: filters('createNewFilter'),
        empty: filters('noFiltersFound'),
        question: filters('deleteFilterConfirm'),
        unableToCreate: filters('unableToCreateFilter'),
        unableToDelete: filters('unableToDeleteFilter'),
        action: 'filter',
        columns: ['filter', 'destinationIp', 'destinationPort'].map(filters),
        rules: store.filterRules.map(({ filter, destination_ip, dest, filter_name }: FilterRule) => ({
          key: [filter_name, dest, destination_ip].map(asText).join(' '),
          cells: [filter, destination_ip, asText(dest)],
          deletion: { filter_type: filter_name, port: dest },
        })),
        fields: [
          {
            name: 'filter_type',
            label: filters('filterType'),
            options: Object.entries(store.filterTypes).map(([key, { name, value }]) => ({
              value: key,
              label: name || value || key,
            })),
            prompt: filters('selectFilterType'),
            required: filters('selectFilterType'),
          },
          { name: 'port', label: filters('portNo'), value: '80' },
        ],
      },
    ]
  })
}
