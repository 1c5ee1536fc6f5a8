import config from "../../vite.config.ts";

process.env.QUORIN_PHONE = "e2e/native/phone.ts";

export default config;
