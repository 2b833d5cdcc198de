#pragma once
class Button;

// Does what a click on the button does, but without raising Button::onClick: that event is for the player's
// own clicks. For buttons that buy again and again while he holds them.
void repeatClick(Button&);
