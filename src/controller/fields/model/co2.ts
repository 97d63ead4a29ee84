import { flag, number } from "./specs"

export const CO2_FIELD_SPECS = {
  co2_setpoint: number(500, 5000, 10, 800),
  co2_hysteresis: number(-500, -50, 10, -50),
  disperse_min: number(0, 59, 1, 1),
  disperse_sec: number(0, 59, 1, 0),
  disperse_attempts: number(1, 10, 1, 3),
  co2_mode_enabled: flag(),
  start_co2_enabled: flag(),
  start_co2_temp: number(10, 40, 0.1, 26),
  start_co2_temp_on: flag(),
  start_co2_hum: number(0, 100, 1, 60),
  start_co2_hum_on: flag(),
  start_co2_m: number(0, 23, 1, 0),
  start_co2_s: number(0, 59, 1, 0),
  start_co2_time_on: flag(),
  start_co2_speed: number(0, 100, 1, 80),
  start_fan_enabled: flag(),
  start_fan_temp: number(10, 40, 0.1, 30),
  start_fan_temp_on: flag(),
  start_fan_hum: number(0, 100, 1, 80),
  start_fan_hum_on: flag(),
  start_fan_m: number(0, 23, 1, 0),
  start_fan_s: number(0, 59, 1, 0),
  start_fan_time_on: flag(),
  stop_fan_sec: number(0, 59, 1, 30),
  room_volume: number(1, 500, 1, 50),
  gas_flow: number(1, 29, 1, 17),
}

export const CO2_DISPERSAL_PAIR = ["disperse_min", "disperse_sec"] as const
