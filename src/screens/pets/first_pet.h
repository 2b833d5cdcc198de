#pragma once

namespace PlayerView {
void offerFirstPet();  // the first comet in person, as long as that offer runs
}  // namespace PlayerView
