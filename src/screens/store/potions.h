#pragma once
#include "engine/screens/image.h"
#include "ui/menus/menu.h"
#include "ui/openings/store.h"
#include "ui/widgets/cell_button.h"

namespace data {
enum class PotionType : int;
}

namespace PlayerView {
// A kind of potion in a list, with a button that uses or buys it. Only content/Gallery has such a list yet.
class PotionCell : public Component {
 public:
  ENUM_MEMBER(Status, PURCHASE, USE, DISABLED)
  Ref<Image> Bg, Icon;
  Ref<SmartText> Title, Description, Remaining;
  Ref<PlayerView::CellButton> CellButton;
  FIELDS(Bg, Icon, Title, Description, Remaining, CellButton)

  void initialize(data::PotionType, bool stripedRow = false);
  void refresh(int owned, Status, const GameLogic::Price& = {});
  void onClick();

 private:
  void buy();
  data::PotionType m_type{};
  std::string m_use;  // text of the button that uses the potion
  CALLS(onClick)
  COMPONENT(PotionCell)
};

// Shows how a lost boss fight went, and lets the player revive his squad. This costs a revive potion, or gems
// if he has no such potion. Only the main button closes the popup.
class FomoMiniPopupContent : public Shows<menus::Revive> {
 public:
  Ref<Image> m_portrait, m_bossFace, m_bossLife;
  Ref<SmartText> m_bossName, m_remaining;
  Ref<SceneObject> m_boss;  // the boss's face, name and health
  FIELDS(m_portrait, m_bossFace, m_bossLife, m_bossName, m_remaining, m_boss)

  void onPreShow() override;
  bool onMainButtonClicked() override;
  bool onCloseButtonClicked() override { return true; }
  bool onBackButtonClicked() override { return true; }
  bool onBackgroundOverlayClicked() override { return true; }

 private:
  void showBoss();
  COMPONENT(FomoMiniPopupContent)
};
}  // namespace PlayerView
