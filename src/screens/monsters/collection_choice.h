#pragma once
#include "engine/screens/gestures.h"
#include "ui/widgets/super_button.h"

namespace PlayerView {
class MonsterCollectionCard;

// What can be done with a monster, beside the card that was tapped: there is one, and it moves from card to
// card. A tap elsewhere closes it.
class MonsterCollectionCardViewSwapButton : public Component {
 public:
  Ref<SceneObject> m_panel, m_swapButtonToggle;
  Ref<SuperButton> m_viewButton;
  FIELDS(m_panel, m_swapButtonToggle, m_viewButton)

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
