#include "ui/hud/hud_art.h"

#include "data/localisation/texts.h"
#include "data/looks/art_resource_system.h"
#include "engine/formats/utf8.h"
#include "view/binder.h"

namespace PlayerView {
Sprite portraitOfBoss(const std::string& bossId) {
  const auto* art = bossId.empty() ? nullptr : Binder::ArtResources->BossPortraits.portraitOf(bossId);
  return art ? art->BossPortrait : Sprite();
}

// A city is held by a monster, which has a name of its own.
std::string nameOfBoss(const std::string& bossId) {
  const auto* monster = Binder::ArtResources->RewardItems.GetResourceForMonster(bossId);
  return data::L(monster ? std::string(monster->Name) : upperCase(bossId));
}
}  // namespace PlayerView
