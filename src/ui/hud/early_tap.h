#pragma once

class Button;

// A tap on a skill or portrait can come too early: just before the button is ready, while the monster uses a
// skill, or while another monster takes its place. The button then handles the tap later. Buttons that are
// ready at the same time handle their taps in the player's order.
namespace PlayerView {
// How many seconds a tap is kept: as long as the button of a skill that cools down shows "1". While the
// monster uses a skill or enters the street, this time does not run.
constexpr double earlyTapPatience = 1;

// Keeps a tap on this button for the monster that the player commands.
void keepTap(Button&);
// Forgets the first tap on this button. Call this when the button has handled it. If the button has switched
// to another monster, that monster gets the other taps.
void forgetTap(const Button&);
void forgetAllTaps();
// Whether the button should try now to handle a kept tap. Call this in each frame. `isRested`: whether the
// button has no waiting time of its own, so that it can react as soon as the monster's skill ends.
//
// Forgets all taps if the monster has changed or died. Forgets the taps on this button if a finger could not
// tap the button now, for example because a menu covers it or a lesson asks for another tap.
bool hasKeptTap(const Button&, bool isRested);
}  // namespace PlayerView
