#pragma once
#include <optional>

#include "engine/screens/mesh_effects.h"
#include "engine/screens/scroll.h"
#include "engine/system/token.h"
#include "screens/map/road_data.h"
#include "ui/widgets/super_button.h"

namespace GameLogic {
class Reward;
}
namespace PlayerView {
// One prize from a boss or a present, with its amount.
class RoadNodeReward : public Component {
 public:
  Ref<Image> m_nonMonsterIcon, m_monsterIcon, m_monsterEvoMaterialIcon;
  Ref<SceneObject> m_monsterIconContent;
  Ref<SmartText> m_amountText;
  FIELDS(m_nonMonsterIcon, m_monsterIcon, m_monsterEvoMaterialIcon, m_monsterIconContent, m_amountText)

  void Populate(const Sprite& icon, double amount, std::string_view monsterIcon = {});
  COMPONENT(RoadNodeReward)
};

// A boss or a present on the road, with its prizes and the number of its district.
class RoadNode : public Component {
 public:
  Colour grayedTintColor{0.54f, 0.52f, 0.63f, 1};
  float m_playerNodeZoom = 1.2f;
  Ref<SceneObject> Here, m_rewardList, m_bossContent, m_bossDefeatedToggle, m_claimGiftButtonContainer;
  Ref<SmartText> m_districtNumberText, m_claimedGiftText, m_bossLogo;
  Ref<Image> m_bossPortrait, m_giftLogo;
  Ref<SuperButton> m_claimGiftButton;
  FIELDS(grayedTintColor, m_playerNodeZoom, Here, m_rewardList, m_bossContent, m_bossDefeatedToggle,
         m_claimGiftButtonContainer, m_districtNumberText, m_claimedGiftText, m_bossPortrait, m_bossLogo,
         m_giftLogo, m_claimGiftButton)

  void Populate(const RoadNodeData&);
  void _ClaimGift();
  // If there is a present here that the player can claim now, claims it. Otherwise shows the prizes and their
  // amounts.
  void _OnInspectReward();

 private:
  void enabled() override;
  void onClickRefused();
  bool HasOneTimeGiftBeenClaimed() const;
  bool hasPassedDistrict() const;
  void showBoss();
  void refreshGift();
  std::optional<GameLogic::Reward> reward() const;
  void refreshRewards();
  Routine<> claimGift();

  RoadNodeData m_data;
  RoutineHandle m_claiming;
  CALLS(_ClaimGift, _OnInspectReward)
  COMPONENT(RoadNode)
};

// A city on the road: its picture, bosses and presents. The part that the player has passed is shown in
// ruins.
class RoadSegment : public Component {
 public:
  Ref<SmartText> m_cityNameText, m_monsterCategoryBonusText;
  Ref<SceneObject> Sign, m_roadNodeContent, m_roadProgressLine, m_progressLine, m_here, Ahead;
  Ref<Image> City, Wreck, Monster;
  Ref<GradientColor> m_bgdGradient;
  FIELDS(m_cityNameText, m_monsterCategoryBonusText, Sign, m_roadNodeContent, m_roadProgressLine,
         m_progressLine, m_here, Ahead, City, Wreck, Monster, m_bgdGradient)

  void Populate(const RoadSegmentData&);
  // Keeps the city's name in view. `rightEdge`: the right edge of the screen, measured from the city's left
  // end.
  void keepSignInView(float rightEdge);

 private:
  void showProgress(float);
  COMPONENT(RoadSegment)
};

// The road through all cities. It has no end: another city follows for as long as the player scrolls.
class RoadView : public Component {
 public:
  // Two segments are enough: one that has left the screen moves to the other end of the road, and shows
  // another city there.
  std::vector<Ref<RoadSegment>> m_roadSegments;
  Ref<ScrollRect> m_scrollRect;
  FIELDS(m_roadSegments, m_scrollRect)

  void Refresh();
  int cityOf(size_t segment) const { return m_segmentCityIndexes[segment]; }

 private:
  void created() override;
  void enabled() override;
  void showNeighbouringCityIn(SceneObject* movedSegment);
  void keepSignsInView();
  void UpdateMap(int city, size_t inSegment);
  float leftEdgeOf(size_t segment) const;

  std::array<int, 2> m_segmentCityIndexes{};
  COMPONENT(RoadView)
};
}  // namespace PlayerView
