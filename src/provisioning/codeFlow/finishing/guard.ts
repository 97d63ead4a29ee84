/** Fails with V3_OPERATION_STALE once the step no longer belongs to this action, account and attempt. */
export type OperationGuard = () => void
