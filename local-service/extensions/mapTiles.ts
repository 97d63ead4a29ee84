import { Hono } from "hono"

const COLOURS = {
  warm: { land: "#f3eee3", field: "#dfe8cf", road: "#ffffff", edge: "#d9d0bd" },
  dark: { land: "#22262b", field: "#26302a", road: "#3a4149", edge: "#2d3339" },
  satellite: { land: "#3c4a33", field: "#4f6140", road: "#7b7a6a", edge: "#323e2b" },
}

/** A drawn map of an invented country: roads meet at the tiles' borders, fields differ. */
export function mapTiles() {
  const routes = new Hono()
  routes.get("/map-tiles/:style/:z/:x/:y", (c) => {
    const { style, z, x, y } = c.req.param()
    const { land, field, road, edge } = COLOURS[style as keyof typeof COLOURS] ?? COLOURS.warm
    const seed = Number(z) * 7 + Number(x) * 13 + Number.parseInt(y, 10) * 29
    const fields = [0, 1, 2].map((index) => {
      const place = (seed * (index + 3) * 37) % 170
      return `<rect x="${place}" y="${(place * 5 + index * 60) % 170}" width="${50 + (seed % 30)}" height="${40 + index * 14}" rx="10" fill="${field}"/>`
    })
    const roads = "M0 96C80 60 170 140 256 96M150 0C110 90 200 160 150 256"
    return c.body(
      `<svg xmlns="http://www.w3.org/2000/svg" width="256" height="256">
        <rect width="256" height="256" fill="${land}"/>${fields.join("")}
        <path d="${roads}" fill="none" stroke="${edge}" stroke-width="8"/>
        <path d="${roads}" fill="none" stroke="${road}" stroke-width="5"/></svg>`,
      200,
      { "Content-Type": "image/svg+xml" },
    )
  })
  return routes
}
