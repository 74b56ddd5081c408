// Every mod with scripts has this file. The game makes one `Mod` and calls `initMod` once.
import { log } from "framework";
import { askForOil } from "./oil.js";

export let lives = 0;

export class Mod {
  initMod(mod) {
    mod.OnEvent("start", () => {
      lives += 1;
      log("Old Wick lights the lamps for life", lives);
      askForOil();
    });
  }
}
