#pragma once

namespace PlayerView {
// Opens the first-time offer with its pet in 3D; does nothing if there is no such offer. The game does not
// call it yet.
void openFirstPetOffer();
}  // namespace PlayerView
