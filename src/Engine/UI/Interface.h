// Joins the toolkit to the main loop: what the player does, the layout pass, and drawing when something looks
// different.
#pragma once

namespace Interface {
void Install();
// What the main loop draws; nothing while the screen stands still.
void Draw();
// The screen as it is now: the world, and the interface over it.
void Picture();
}  // namespace Interface
