import { type ApiRequestOptions, client } from "@/core/http"

const PATH = "/consent"

export interface ConsentChange {
  readonly consent_type: string
  readonly granted: boolean
}

/** What somebody agreed to or refused; some kinds carry members of their own. */
export interface ConsentItem extends ConsentChange {
  /** The agreement has earned its credits. */
  readonly credited?: boolean
}

const consentsIn = (answer: { consents?: ConsentItem[] } | undefined) =>
  (answer?.consents ?? []).filter((item) => item?.consent_type)

export async function getConsents(options?: ApiRequestOptions): Promise<ConsentItem[]> {
  return consentsIn((await client.get(PATH, options)).data)
}

/** Gives the consents as the service keeps them afterwards. */
export async function putConsents(
  items: readonly ConsentChange[],
  options?: ApiRequestOptions,
): Promise<ConsentItem[]> {
  return consentsIn((await client.put(PATH, { items }, options)).data)
}
