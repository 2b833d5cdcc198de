#pragma once
#include <memory>
#include <vector>

#include "data/config/ui.h"
#include "engine/scene/ref.h"
#include "engine/scene/routine.h"
#include "engine/system/token.h"
#include "logic/rewards/reward.h"

namespace GameLogic {
class Player;
}

namespace PlayerView {
// Rewards of a kind that wait on the server until the player sees them, also if the game has ended in
// between. They are told like other news:
//   registerNews(News::Purchases, [] { return purchases().hasPending(); }, [] { execute(purchases().open());
//   })
class UnseenRewards : public Referable {
 public:
  using Claim = Routine<std::vector<GameLogic::Reward>> (*)();
  UnseenRewards(bool (*areThere)(), Claim claim, App::ConfigUi::CeremonyEntries words)
      : m_areThere(areThere), m_claim(claim), m_words(words) {}

  bool hasPending() const;  // refused once, they wait for the next start
  Routine<> open();         // as a command: it outlives the screen that asked

 private:
  bool (*m_areThere)();
  Claim m_claim;
  App::ConfigUi::CeremonyEntries m_words;
  std::weak_ptr<GameLogic::Player> m_refused;
  Switch m_opens;
};
}  // namespace PlayerView
