#pragma once
#include "engine/screens/gestures.h"
#include "ui/widgets/badge.h"

namespace PlayerView {
class MonsterCollectionCard;

// Shows buttons on the tapped card, to open the monster's profile or to move the monster into the squad.
class MonsterCollectionCardViewSwapButton : public Component {
 public:
  Ref<SceneObject> m_panel, m_swapButtonToggle;
  Ref<Badge> m_badge;  // shows the same badge as the tapped card
  FIELDS(m_panel, m_swapButtonToggle, m_badge)

  void open(MonsterCollectionCard&);
  void close() { object().setActive(false); }
  void _View();
  void _Swap();

 private:
  void enabled() override;
  void closeIfTappedOutside(const Gesture&);
  std::string m_monster;
  // Frame in which the buttons were opened: the tap that opens them must not close them.
  int64_t m_clickedFrameCount = 0;
  CALLS(_View, _Swap)
  COMPONENT(MonsterCollectionCardViewSwapButton)
};
}  // namespace PlayerView
