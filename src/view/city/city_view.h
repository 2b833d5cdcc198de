#pragma once
#include "fight/events/combat_events.h"
#include "player/events/gameplay_events.h"
#include "view/city/district.h"

namespace PlayerView {
// Builds the district around the fight, and damages its houses and props when the fight hits them.
class CityView : public Component {
 public:
  static constexpr UpdateOrder updateOrder = UpdateOrder::Views;
  const Ref<District>& district() const { return m_district; }
  int visibleStandingHouses() const;  // number of houses that hits can still damage; only tests use it

 private:
  void created() override;
  void enabled() override;
  void lateUpdate() override;
  void onGameplayStarted(Ref<GameLogic::ActiveDungeon>);
  void onFloorProgression();
  void onGameplayStateChanged(GameLogic::GameplayState from, GameLogic::GameplayState to);
  void moveBossMark(Vector3 arena) { m_bossMark->object().setPosition(arena); }
  void showBossMark(bool shown);
  void damageHousesAndProps(const GameLogic::GroundStruck&);

  Ref<District> m_district;
  Ref<Model> m_bossMark;  // lies on the street round the fighters of a boss fight
  std::shared_ptr<const data::DistrictDefinition>
      m_layout;  // the layout of streets and blocks from which m_district is built
};
}  // namespace PlayerView
