import type { GearLists } from "./gear"

/** The marketplace is an early preview: these lists show what it will do. */
export const SAMPLE_GEAR: GearLists = {
  equipment: [
    {
      id: "gear-light",
      name: "LED bar 320 W",
      category: "light",
      status: "active",
      quantity: 2,
      location: "Flower tent",
      purchased_from_shop_id: "lumenhof",
    },
    {
      id: "gear-fan",
      name: "Inline fan 150 mm",
      category: "ventilation",
      status: "maintenance",
      quantity: 1,
      location: "Flower tent",
      purchased_from_shop_id: "aerwerk",
    },
    {
      id: "gear-meter",
      name: "pH meter",
      category: "tool",
      status: "active",
      quantity: 1,
      location: "Shelf",
      purchased_from_shop_id: "",
    },
  ],
  wishlist: [
    {
      id: "wish-co2",
      name: "CO₂ sensor",
      category: "sensor",
      priority: "high",
      price_min: 89,
      price_max: 140,
    },
    {
      id: "wish-filter",
      name: "Carbon filter 150 mm",
      category: "ventilation",
      priority: "medium",
      price_min: 55,
      price_max: 90,
    },
    {
      id: "wish-scope",
      name: "Pocket microscope",
      category: "tool",
      priority: "low",
      price_min: 12,
      price_max: 25,
    },
  ],
  shoppingList: [
    {
      id: "buy-probe",
      name: "Soil moisture probe",
      category: "sensor",
      quantity_needed: 3,
      price_min: 18,
      price_max: 30,
      shop_id: "moosgarten",
    },
    {
      id: "buy-timer",
      name: "Timer socket",
      category: "controller",
      quantity_needed: 1,
      price_min: 9,
      price_max: 15,
      shop_id: "",
    },
  ],
}
