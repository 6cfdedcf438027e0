import type { ComputedRef, InjectionKey } from 'vue'

/** The title and the "Back" route of a sub-screen. The service's view provides them to the cards inside it. */
export const screenFrameKey: InjectionKey<ComputedRef<{ title: string; backTo: string }>> =
  Symbol('screenFrame')
