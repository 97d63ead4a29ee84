/** One line of a server-sent event stream; the event's name stands inside its JSON. */
export function parseSseLine(line: string): unknown {
  if (!line.startsWith("data: ")) return undefined
  const data = line.slice("data: ".length).trim()
  if (!data || data === "[DONE]") return undefined
  try {
    return JSON.parse(data)
  } catch {
    return undefined
  }
}

/** Hands over each event as soon as its line is complete, wherever the chunks were cut. */
export async function readSseStream(
  body: ReadableStream<Uint8Array>,
  onEvent: (event: unknown) => void,
): Promise<void> {
  const reader = body.getReader()
  const decoder = new TextDecoder()
  let rest = ""
  for (let chunk = await reader.read(); !chunk.done; chunk = await reader.read()) {
    const lines = (rest + decoder.decode(chunk.value, { stream: true })).split("\n")
    rest = lines.pop() ?? ""
    for (const line of lines) {
      const event = parseSseLine(line)
      if (event !== undefined) onEvent(event)
    }
  }
}
