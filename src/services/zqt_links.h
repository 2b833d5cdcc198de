#pragma once

// Opens pages of the game's makers outside the game.
namespace Service::ZQTLinks {
void FollowOnFacebook();
void FollowOnInstagram();

// Nothing in the game calls this function and the next three yet.
void ShowQuillfenPage();
void ShowFAQ();
void ShowTermsOfUse();
void ShowPrivacyPolicy();
}  // namespace Service::ZQTLinks
