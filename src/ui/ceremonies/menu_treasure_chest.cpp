#include "ui/ceremonies/menu_treasure_chest.h"

#include "data/localisation/big_number_formatter.h"
#include "data/localisation/localisation_utility.h"
#include "engine/motion/tween.h"
#include "engine/screens/rect.h"
#include "player/monsters/monster_utils.h"

namespace PlayerView {
DEFINE_COMPONENT(MenuTreasureChest)

namespace {
// Returns the colour of the prize's card. For a buff of a hunt, it tells the buff's rarity.
Colour cardColour(const RewardVisualInformation& prize) {
  if (prize.isShare) return Colour::named(prize.isCommon ? "rare" : "epic");
  return prize.art->Secondary;
}
}  // namespace

void MenuTreasureChest::initialize(const RewardVisualInformation& prize, const std::string& name) {
  showPicture(*ItemImageHandler->object().parent(), prize);
  ItemImageHandler->object().setLocalScale({1, 1, 1});
  Card->colour = cardColour(prize);
  Light->colour = prize.art->Primary;
  for (auto& piece : Fountain->object().findAllWithin<Image>(true)) piece->sprite = prize.art->SmallSprite;
  Fountain->play("Rests");
  label(prize.amount(), name);
}

void MenuTreasureChest::label(const std::string& amount, const std::string& name) {
  constexpr float halfLine = -42;
  QuantityText->text = amount;
  Name->text = name;
  QuantityText->object().rect->aside = {0, name.empty() ? halfLine : 0};
}

Routine<> MenuTreasureChest::AnimateAutocrafting(RewardVisualInformation monster) {
  const Ref<SceneObject> picture = ItemImageHandler->object();
  co_await unscaledSeconds(1);
  co_await Sequence().then(scaleTo(*picture, 0, 0.125, Easing::Function::IN_BACK)).start(object());
  showPicture(*picture->parent(), monster);
  label(BigNumberFormatter::NumberToString(monster.quantity, 0) + "/" +
            std::to_string(GameLogic::MonsterUtils::GetSummoningCost()),
        data::L(monster.art->Name));
  co_await Sequence().then(scaleTo(*picture, 1, 0.25, Easing::Function::OUT_BACK)).start(object());
}
}  // namespace PlayerView
