import { expect, it } from "vitest"
import { seriesToCsv } from "./model/csv"

const point = (time: string, v: number) => ({ t: Date.parse(time), v, lo: v, hi: v })

it("writes one line for each moment, with an empty field where a series has no value", () => {
  const csv = seriesToCsv([
    {
      label: "Temp · Carpa 1",
      unit: "°C",
      points: [point("2025-03-01T10:00:00Z", 24.357), null, point("2025-03-01T10:04:00Z", 24.3)],
    },
    { label: "Humedad · Carpa 1", unit: "%", points: [point("2025-03-01T10:00:00.4Z", 61)] },
  ])
  expect(csv).toBe(
    [
      "Fecha,Temp · Carpa 1 (°C),Humedad · Carpa 1 (%)",
      "2025-03-01 10:00,24.36,61",
      "2025-03-01 10:04,24.3,",
    ].join("\n"),
  )
})

it("quotes names that would break the table", () => {
  expect(seriesToCsv([{ label: 'Tent "A", left', unit: "", points: [] }])).toBe(
    'Fecha,"Tent ""A"", left"',
  )
})
