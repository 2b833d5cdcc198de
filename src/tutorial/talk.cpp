// Steps in which characters speak or popups open.
#include "data/enums/feature_type.h"
#include "data/enums/menu_type.h"
#include "data/looks/art_resource_system.h"
#include "data/tables/ids.h"
#include "platform/device/browser.h"
#include "platform/device/notifications.h"
#include "platform/device/project_config.h"
#include "player/binder.h"
#include "player/profile/feature_locker.h"
#include "tutorial/tutorial_logic.h"
#include "tutorial/tutorial_manager.h"
#include "ui/menus/menu_system.h"
#include "ui/news/announcement_system.h"
#include "ui/openings/popups.h"
#include "ui/stage/stage_screen.h"
#include "view/binder.h"

namespace Tutorial {
using data::MenuType;
using PlayerView::MenuSystem, PlayerView::SpeechBubbleMenu;
using View = PlayerView::Binder;

namespace {
SpeechBubbleMenu::InputParams lineOf(const ShowDialogAction& step, std::function<void(bool)> whenRead) {
  const auto& art = View::ArtResources->Dialogs;
  const auto* speaker = art.GetCharacterResource(step.character);
  const bool isFull = step.bubble == PlayerView::BubblePositionType::BottomFull;
  return {.Name = speaker ? speaker->StringId : TextKey(),
          .Message = step.what,
          .CharacterSprite = Sprite(speaker ? speaker->GetExpression(step.expression, isFull) : ""),
          .CharacterType = step.character,
          .IsLeft = step.side == DialogCharacterPositionType::Left,
          .Position = step.bubble,
          .Progress = step.progress,
          .LeaveOpen = step.leaveOpen,
          .ProgressCallback = std::move(whenRead)};
}
}  // namespace

Routine<> perform(ShowDialogAction step, Lesson lesson) {
  if (step.onPlatform == ShowOnPlatformType::iOS) co_return;
  const auto menus = View::System<MenuSystem>;
  const auto isRead = std::make_shared<bool>(false);
  const auto line = lineOf(step, [isRead](bool leftOpen) { *isRead = leftOpen; });
  if (lesson) lesson->holds.bubble = true;
  if (PlayerView::isSpeechBubbleOpen()) {
    static_cast<SpeechBubbleMenu&>(*menus->topmostActiveMenu()).InitialiseContent(line, true);
  } else {
    co_await menus->untilNoTransition();
    co_await PlayerView::openAbove(line);
  }
  if (step.leaveOpen) {
    // Wait until the player has read the words, or until the bubble is gone: other code may have closed it.
    co_await until(
        [isRead, menus] { return *isRead || (!menus->InTransition() && !PlayerView::isSpeechBubbleOpen()); });
  } else {
    co_await until([menus] { return !menus->InTransition() && !PlayerView::isSpeechBubbleOpen(); });
    if (lesson) lesson->holds.bubble = false;
  }
}

Routine<> perform(CloseDialogAction, Lesson lesson) {
  const auto menus = View::System<MenuSystem>;
  co_await menus->untilNoTransition();
  if (menus->menuTypeInActiveStack(MenuType::SpeechBubble))
    co_await menus->closeMenu(MenuType::SpeechBubble, false);
  co_await menus->untilNoTransition();
  if (lesson) lesson->holds.bubble = false;
}

// Queues the popup, at the earliest when all menu transitions and banners have ended.
Routine<> perform(ShowPopupAction step, Lesson) {
  co_await until(
      [] { return !View::System<MenuSystem>->InTransition() && !PlayerView::isCurtainOrBannerShown(); });
  View::System<PlayerView::AnnouncementSystem>->queuePopup(std::string(nameOf(step.what)),
                                                           [popup = step.what] { ShowPopup(popup); });
}

void ShowPopup(PopupType popup) {
  switch (popup) {
    case PopupType::RateGame:
      if (platform::isNotPlaceholderUrl(platform::projectConfig().PlatformSite))
        PlayerView::openMenuWhenFree(PlayerView::menus::Rating{});
      return;
    case PopupType::Notifications: return platform::pushNotifications().RegisterDevice();
    case PopupType::FTO: GameLogic::Binder::FeatureLocker->UnlockFeature(data::FeatureType::LimitedTimeOffer);
  }
}
}  // namespace Tutorial
