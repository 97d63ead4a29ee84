import { expect, it } from "vitest"
import { formatConversationTime } from "./conversationTime"

it.each([
  ["today", new Date(2026, 2, 2, 0, 5), "00:05"],
  ["yesterday, less than a day ago", new Date(2026, 2, 1, 10, 10), "Sun"],
  ["a week ago", new Date(2026, 1, 23, 10, 10), "Feb 23"],
])("names %s", (_, time, expected) => {
  const now = new Date(2026, 2, 2, 6, 10).getTime()
  expect(formatConversationTime(time.toISOString(), now)).toBe(expected)
})
