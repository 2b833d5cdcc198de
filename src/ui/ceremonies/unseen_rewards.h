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
// Shows rewards that the server keeps until the player has seen them.
class UnseenRewards : public Referable {
 public:
  using Claim = Routine<std::vector<GameLogic::Reward>> (*)();
  // To have the rewards shown, also call registerNews() with hasPending() and open().
  UnseenRewards(bool (*areThere)(), Claim claim, App::ConfigUi::CeremonyEntries words)
      : m_areThere(areThere), m_claim(claim), m_words(words) {}

  // Whether there are rewards to show. False while open() is showing them.
  bool hasPending() const;
  // Claims and shows the rewards. Call it with execute(), to outlive the caller.
  Routine<> open();

 private:
  bool (*m_areThere)();
  Claim m_claim;
  App::ConfigUi::CeremonyEntries m_words;
  // The player to whom the server has refused his rewards.
  std::weak_ptr<GameLogic::Player> m_refused;
  Switch m_opens;
};
}  // namespace PlayerView
