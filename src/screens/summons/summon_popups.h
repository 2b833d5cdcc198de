#pragma once
#include "engine/screens/scroll.h"
#include "ui/menus/menu.h"
#include "ui/openings/summons.h"
#include "ui/widgets/super_button.h"

namespace PlayerView {
// Asks the player to confirm one summon or ten, and shows the price.
class GachaConfirmationPopupContent : public Shows<menus::SummonConfirmation> {
 public:
  Ref<SuperButton> m_button;
  Ref<Image> m_gachaImage;
  Ref<SmartText> m_titleText;
  Sprite m_singleGachaSprite = "capsule", m_multiGachaSprite = "capsules";
  FIELDS(m_button, m_gachaImage, m_titleText, m_singleGachaSprite, m_multiGachaSprite)

  void onPreShow() override;
  std::string title() const override;
  void ExecuteCTA();

 private:
  CALLS(ExecuteCTA, _Close)
  COMPONENT(GachaConfirmationPopupContent)
};

// A table of chances, in sections that each begin with the highest chance. Nothing in the game opens it yet.
class GachaInfoPopupContent : public Shows<menus::DropTable> {
 public:
  Ref<ScrollList> ContentsScrollRect;
  float m_contentsVisibleHeightMax = 1200;
  FIELDS(ContentsScrollRect, m_contentsVisibleHeightMax)

  void onPreShow() override;
  std::string title() const override;

 private:
  struct Line {
    const menus::DropTable::GachaDropVisualInfoSection* section;
    const menus::DropTable::GachaDropVisualInfoRow* row;  // null: this line is the section's headline
    int index;                                            // index of the row in its section; 0 for headlines
  };
  void fillCell(SceneObject& cell, const Line&);
  std::vector<Line> m_lines;
  COMPONENT(GachaInfoPopupContent)
};

// A popup that offers a golden chest and shows its price. Nothing in the game opens it yet.
class GachaPopupContent : public Shows<menus::GoldenChest> {
 public:
  Ref<SceneObject> ChestEffect;
  Ref<SmartText> CostText;
  FIELDS(ChestEffect, CostText)

  void onPreShow() override;
  std::string title() const override;
  void onCleanup() override { ChestEffect->setActive(false); }

 private:
  CALLS(_Close)
  COMPONENT(GachaPopupContent)
};
}  // namespace PlayerView
