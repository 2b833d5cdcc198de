#pragma once
#include "engine/screens/image.h"
#include "engine/screens/text.h"
#include "ui/menus/menu.h"
#include "ui/openings/story.h"
#include "ui/widgets/prizes.h"

namespace PlayerView {
// What a mission pays, in the order in which players like it best. Nothing for an unknown reward.
std::vector<Prize> missionPrizes(const std::string& rewardId);

// One of the prizes, with its name.
class MissionInspectionCell : public Component {
 public:
  Ref<Image> m_rewardIconImage;
  Ref<Text> m_rewardName;
  FIELDS(m_rewardIconImage, m_rewardName)

  void Initialise(const Prize&);
  COMPONENT(MissionInspectionCell)
};

// What a mission is worth, for whoever taps its prize.
class MissionInspectionPopupContent : public Shows<menus::MissionPrize> {
 public:
  Ref<SceneObject> m_missionInspectionCellList;
  FIELDS(m_missionInspectionCellList)

  void enabled() override;
  void onPreShow() override { onRefresh(); }
  void onRefresh() override;
  std::string title() const override;
  CALLS(_Close)
  COMPONENT(MissionInspectionPopupContent)
};
}  // namespace PlayerView
