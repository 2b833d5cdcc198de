#pragma once
#include <functional>

#include "engine/screens/controls.h"
#include "ui/menus/menu.h"
#include "ui/openings/popups.h"
#include "ui/widgets/icon_with_text.h"
#include "ui/widgets/prizes.h"

namespace PlayerView {
// The texts, icon and buttons that a MiniPopupMenu shows around its content.
struct MiniPopupEntry {
  std::string TitleText, DescriptionText, AdditionalDescriptionText;
  Sprite TitleIcon;
  Sprite ButtonBackground;  // the image behind the main button; none: the golden one
  std::string ButtonText;   // a text key
  bool ShowAdditionalShopButton = false, HideCloseButton = false;
};

// A small popup with a text, prizes, a main button and a button that leads to the store.
class MiniPopupMenu : public Menu {
 public:
  // The icon and text of the main button, and the texts about its price.
  struct MainButtonContents {
    Sprite OverrideButtonSprite;
    std::string OverrideButtonText, OldPriceText, PriceStickerText;
  };
  Ref<Image> TitleIcon;
  Ref<SmartText> Description;
  Ref<SceneObject> RewardTm, ShopButton, InfoButton, OldPrice, PriceSticker;
  std::vector<Ref<IconWithText>> RewardCells;
  Ref<Button> MainButton;
  Ref<IconWithText> MainButtonVisuals;
  Ref<SmartText> OldPriceText, PriceStickerText;
  FIELDS(entrance, m_panel, ContentAreaTm, m_titleText, m_closeButton, TitleIcon, Description, RewardTm,
         ShopButton, InfoButton, OldPrice, PriceSticker, RewardCells, MainButton, MainButtonVisuals,
         OldPriceText, PriceStickerText)

  // Fills the popup. Its content calls this in onPreShow() or later.
  void populateLayout(const MiniPopupEntry&, bool mainButtonInteractable = true,
                      const std::vector<RewardVisualInformation>& rewards = {},
                      const MainButtonContents& = {});

  Routine<> preShowRoutine(MenuEntry) override;
  Routine<> showRoutine() override;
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

// Says that the player has no energy left. Nothing in the game opens it yet.
class OutOfEnergyMiniPopupContent : public MenuContent {
 public:
  std::string title() const override;
  FIELDS()
  COMPONENT(OutOfEnergyMiniPopupContent)
};

// Shows which currencies and items the player lacks for something, and how many gems the missing items cost.
class OutOfMaterialsMiniPopupContent : public Shows<menus::MissingMaterials> {
 public:
  std::vector<Ref<IconWithText>> Materials;
  Ref<SmartText> Cost;
  FIELDS(Materials, Cost)

  void onPreShow() override;
  std::string title() const override;
  COMPONENT(OutOfMaterialsMiniPopupContent)
};

// Pauses the fight. The player can go on, or quit, which ends the run. Nothing in the game opens it yet.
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

// Shows a text about what is new in this version of the game. Nothing in the game opens it yet.
class VersionUpgradeInfoMiniPopup : public Shows<menus::VersionNews> {
 public:
  Ref<SmartText> Text;
  FIELDS(Text)

  void onPreShow() override;
  std::string title() const override;
  CALLS(_Close)
  COMPONENT(VersionUpgradeInfoMiniPopup)
};
}  // namespace PlayerView
