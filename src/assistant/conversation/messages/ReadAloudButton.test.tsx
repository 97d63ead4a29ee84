import { cleanup, fireEvent, render, screen } from "@testing-library/react"
import { afterEach, expect, it, vi } from "vitest"
import { fakeAudio } from "@/assistant/service/speech/testing"
import { ReadAloudButton } from "./ReadAloudButton"

afterEach(cleanup)

it("falls silent when the voice is taken away, also before the first word", async () => {
  const audio = fakeAudio()
  let answer = (_: Blob) => {}
  const speak = () => new Promise<Blob>((resolve) => (answer = resolve))
  const { rerender } = render(<ReadAloudButton text="It is warm." synthesizeSpeech={speak} />)
  const button = screen.getByRole("button")
  const silence = () => rerender(<ReadAloudButton text="It is warm." />)

  fireEvent.click(button)
  answer(new Blob(["speech"]))
  await vi.waitFor(() => expect(button.dataset.status).toBe("playing"))
  silence()
  expect([audio.playing.length, button.dataset.status]).toEqual([0, "idle"])

  rerender(<ReadAloudButton text="It is warm." synthesizeSpeech={speak} />)
  fireEvent.click(button)
  silence()
  answer(new Blob(["speech"]))
  await new Promise((resolve) => setTimeout(resolve, 20))
  expect([audio.playing.length, button.dataset.status]).toEqual([0, "idle"])
})
