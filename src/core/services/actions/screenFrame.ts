import type { ComputedRef, InjectionKey } from 'vue'

/** What a sub-screen is called, and where "Back" leads: the service's view tells it to the cards of its sub-screens. */
export const screenFrameKey: InjectionKey<ComputedRef<{ title: string; backTo: string }>> =
  Symbol('screenFrame')
