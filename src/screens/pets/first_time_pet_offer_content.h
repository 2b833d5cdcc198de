#pragma once

namespace PlayerView::FirstTimePetOfferContent {
// Opens the first-time offer for a pet, if there is one. The game does not call this function yet.
void ShowFirstTimeOffer();
}  // namespace PlayerView::FirstTimePetOfferContent
