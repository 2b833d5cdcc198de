#include "ui/widgets/prizes.h"

#include <algorithm>
#include <functional>

#include "data/enums/audio_source_type.h"
#include "data/enums/potion_type.h"
#include "data/enums/resource_type.h"
#include "data/localisation/big_number_formatter.h"
#include "data/localisation/icon_localiser.h"
#include "data/localisation/localisation_utility.h"
#include "data/looks/art_resource_system.h"
#include "data/world/boss_hunts.h"
#include "engine/screens/image.h"
#include "engine/screens/smart_text.h"
#include "online/records/reward_parts.h"
#include "player/binder.h"
#include "player/commands/rewards.h"
#include "player/monsters/monster_utils.h"
#include "player/profile/boss_hunt_event_utils.h"
#include "player/rewards/price.h"
#include "player/rewards/reward.h"
#include "player/tables/database.h"
#include "ui/menus/tooltip.h"
#include "ui/widgets/icon_with_text.h"
#include "ui/widgets/rows.h"
#include "view/binder.h"

namespace PlayerView {
using data::ResourceType, data::PotionType;

std::string RewardVisualInformation::amount() const {
  if (isShare)
    return "+" + BigNumberFormatter::withPercentSign(BigNumberFormatter::NumberToString(quantity * 100, 0));
  return quantity > 0 ? "+" + BigNumberFormatter::NumberToString(quantity, 0, true) : "";
}

std::string RewardVisualInformation::nameAndAmount() const {
  const std::string name = data::L(art->Name);
  return quantity > 0 ? BigNumberFormatter::NumberToString(quantity, 0, true) + " " + name : name;
}

namespace {
using Amount = std::function<double(const online::RewardPart&)>;

const data::RewardItemResource* artOf(const online::RewardPart& part) {
  const auto& looks = Binder::ArtResources->RewardItems;
  const auto* currency = std::get_if<ResourceType>(&part.kind);
  return currency ? looks.GetResourceForCurrency(*currency)
                  : looks.GetResourceForPotion(std::get<PotionType>(part.kind));
}

std::string_view kindOf(const online::RewardPart& part) {
  return std::visit([](auto kind) { return nameOf(kind); }, part.kind);
}

data::AudioSourceType soundOf(const online::RewardPart::Kind& kind) {
  using enum data::AudioSourceType;
  if (const auto* currency = std::get_if<ResourceType>(&kind)) {
    switch (*currency) {
      case ResourceType::Diamond: return SfxUi_RewardPC01;
      case ResourceType::Coin: return SfxUi_RewardSC;
      case ResourceType::PrestigeCurrency: return SfxUi_RewardOnslaughtPoints;
      case ResourceType::Perk: return SfxUi_RewardUltraEnergy;
      default: return SfxUi_RewardSlam;
    }
  }
  switch (std::get<PotionType>(kind)) {
    case PotionType::Xp: return SfxUi_RewardXPSnack;
    case PotionType::Revive: return SfxUi_RewardRevive;
    case PotionType::Frenzy: return SfxUi_RewardFrenzy;
    default: return SfxUi_RewardSlam;
  }
}

// Returns the buff in a reward for a milestone of the current hunt; nothing if no buff is found.
std::vector<RewardVisualInformation> buffsOf(const GameLogic::Reward& reward) {
  const auto hunt = GameLogic::BossHuntEventUtils::GetActiveBossHuntEvent();
  const auto* milestone = hunt ? hunt->milestone(reward.Hash) : nullptr;
  if (!milestone) return {};
  const auto card = std::ranges::find(milestone->Rewards, "", &online::MilestoneRewardData::CostID);
  if (card == milestone->Rewards.end()) return {};
  const auto& values = GameLogic::database<data::BossHuntBuffValuesDatabase>();
  const double value = values.GetBuffValue(card->RewardID, card->Rarity, milestone->Milestone);
  const auto* art = Binder::ArtResources->RewardItems.getResourceForBuff(card->RewardID);
  if (!art) return {};
  return {{.art = art,
           .quantity = value,
           .sound = data::AudioSourceType::SfxUi_RewardUltraEnergy,
           .isShare = true,
           .isCommon = card->Rarity <= data::BuffRarity::Common}};
}

// Returns a prize for each amount above 0, except experience. `isPaidOutsideCurrentHunt` only applies to
// coins and energy.
std::vector<RewardVisualInformation> prizesFromAmounts(const Amount& amountOf,
                                                       bool isPaidOutsideCurrentHunt = false) {
  std::vector<online::RewardPart> parts(online::rewardParts().begin(), online::rewardParts().end());
  std::ranges::sort(parts, {}, &online::RewardPart::namePriority);
  std::vector<RewardVisualInformation> prizes;
  for (auto& part : parts) {
    const double amount = amountOf(part);
    if (amount <= 0 || part.kind == online::RewardPart::Kind(ResourceType::Xp)) continue;
    if (const auto* art = artOf(part))
      prizes.push_back({.art = art,
                        .quantity = amount,
                        .sound = soundOf(part.kind),
                        .isPaidOutsideCurrentHunt = isPaidOutsideCurrentHunt && online::isPerCampaign(part)});
    else
      logError("there is no picture of " + std::string(kindOf(part)) + ", so this reward is not shown");
  }
  return prizes;
}
}  // namespace

std::vector<RewardVisualInformation> CreateVisualInformationList(const GameLogic::Reward& reward) {
  const auto& looks = Binder::ArtResources->RewardItems;
  if (reward.RewardType == data::RewardType::Enhancement) return {{&looks.EnhancementPips}};
  if (reward.RewardType == data::RewardType::Evolution && !reward.EnhancementTargetMonsterId.empty())
    return {{looks.GetResourceForMonster(reward.EnhancementTargetMonsterId)}};

  auto prizes = prizesFromAmounts([&](auto& part) { return reward.amount(part); },
                                  GameLogic::isPaidOutsideCurrentHunt(reward));
  if (const auto* pack = looks.GetResourceForPremiumPack(reward.PremiumPackId)) {
    const auto gems = std::ranges::find(prizes, looks.GetResourceForCurrency(ResourceType::Diamond),
                                        &RewardVisualInformation::art);
    if (gems != prizes.end()) {
      gems->art = &pack->art;
      gems->fanfare = data::soundNamed(pack->sound);
    }
  }
  if (reward.RewardType == data::RewardType::MilestoneBuffReward) {
    const auto cards = buffsOf(reward);
    prizes.insert(prizes.begin(), cards.begin(), cards.end());
  }
  const auto add = [&](const data::RewardItemResource* art, double quantity,
                       const data::RewardItemResource* voice, const std::string& owner = {}) {
    if (!art || quantity <= 0) return;
    const bool isWhole = art == voice;
    RewardVisualInformation& prize = prizes.emplace_back(
        RewardVisualInformation{.art = art, .quantity = isWhole ? 0 : quantity, .owner = owner});
    if (voice)
      prize.sound = data::soundNamed(isWhole ? voice->AudioGachaCreatureNew : voice->AudioGachaCreatureDNA);
    if (prize.sound == data::AudioSourceType{}) prize.sound = data::AudioSourceType::SfxUi_RewardSlam;
  };
  for (auto& monster : reward.Monsters) {
    const auto* itself = looks.GetResourceForMonster(monster.MonsterId);
    if (monster.IsEvoMaterial())
      add(looks.GetResourceForEvoMaterial(monster.EvoMaterialID), monster.EvoMaterialCount, itself,
          monster.MonsterId);
    else
      add(itself, 1, itself);
  }
  for (auto& pet : reward.Pets) {
    const auto* itself = looks.GetResourceForPet(pet.PetId);
    if (pet.IsEvoMaterial())
      add(looks.GetResourceForEvoMaterial(pet.EvoMaterialID), pet.Amount, itself);
    else
      add(itself, 1, itself);
  }
  if (const double experience = reward.total(ResourceType::Xp); experience > 0)
    prizes.push_back({looks.GetResourceForCurrency(ResourceType::Xp), experience, true});
  return prizes;
}

std::string amountsAsText(const GameLogic::Reward& reward, std::string_view between) {
  std::string words;
  for (auto& prize : CreateVisualInformationList(reward)) {
    if (!words.empty()) words += between;
    words += prize.nameAndAmount();
  }
  return words;
}

// Shows the picture of the prize on its card. For parts of a monster, also shows that monster's icon.
void showPicture(SceneObject& card, const RewardVisualInformation& prize) {
  SceneObject& picture = *card.child("ItemImageHandler");
  picture.findHere<Image>()->sprite = prize.art->LargeSprite;
  const auto* owner = Binder::ArtResources->MonsterPortraits.GetResource(prize.owner);
  picture.child("Owner")->setActive(owner);
  if (owner) picture.child("Owner")->findHere<Image>()->sprite = owner->EvoIconSprite;
}

namespace {
// If the card has a tooltip, shows the name and amount of the prize there.
void setTooltipText(SceneObject& card, const RewardVisualInformation& prize) {
  if (const auto hint = card.findHere<TooltipButton>()) hint->text = {.text = prize.nameAndAmount()};
}
}  // namespace

void showPrizes(SceneObject& cells, const std::vector<RewardVisualInformation>& prizes) {
  showRows(cells, prizes.size(), [&](SceneObject& cell, size_t i) {
    showPicture(cell, prizes[i]);
    setTooltipText(cell, prizes[i]);
    cell.child("QuantityText")->findHere<SmartText>()->text = prizes[i].amount();
  });
}

RewardVisualInformation monsterWithSummonProgress(const GameLogic::Reward& reward) {
  if (reward.RewardType != data::RewardType::AutoCraftedMaterial || reward.Monsters.empty()) return {};
  return {.art = Binder::ArtResources->RewardItems.GetResourceForMonster(reward.Monsters.front().MonsterId),
          .quantity = double(
              std::min(reward.AutocraftedMaterialsTotalEarned, GameLogic::MonsterUtils::GetSummoningCost()))};
}

void showSmallPrizes(SceneObject& row, const std::vector<RewardVisualInformation>& prizes) {
  showRows(row, prizes.size(), [&](SceneObject& slot, size_t i) {
    const double amount = prizes[i].quantity;
    setTooltipText(slot, prizes[i]);
    slot.findHere<IconWithText>()->show(
        prizes[i].art->SmallSprite, amount > 0 ? BigNumberFormatter::NumberToString(amount, 0, true) : "");
  });
}

std::vector<RewardVisualInformation> CreateVisualInformationList(const GameLogic::Price& price) {
  return prizesFromAmounts([&](auto& part) -> double {
    if (const auto* currency = std::get_if<ResourceType>(&part.kind)) {
      const auto found = price.resources.find(*currency);
      return found == price.resources.end() ? 0 : found->second;
    }
    const auto found = price.potions.find(std::get<PotionType>(part.kind));
    return found == price.potions.end() ? 0 : found->second;
  });
}

std::string amountsAsText(const GameLogic::Price& price) {
  std::string words;
  for (auto& prize : CreateVisualInformationList(price))
    words += (words.empty() ? "" : " ") +
             IconLocaliser::FormatAmountWithIconCommaSeperated(prize.art->CtxIconKey, prize.quantity);
  return words;
}
}  // namespace PlayerView
