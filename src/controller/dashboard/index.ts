export { VelkorFan32A } from "./VelkorFan32A"
