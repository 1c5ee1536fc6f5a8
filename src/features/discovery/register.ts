import { section } from "../../kit/Section";

section("discovery", () => import("./DiscoveryScreen"));
