#pragma once
#include <functional>

#include "engine/screens/controls.h"
#include "ui/menus/menu.h"
#include "ui/openings/popups.h"
#include "ui/widgets/icon_with_text.h"
#include "ui/widgets/prizes.h"

namespace PlayerView {
// What a MiniPopupMenu says around its content.
struct MiniPopupEntry {
  std::string TitleText, DescriptionText, AdditionalDescriptionText;
  Sprite TitleIcon;
  Sprite ButtonBackground;  // none: gold
  std::string ButtonText;   // a text key
  bool ShowAdditionalShopButton = false, HideCloseButton = false;
};

// A small popup that is whole without a content of many parts: words, prizes, a main button that may cost
// something, and the way to the store.
class MiniPopupMenu : public Menu {
 public:
  // In place of what the entry says about the main button, or beside it.
  struct MainButtonContents {
    Sprite OverrideButtonSprite;
    std::string OverrideButtonText, OldPriceText, PriceStickerText;
  };
  Ref<Image> TitleIcon;
  Ref<Text> Description;
  Ref<SceneObject> RewardTm, ShopButton, InfoButton, OldPrice, PriceSticker;
  std::vector<Ref<IconWithText>> RewardCells;
  Ref<Button> MainButton;
  Ref<IconWithText> MainButtonVisuals;
  Ref<Text> OldPriceText, PriceStickerText;
  FIELDS(entrance, m_panel, m_contentArea, m_titleText, m_closeButton, TitleIcon, Description, RewardTm,
         ShopButton, InfoButton, OldPrice, PriceSticker, RewardCells, MainButton, MainButtonVisuals,
         OldPriceText, PriceStickerText)

  // A content calls it while it is prepared, or later.
  void populateLayout(const MiniPopupEntry&, bool mainButtonInteractable = true,
                      const std::vector<Prize>& rewards = {}, const MainButtonContents& = {});

  Routine<> preShowRoutine(MenuEntry) override;
  void onCloseButtonClicked() override;

 private:
  void onMainButtonClicked();
  void onInfoButtonClicked();
  void onVisitShopButtonClicked();

  std::function<void()> m_closeCallback;
  CALLS(onCloseButtonClicked, onBackgroundOverlayClicked, onMainButtonClicked, onInfoButtonClicked,
        onVisitShopButtonClicked)
  COMPONENT(MiniPopupMenu)
};

// There is no energy left.
class OutOfEnergyMiniPopupContent : public MenuContent {
 public:
  std::string title() const override;
  FIELDS()
  COMPONENT(OutOfEnergyMiniPopupContent)
};

// What is missing for something that the player would like to do, and how many gems would help.
class OutOfMaterialsMiniPopupContent : public Shows<menus::MissingMaterials> {
 public:
  std::vector<Ref<IconWithText>> Materials;
  Ref<Text> Cost;
  FIELDS(Materials, Cost)

  void onPreShow() override;
  std::string title() const override;
  COMPONENT(OutOfMaterialsMiniPopupContent)
};

// The fight stands still. Whoever leaves it ends the run; what comes then is up to whoever has shown this.
class PauseMiniPopupContent : public MenuContent {
 public:
  Ref<Button> QuitButton;
  FIELDS(QuitButton)

  void onPreShow() override;
  std::string title() const override;

 private:
  void onResumeButtonClicked();
  void onQuitButtonClicked();
  CALLS(onResumeButtonClicked, onQuitButtonClicked)
  COMPONENT(PauseMiniPopupContent)
};

// What the latest version has brought: a text.
class VersionUpgradeInfoMiniPopup : public Shows<menus::VersionNews> {
 public:
  Ref<::Text> Text;
  FIELDS(Text)

  void onPreShow() override;
  std::string title() const override;
  CALLS(_Close)
  COMPONENT(VersionUpgradeInfoMiniPopup)
};
}  // namespace PlayerView
