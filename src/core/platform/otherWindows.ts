interface OtherWindows<Message> {
  tell: (message: Message) => void
  onTold: (listener: (message: Message) => void) => () => void
}

/** Reaches the app's other windows in this browser. Nobody hears what the own window says. */
export function otherWindows<Message>(name: string): OtherWindows<Message> {
  // One for sending and hearing: only the very same channel doesn't hear itself.
  const channel = typeof BroadcastChannel === "undefined" ? null : new BroadcastChannel(name)
  return {
    tell: (message) => channel?.postMessage(message),
    onTold(listener) {
      const hear = ({ data }: MessageEvent<Message>) => listener(data)
      channel?.addEventListener("message", hear)
      return () => channel?.removeEventListener("message", hear)
    },
  }
}
