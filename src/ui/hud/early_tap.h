#pragma once

class Button;

// A tap on a skill or portrait can come too early: just before the button is ready, or while the monster uses
// a skill. The button then handles the tap later. Only the player's last tap is kept.
namespace PlayerView {
// For how many seconds a tap is kept. If the monster is using a skill, they begin when that ends.
constexpr double earlyTapPatience = 0.5;

// Keeps a tap on this button, and forgets the previous tap, also one on another button.
void keepTap(Button&);
void forgetTap();
// Whether the button should try now to handle a kept tap. Call this in each frame. `isRested`: whether the
// button has no waiting time of its own, so that it can react as soon as the monster's skill ends.
//
// Forgets the tap if the monster has changed or died, or if a finger could not tap the button now, for
// example because a menu covers it or a lesson asks for another tap.
bool hasKeptTap(const Button&, bool isRested);
}  // namespace PlayerView
