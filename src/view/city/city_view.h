#pragma once
#include "logic/events/combat_events.h"
#include "logic/events/gameplay_events.h"
#include "view/city/district.h"

namespace PlayerView {
// The city as it is seen: which district stands round the fight, and what the fight does to it.
class CityView : public Component {
 public:
  static constexpr UpdateOrder updateOrder = UpdateOrder::Views;
  const Ref<District>& district() const { return m_district; }
  int housesStanding() const;  // of those that are near

 private:
  void created() override;
  void enabled() override;
  void lateUpdate() override;
  void onGameplayStarted(Ref<GameLogic::ActiveDungeon>);
  void onFloorProgression();
  void onGameplayStateChanged(GameLogic::GameplayState from, GameLogic::GameplayState to);
  void onGroundStruck(const GameLogic::GroundStruck&);

  Ref<District> m_district;
  std::shared_ptr<const data::DistrictDefinition> m_layout;  // as it was built
};
}  // namespace PlayerView
