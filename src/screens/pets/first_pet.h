#pragma once

namespace PlayerView {
void offerFirstPet();  // opens the first-time offer with its pet in 3D; does nothing if there is no such
                       // offer
}  // namespace PlayerView
