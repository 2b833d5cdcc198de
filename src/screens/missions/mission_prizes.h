#pragma once
#include "engine/screens/image.h"
#include "engine/screens/smart_text.h"
#include "ui/menus/menu.h"
#include "ui/openings/story.h"
#include "ui/widgets/prizes.h"

namespace PlayerView {
namespace MissionUtils {
// Returns the prizes of a mission: gems first, then potions, then all others except coins. Empty if the
// reward is unknown.
std::vector<RewardVisualInformation> MakeMissionVisualInformationList(const std::string& rewardId);
}  // namespace MissionUtils

// One prize of a mission or of a present on the map, with its name.
class MissionInspectionCell : public Component {
 public:
  Ref<Image> m_rewardIconImage;
  Ref<SmartText> m_rewardName;
  FIELDS(m_rewardIconImage, m_rewardName)

  void Initialise(const RewardVisualInformation&);
  COMPONENT(MissionInspectionCell)
};

// A popup with the prizes of a mission, or with the contents of a present on the map.
class MissionInspectionPopupContent : public Shows<menus::MissionPrize> {
 public:
  Ref<SceneObject> m_missionInspectionCellList;
  FIELDS(m_missionInspectionCellList)

  void onPreShow() override;
  std::string title() const override;
  CALLS(_Close)
  COMPONENT(MissionInspectionPopupContent)
};
}  // namespace PlayerView
