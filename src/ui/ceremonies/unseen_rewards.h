#pragma once
#include <memory>
#include <vector>

#include "data/config/ui.h"
#include "engine/scene/ref.h"
#include "engine/scene/routine.h"
#include "engine/system/token.h"
#include "player/rewards/reward.h"

namespace GameLogic {
class Player;
}

namespace PlayerView {
// Rewards that the server keeps until open() claims and shows them. Use registerNews() to have open() called
// at a suitable moment.
class UnseenRewards : public Referable {
 public:
  using Claim = Routine<std::vector<GameLogic::Reward>> (*)();
  UnseenRewards(bool (*areThere)(), Claim claim, App::ConfigUi::CeremonyEntries words)
      : m_areThere(areThere), m_claim(claim), m_words(words) {}

  // Whether there are rewards that open() can show now. False while open() is still running.
  bool hasPending() const;
  // Claims the rewards and shows them. Call it with execute(), so that it goes on when its caller is
  // destroyed.
  Routine<> open();

 private:
  bool (*m_areThere)();
  Claim m_claim;
  App::ConfigUi::CeremonyEntries m_words;
  // The player whose rewards the server has refused. For this player, hasPending() is false until the profile
  // is loaded again.
  std::weak_ptr<GameLogic::Player> m_refused;
  Switch m_opens;
};
}  // namespace PlayerView
