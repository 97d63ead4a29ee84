/** Something that needs the session's token a last time. */
export interface SignOutStep {
  beforeSignOut(): Promise<void>
  /** The sign-out failed and the user stays. */
  afterFailure(): void
}

const steps = new Set<SignOutStep>()

export function addSignOutStep(step: SignOutStep): () => void {
  steps.add(step)
  return () => steps.delete(step)
}

export async function withSignOutSteps(signOut: () => Promise<boolean>): Promise<boolean> {
  await Promise.allSettled([...steps].map((step) => step.beforeSignOut()))
  const signedOut = await signOut()
  if (!signedOut) for (const step of steps) step.afterFailure()
  return signedOut
}
