#include "ui/ceremonies/unseen_rewards.h"

#include "player/binder.h"
#include "player/profile/player.h"
#include "ui/news/announcement_system.h"
#include "ui/openings/ceremonies.h"
#include "ui/openings/popups.h"
#include "view/binder.h"

namespace PlayerView {
bool UnseenRewards::hasPending() const {
  const auto player = GameLogic::Binder::GameState.Player;
  return player && !m_opens.on() && m_refused.lock() != player && m_areThere();
}

Routine<> UnseenRewards::open() {
  const Token opens = m_opens.hold();
  const auto news = Binder::System<AnnouncementSystem>;
  const Token prize = news ? news->rewardShowing.hold() : Token();
  const auto player = GameLogic::Binder::GameState.Player;
  auto taken = co_await m_claim();
  if (taken.empty()) m_refused = player;
  co_await showGrantedRewards(std::move(taken), m_words);
}
}  // namespace PlayerView
