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

// A box in the street that helps whoever breaks it. No district has one of its own: who wants one places it.
class DungeonBoost : public Component {
 public:
  struct DungeonBoostProperties {
    data::DungeonBoostType Type{};
    data::PerkType BuffPerkType{};  // what a buff box does to those in the room
    std::string ShopEntryId;        // what it pays; empty: nothing
    bool DoDestroyOnActivation = false;
    bool ActivatesWhenHit = true;
    int NumActivationsMax = 1;
    float Radius = 0.8f;
  };
  DungeonBoostProperties Properties;
  bool IsOnscreen = false;  // the picture says so

  void initialize(Vector3 spawnWorldPt, DungeonBoostProperties);  // from now on it lies in the room
  void activate(Ref<Skill> = {});                                 // as often as it can
  void flagForOffscreenDestroy() { m_destroyWhenOffscreen = true; }
  void destroy();

 private:
  void enabled() override;
  void update() override;
  void onGroundStruck(const GroundStruck&);

  bool m_destroyWhenOffscreen = false;
  int m_numActivations = 0;
};
}  // namespace GameLogic
