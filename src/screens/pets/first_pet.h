#pragma once

namespace PlayerView {
void offerFirstPet();  // the first comet
}  // namespace PlayerView
