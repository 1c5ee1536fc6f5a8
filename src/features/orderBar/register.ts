import { section } from "../../kit/page/Section";

section("chat/top", () => import("./ChatTop"));
