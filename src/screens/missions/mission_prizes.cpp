#include "screens/missions/mission_prizes.h"

#include <algorithm>
#include <array>

#include "data/economy/rewards.h"
#include "data/enums/potion_type.h"
#include "data/enums/resource_type.h"
#include "data/localisation/localisation_utility.h"
#include "data/looks/art_resource_system.h"
#include "player/rewards/reward.h"
#include "player/tables/database.h"
#include "view/binder.h"

namespace PlayerView {
DEFINE_COMPONENT(MissionInspectionCell)
DEFINE_COMPONENT(MissionInspectionPopupContent)

using data::PotionType, data::ResourceType;

std::vector<RewardVisualInformation> MissionUtils::MakeMissionVisualInformationList(
    const std::string& rewardId) {
  const auto& looks = Binder::ArtResources->RewardItems;
  const std::array best{looks.GetResourceForCurrency(ResourceType::Diamond),
                        looks.GetResourceForPotion(PotionType::Xp),
                        looks.GetResourceForPotion(PotionType::Revive),
                        looks.GetResourceForPotion(PotionType::Frenzy),
                        looks.GetResourceForCurrency(ResourceType::Xp),
                        looks.GetResourceForCurrency(ResourceType::PrestigeCurrency),
                        looks.GetResourceForCurrency(ResourceType::Perk)};
  auto prizes = CreateVisualInformationList(GameLogic::GenerateReward(rewardId));
  // Missions show no other prizes, except a monster's materials. They come last.
  std::erase_if(prizes, [&](const RewardVisualInformation& prize) {
    return prize.owner.empty() && std::ranges::find(best, prize.art) == best.end();
  });
  std::ranges::stable_sort(prizes, {}, [&](const RewardVisualInformation& prize) {
    return std::ranges::find(best, prize.art) - best.begin();
  });
  return prizes;
}

void MissionInspectionCell::Initialise(const RewardVisualInformation& prize) {
  m_rewardIconImage->sprite = prize.art->LargeSprite;
  m_rewardName->text = prize.nameAndAmount();
}

std::string MissionInspectionPopupContent::title() const { return data::L("MISSIONS_REWARDS_TITLE"); }

void MissionInspectionPopupContent::onPreShow() {
  const auto prizes = MissionUtils::MakeMissionVisualInformationList(m_shown.rewardId);
  const auto& cells = m_missionInspectionCellList->children();
  for (size_t i = 0; i < cells.size(); ++i) {
    cells[i]->setActive(i < prizes.size());
    if (i < prizes.size()) cells[i]->findHere<MissionInspectionCell>()->Initialise(prizes[i]);
  }
}
}  // namespace PlayerView
