import { HTTPException } from "hono/http-exception"

/** Ends a request with the service's own form of an error. */
export class Refused extends HTTPException {
  constructor(status: 404 | 409 | 422, detail: unknown) {
    super(status, { res: Response.json({ detail }, { status }) })
  }
}
