/** Whether the on-device model can answer now. This version of the app has none. */
export function useLocalAiReady(_host: { visible: boolean }): boolean {
  return false
}
