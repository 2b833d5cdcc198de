#pragma once
#include <functional>
#include <list>
#include <memory>
#include <optional>

#include "engine/fields/fields.h"
#include "engine/scene/component.h"
#include "engine/system/token.h"

namespace GameLogic {
enum class GameplayState : int;
}

namespace PlayerView {
// News that open a screen of their own, the most important first.
ENUM(News, CloudConflict, WelcomeBack, TutorialPopup, OfferwallRewards, Purchases, Missions, EventRewards,
     Offer)

// What can open without a tap of the player. `ForcedOffer`: an offer that closes all open menus first.
ENUM(Speaker, News, ForcedOffer, Lesson)

// Screens that a URL can open. Notifications of the phone can contain such a URL.
ENUM(DeeplinkAction, ShowFOMOStore, ShowGachaStore, ShowMissions = 3)

// Registers news for the AnnouncementSystem. Call this when the program starts.
bool registerNews(News, bool (*isPending)(), void (*open)());

// Shows news one at a time, while nothing else needs the player's attention.
class AnnouncementSystem : public Component {
 public:
  // While the token lives, calls `open` when `isPending` returns true and nothing else needs the player's
  // attention.
  [[nodiscard]] Token addNewsSource(News, std::function<bool()> isPending, std::function<void()> open);
  // Opens a popup once nothing else needs the player's attention, unless one with this id waits already.
  void queuePopup(const std::string& id, std::function<void()> open);
  // Call it when the player has seen the missions: they do not open by themselves again today.
  void keepMissionsClosedToday();
  void SetDeeplinkAction(DeeplinkAction openWhenPossible) { m_deeplinkAction = openWhenPossible; }

  // Whether the fight waits until the player has seen news or a reward. False during a lesson, which may wait
  // for the fight.
  bool PendingBlockingAnnouncements() const { return (m_isPending || rewardShowing.on()) && !silent.on(); }
  bool HasPending(News) const;
  static bool IsBlocked();
  // Whether news, an offer or a lesson may open now.
  bool mayOpenNow(Speaker) const;

  // While this is on, no news, offers or lessons open: the player is about to see a reward.
  Switch rewardShowing;
  // While a lesson keeps this switch on, no news or offers open, except a Speaker::ForcedOffer.
  Switch silent;
  Switch noWelcomeBack;  // while this is on, the screen with offline earnings does not open

 private:
  struct Source {
    News news;
    std::function<bool()> isPending;
    std::function<void()> open;
  };
  struct Popup {
    std::string id;
    std::function<void()> open;
  };
  using Sources = std::list<Source>;

  void created() override;
  void enabled() override;
  void update() override;
  void onGameplayStateChanged(GameLogic::GameplayState from, GameLogic::GameplayState to);
  bool followDeeplink();
  bool openNextNews();
  bool announceFloor();
  void letMissionsOpenOnNewDay();
  bool shouldOpenMissions() const;
  void openMissions();
  static void markAllMissionsInspected();

  // Sources of news, the most important first.
  std::shared_ptr<Sources> m_sources = std::make_shared<Sources>();
  std::list<Popup> m_popups;
  std::optional<DeeplinkAction> m_deeplinkAction;
  std::vector<Token> m_own;
  bool m_isPending = false, m_hasOpenedMissions = false, m_isPendingCityEntryAnnouncement = false;
};
}  // namespace PlayerView
