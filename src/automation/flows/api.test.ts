import { expect, it } from "vitest"
import { answerRequests } from "@/core/http/testing"
import { api } from "./api"
import { toAutomationFlow } from "./model/document"

const PAGE = "<!doctype html><h1>Welcome to our hotel</h1>"

it("takes an empty answer for no flows, and a web page for neither a list nor a save", async () => {
  let data: unknown = null
  answerRequests(() => ({ data }))
  const flow = toAutomationFlow([], [], { name: "Night", enabled: true })
  expect(await api.listAutomations()).toEqual([])
  await api.saveAutomation(flow)
  data = PAGE
  await expect(api.listAutomations()).rejects.toThrow()
  await expect(api.saveAutomation(flow)).rejects.toThrow()
})
