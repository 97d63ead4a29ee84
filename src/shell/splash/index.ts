export { SplashScreen } from "./SplashScreen"
