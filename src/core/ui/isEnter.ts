import type { KeyboardEvent } from "react"

/** Not while a word is being composed: there Enter chooses it, which Safari tells by the code alone. */
export const isEnter = ({ key, keyCode, nativeEvent }: KeyboardEvent) =>
  key === "Enter" && !nativeEvent.isComposing && keyCode !== 229
