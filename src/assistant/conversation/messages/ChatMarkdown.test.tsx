import { cleanup, render, screen } from "@testing-library/react"
import { afterEach, expect, it } from "vitest"
import { ChatMarkdown } from "./ChatMarkdown"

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

it("lets long code and wide tables scroll instead of widening the chat", () => {
  const { container } = render(
    <ChatMarkdown content={"Use `fan`:\n\n```json\n{}\n```\n\n| a |\n|---|\n| 1 |"} />,
  )
  expect(container.querySelectorAll("pre.overflow-x-auto > code.language-json")).toHaveLength(1)
  expect(container.querySelectorAll("p > code")).toHaveLength(1)
  expect(container.querySelectorAll(".overflow-x-auto > table")).toHaveLength(1)
})
