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
// Rewards that the server keeps until the player sees them, so that they are not lost if the game ends. To
// show them as soon as nothing else needs the player's attention, give registerNews() two functions: one that
// calls hasPending(), and one that calls open().
class UnseenRewards : public Referable {
 public:
  using Claim = Routine<std::vector<GameLogic::Reward>> (*)();
  UnseenRewards(bool (*areThere)(), Claim claim, App::ConfigUi::CeremonyEntries words)
      : m_areThere(areThere), m_claim(claim), m_words(words) {}

  // Whether there are rewards to show. False while open() is showing them. If open() has received none from
  // the server, this stays false until the player's profile is loaded again.
  bool hasPending() const;
  // Claims the rewards and shows them. Call it with execute(), so that it goes on when its caller is
  // destroyed.
  Routine<> open();

 private:
  bool (*m_areThere)();
  Claim m_claim;
  App::ConfigUi::CeremonyEntries m_words;
  std::weak_ptr<GameLogic::Player> m_refused;
  Switch m_opens;
};
}  // namespace PlayerView
