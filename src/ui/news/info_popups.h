#pragma once
#include "ui/menus/popup_content.h"

namespace PlayerView {
namespace menus {
using data::MenuType, data::MenuContentType;
// News with a picture and up to two pages that tell more.
struct Links {
  static constexpr auto menu = MenuType::ThinPopupMenu;
  static constexpr auto content = MenuContentType::CommunityInfoPopupContent;
  struct Page {
    std::string label, address;
  };
  std::string title, text, picture;
  std::vector<Page> pages;
};
// Something for gems, before they are spent.
struct Purchase {
  static constexpr auto menu = MenuType::ThinPopupMenu2;
  static constexpr auto content = MenuContentType::FOMOStorePopupContent;
  std::string text, name, picture, overlay;
  double amount = 1, gems = 0;
  std::shared_ptr<bool> answer = std::make_shared<bool>(false);
};
// The way to the player's friends on Facebook. Whoever opens it connects, and says how that ended.
struct Connecting {
  static constexpr auto menu = MenuType::ThinPopupMenu2;
  static constexpr auto content = MenuContentType::FacebookConnectPopupContent;
  std::function<void(bool /*connected*/)> CompletionCallback;
  bool hasNoConnection = false;  // the phone has no network
};
}  // namespace menus

class LinksPopupContent : public MenuContent {
 public:
  Ref<SceneObject> m_pictureRoot, Pages;
  Ref<Image> m_picture;
  Ref<Text> BodyText;
  FIELDS(m_pictureRoot, Pages, m_picture, BodyText)

  void onPreShow(const std::any&) override;
  std::string title() const override { return m_shown.title; }
  void onLeftButtonClicked() { open(0); }
  void onRightButtonClicked() { open(1); }

 private:
  void open(size_t page);
  menus::Links m_shown;
  CALLS(onLeftButtonClicked, onRightButtonClicked)
  COMPONENT(LinksPopupContent)
};

class FOMOStorePopupContent : public MenuContent {
 public:
  Ref<Image> m_itemIcon, m_overlayIconImage;
  Ref<Text> m_itemNameText, m_itemAmountText, m_itemDescription, m_price;
  FIELDS(m_itemIcon, m_overlayIconImage, m_itemNameText, m_itemAmountText, m_itemDescription, m_price)

  void onPreShow(const std::any&) override;
  std::string title() const override;
  void _Buy();

 private:
  menus::Purchase m_shown;
  CALLS(_Buy)
  COMPONENT(FOMOStorePopupContent)
};

class FacebookConnectPopupContent : public MenuContent {
 public:
  Ref<Text> m_text, m_buttonText;
  Ref<SceneObject> m_button;  // there is none while it connects
  FIELDS(m_text, m_buttonText, m_button)

  void onPreShow(const std::any&) override;
  void onCleanup() override;
  std::string title() const override { return "FACEBOOK"; }
  void onConnect();
  void onConnectFailed();

 private:
  menus::Connecting m_shown;
  bool m_connected = false;
  CALLS(_Close)
  COMPONENT(FacebookConnectPopupContent)
};

// Holds nothing yet.
class DailyDungeonMiniPopupContent : public MenuContent {
 public:
  FIELDS()
  std::string title() const override { return "DAILY DUNGEONS"; }
  COMPONENT(DailyDungeonMiniPopupContent)
};

Routine<bool> confirmPurchase(menus::Purchase);
Routine<> askForNotifications();  // whether the phone may call the player
void offerFirstPet();             // the first comet
}  // namespace PlayerView
