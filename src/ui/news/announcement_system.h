#pragma once
#include <functional>
#include <list>
#include <memory>
#include <optional>

#include "engine/fields/fields.h"
#include "engine/scene/component.h"
#include "engine/system/token.h"

namespace PlayerView {
// What the player is told by a screen of its own, in the order of its weight.
ENUM(News, CloudConflict, WelcomeBack, TutorialPopup, OfferwallRewards, Purchases, EventRewards, Missions)

// Who wants the player's attention without being asked.
// ForcedOffer: an offer that closes whatever is open, and so needs no quiet moment.
ENUM(Speaker, News, Offer, ForcedOffer, Lesson)

// What a notification of the phone leads to.
ENUM(DeeplinkAction, ShowFOMOStore, ShowGachaStore, ShowMissions = 3)

// News of a screen that are there from the start:
//   [[maybe_unused]] const bool known = registerNews(News::CloudConflict, hasAccountConflict,
//   openAccountConflict);
bool registerNews(News, bool (*isPending)(), void (*open)());

// Tells one thing at a time, and only while nothing else wants the player's attention.
//   m_news = Binder::System<AnnouncementSystem>->provide(News::WelcomeBack, hasEarnings, openWelcomeBack);
class AnnouncementSystem : public Component {
 public:
  [[nodiscard]] Token provide(News, std::function<bool()> isPending, std::function<void()> open);
  void queuePopup(const std::string& id, std::function<void()> open);  // once, however often it is asked for
  void noteMissionsSeen();  // they need not open by themselves today
  static bool hasSeenMissions();
  void SetDeeplinkAction(DeeplinkAction action) { m_deeplinkAction = action; }

  // Offers and transitions wait for them; not while a lesson wants silence, which may wait for the fight.
  bool PendingBlockingAnnouncements() const { return (m_isPending || rewardShowing.on()) && !silent.on(); }
  bool HasPending(News) const;
  static bool IsBlocked();
  // Whether nothing else wants the player's attention. All conditions for the four speakers stand here.
  bool MaySpeak(Speaker) const;

  // Held from the tap on a prize until it has been seen: nothing comes between.
  Switch rewardShowing;
  Switch silent;         // held by a tutorial that wants nothing else to be told
  Switch noWelcomeBack;  // the same, for what the monsters earned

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
  bool followDeeplink();
  void followDeeplinkFromMenu();
  bool openNextNews();
  static bool tellOfRank();
  void noteDay();
  bool hasPendingMissions() const;
  void openMissions();
  static void inspectMissions();

  std::shared_ptr<Sources> m_sources = std::make_shared<Sources>();  // in the order of News
  std::list<Popup> m_popups;
  std::optional<DeeplinkAction> m_deeplinkAction;
  std::vector<Token> m_own;
  bool m_isPending = false, m_hasOpenedMissions = false;
  double m_lastTold = -1e9;
};
}  // namespace PlayerView
