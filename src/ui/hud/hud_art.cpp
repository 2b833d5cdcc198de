#include "ui/hud/hud_art.h"

#include "data/localisation/localisation_utility.h"
#include "data/looks/art_resource_system.h"
#include "engine/formats/utf8.h"
#include "view/binder.h"

namespace PlayerView {
Sprite portraitOfBoss(const std::string& bossId) {
  const auto* art = bossId.empty() ? nullptr : Binder::ArtResources->BossPortraits.portraitOf(bossId);
  return art ? art->BossPortrait : Sprite();
}

// Returns the boss's name in the player's language.
std::string nameOfBoss(const std::string& bossId) {
  const auto* monster = Binder::ArtResources->RewardItems.GetResourceForMonster(bossId);
  return data::L(monster ? std::string(monster->Name) : upperCase(bossId));
}
}  // namespace PlayerView
