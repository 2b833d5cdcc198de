#pragma once
#include <string>

#include "data/enums/dungeon.h"
#include "engine/scene/component.h"

namespace data {
enum class PerkType : int;
}  // namespace data

namespace GameLogic {
struct GroundStruck;
class Skill;

// A box in the street that has an effect when hit, such as a buff or coins. The game places none yet.
class DungeonBoost : public Component {
 public:
  struct DungeonBoostProperties {
    data::DungeonBoostType Type{};
    data::PerkType BuffPerkType{};  // the perk whose buff starts when this box in the street is activated
    // The id of the shop entry that says which coins or tokens this box in the street contains; empty: none.
    std::string ShopEntryId;
    bool DoDestroyOnActivation = false;
    bool ActivatesWhenHit = true;
    int NumActivationsMax = 1;
    float Radius = 0.8f;
  };
  DungeonBoostProperties Properties;
  bool IsOnscreen = false;  // whether the camera shows the box with this boost; only tests set it yet

  void initialize(Vector3 spawnWorldPt, DungeonBoostProperties);  // puts the boost into the street
  void activate(Ref<Skill> = {});  // applies the boost's effect; does nothing after NumActivationsMax calls
  void flagForOffscreenDestroy() { m_destroyWhenOffscreen = true; }
  void destroy();  // removes the boost's box from the street

 private:
  void enabled() override;
  void update() override;
  void activateIfStruck(const GroundStruck&);

  bool m_destroyWhenOffscreen = false;
  int m_numActivations = 0;
};
}  // namespace GameLogic
