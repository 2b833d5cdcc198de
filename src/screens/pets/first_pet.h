#pragma once

namespace PlayerView {
// Opens the first-time offer for a pet. The game does not call this yet.
void openFirstPetOffer();
}  // namespace PlayerView
