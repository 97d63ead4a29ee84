import { cleanup, render, screen } from "@testing-library/react"
import type { Options } from "react-markdown"
import { afterEach, expect, it, vi } from "vitest"
import { logger } from "@/core/log"
import { ChatMarkdown } from "./ChatMarkdown"

vi.mock("react-markdown", async (original) => {
  const { default: Markdown } = await original<typeof import("react-markdown")>()
  return {
    default(props: Options) {
      if (props.children === "*broken*") throw new RangeError("Maximum call stack size exceeded")
      return <Markdown {...props} />
    },
  }
})

afterEach(cleanup)

it("lets nothing of an answer load or run by itself", () => {
  const content = [
    "![plan](https://tracker.test/p.png)",
    '<img src="https://tracker.test/x.png" onerror="alert(1)"><iframe src="https://x.test"></iframe>',
    "[click](javascript:alert(1))",
  ].join("\n\n")
  const { container } = render(<ChatMarkdown content={content} />)
  expect(container.querySelector("img, iframe, script, [onerror]")).toBeNull()
  expect(screen.getByRole("link", { name: "plan" })).toHaveProperty(
    "href",
    "https://tracker.test/p.png",
  )
  expect(container.innerHTML).not.toContain("javascript:")
})

it.each([
  ["[here](javascript:alert(1))", "here"],
  ["[here](/settings)", "here"],
  ["here[^1]\n\n[^1]: Note", "here1 Footnotes Note"],
])("draws the link in %s, which leads nowhere outside, as plain text", (content, text) => {
  const { container } = render(<ChatMarkdown content={content} />)
  expect(screen.queryByRole("link")).toBeNull()
  expect(container.textContent?.replace(/\s+/g, " ").trim()).toBe(text)
})

it.each([
  ["of endless quotes", `${"> ".repeat(45_000)}deep`],
  ["of endless lists", `${"- ".repeat(45_000)}deep`],
  ["of endless emphasis", `${"*a ".repeat(2000)}${"b* ".repeat(2000)}`],
  ["of endless stars", `${"*".repeat(6000)}a${"*".repeat(6000)}`],
  ["of endless brackets", `${"![".repeat(3000)}${"](b)".repeat(3000)}`],
  ["of endless length", "*a* ".repeat(30_000)],
  ["that can't be drawn", "*broken*"],
])("shows an answer %s as it was written", (_kind, content) => {
  vi.spyOn(console, "error").mockImplementation(() => {})
  vi.spyOn(logger, "error").mockImplementation(() => {})
  const { container } = render(<ChatMarkdown content={content} />)
  expect(container.textContent).toBe(content)
})

it("lets long code and wide tables scroll instead of widening the chat", () => {
  const { container } = render(
    <ChatMarkdown content={"Use `fan`:\n\n```json\n{}\n```\n\n| a |\n|---|\n| 1 |"} />,
  )
  expect(container.querySelectorAll("pre.overflow-x-auto > code.language-json")).toHaveLength(1)
  expect(container.querySelectorAll("p > code")).toHaveLength(1)
  expect(container.querySelectorAll(".overflow-x-auto > table")).toHaveLength(1)
})
