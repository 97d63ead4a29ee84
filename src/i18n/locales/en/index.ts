/**
 * Exports an empty table as the module's default.
 */
export default {}
