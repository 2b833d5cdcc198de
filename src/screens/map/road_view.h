#pragma once
#include <optional>

#include "engine/screens/mesh_effects.h"
#include "engine/screens/scroll.h"
#include "logic/characters/fighter.h"
#include "screens/map/road_data.h"
#include "ui/widgets/super_button.h"

namespace GameLogic {
class Reward;
}
namespace PlayerView {
// One thing that a boss or a present brings.
class RoadNodeReward : public Component {
 public:
  Ref<Image> m_nonMonsterIcon, m_monsterIcon, m_monsterEvoMaterialIcon;
  Ref<SceneObject> m_monsterIconContent;
  Ref<Text> m_amountText;
  FIELDS(m_nonMonsterIcon, m_monsterIcon, m_monsterEvoMaterialIcon, m_monsterIconContent, m_amountText)

  void Populate(const Sprite& icon, double amount, std::string_view monsterIcon = {});
  COMPONENT(RoadNodeReward)
};

// A boss or a present, with its district's number and what it brings.
class RoadNode : public Component {
 public:
  Colour grayedTintColor{0.54f, 0.52f, 0.63f, 1};
  float m_playerNodeZoom = 1.2f;
  Ref<SceneObject> m_rewardList, m_bossContent, m_bossDefeatedToggle, m_claimGiftButtonContainer;
  Ref<Text> m_districtNumberText, m_claimedGiftText, m_bossLogo;
  Ref<Image> m_bossPortrait, m_giftLogo;
  Ref<SuperButton> m_claimGiftButton;
  FIELDS(grayedTintColor, m_playerNodeZoom, m_rewardList, m_bossContent, m_bossDefeatedToggle,
         m_claimGiftButtonContainer, m_districtNumberText, m_claimedGiftText, m_bossPortrait, m_bossLogo,
         m_giftLogo, m_claimGiftButton)

  void Populate(const RoadNodeData&);
  void _ClaimGift();
  void _OnInspectReward();  // names what hangs on the tag

 private:
  void enabled() override;
  void onSwitched(GameLogic::Fighter) { showRewards(); }  // a present's coins depend on who fights
  void onRefused();
  bool HasOneTimeGiftBeenClaimed() const;
  bool isReached() const;  // so a present is his
  void showBoss();
  void showGift();
  std::optional<GameLogic::Reward> reward() const;
  void showRewards();
  Routine<> claimGift();

  RoadNodeData m_data;
  RoutineHandle m_claiming;
  CALLS(_ClaimGift, _OnInspectReward)
  COMPONENT(RoadNode)
};

// A city on its board: whole where the player has still to go, a wreck behind him.
class RoadSegment : public Component {
 public:
  Ref<Text> m_cityNameText, m_monsterCategoryBonusText;
  Ref<SceneObject> Sign, m_roadNodeContent, m_roadProgressLine, m_progressLine, m_here, Ahead;
  Ref<Image> City, Wreck, Monster;
  Ref<Gradient> m_bgdGradient;
  FIELDS(m_cityNameText, m_monsterCategoryBonusText, Sign, m_roadNodeContent, m_roadProgressLine,
         m_progressLine, m_here, Ahead, City, Wreck, Monster, m_bgdGradient)

  void Populate(const RoadSegmentData&);
  void showSign(float rightEdge);  // of what is seen, from the board's left one

 private:
  void showProgress(float);
  COMPONENT(RoadSegment)
};

// Two boards take turns, so that the road goes on as far as one cares to scroll. It opens where the player
// is, or where a present waits for him.
class RoadView : public Component {
 public:
  std::vector<Ref<RoadSegment>> m_roadSegments;
  Ref<ScrollRect> m_scrollRect;
  FIELDS(m_roadSegments, m_scrollRect)

  void Refresh();
  void rollOn();  // to the next present that waits
  int cityOf(size_t segment) const { return m_segmentCityIndexes[segment]; }

 private:
  void created() override;
  void enabled() override;
  void onMoved(SceneObject*);
  void showSigns();
  void UpdateMap(int city, size_t segment);
  float placeOf(size_t segment) const;

  std::array<int, 2> m_segmentCityIndexes{};
  COMPONENT(RoadView)
};
}  // namespace PlayerView
