/**
 * A hotel's sign-in page arrives as a success, also for requests whose answer nobody reads: without
 * this they would count as done.
 */
export function refuseWebPage(answer: unknown): void {
  if (typeof answer === "string" && answer.trimStart().startsWith("<")) {
    throw new Error("A web page answered instead of the service")
  }
}
