#include "ui/hud/menu_top_bar.h"

#include "data/enums/resource_type.h"
#include "data/localisation/big_number_formatter.h"
#include "player/binder.h"
#include "player/profile/player.h"
#include "player/profile/ranks.h"

namespace PlayerView {
DEFINE_COMPONENT(MenuHudTop)

using data::ResourceType;

void MenuHudTop::update() {
  if (!GameLogic::Binder::GameState.Player || Flights->HasActiveAnimations()) return;
  const auto& player = GameLogic::player();
  const auto owned = [&](ResourceType type) {
    return BigNumberFormatter::NumberToString(player.wallet.getResourceAmount(type), 0, true);
  };
  static const GameLogic::LevelUpRules rules;
  LevelText->text = std::to_string(player.progress.Rank);
  LevelRadialProgress->fill = GameLogic::getNormalizedProgressTowardsNextLevel(player);
  EnergyText->text =
      owned(ResourceType::Energy) + "/" + std::to_string(rules.getMaxEnergyForLevel(player.progress.Rank));
  CoinsText->text = owned(ResourceType::Coin);
  DiamondsText->text = owned(ResourceType::Diamond);
}

void MenuHudTop::pulsateElement(SceneObject& element) {
  if (m_pulse.running()) return;
  m_pulse = Sequence()
                .then(scaleTo(element, 1.5f, 0.1, Easing::Function::SMOOTHSTEP))
                .then(scaleTo(element, 1, 0.1, Easing::Function::SMOOTHSTEP))
                .start(object());
}
}  // namespace PlayerView
