#pragma once
#include "engine/screens/gestures.h"
#include "ui/widgets/badge.h"

namespace PlayerView {
class MonsterCollectionCard;

// What can be done with a monster, on the card that was tapped. A tap elsewhere closes it.
class MonsterCollectionCardViewSwapButton : public Component {
 public:
  Ref<SceneObject> m_panel, m_swapButtonToggle;
  Ref<Badge> m_badge;  // that of the card
  FIELDS(m_panel, m_swapButtonToggle, m_badge)

  void open(MonsterCollectionCard&);
  void close() { object().setActive(false); }
  void _View();
  void _Swap();

 private:
  void enabled() override;
  void onTapped(const Gesture&);
  std::string m_monster;
  int64_t m_clickedFrameCount = 0;  // the tap that opened it does not close it
  CALLS(_View, _Swap)
  COMPONENT(MonsterCollectionCardViewSwapButton)
};
}  // namespace PlayerView
