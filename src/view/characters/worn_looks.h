#pragma once
#include <array>

#include "engine/scene/colour.h"
#include "view/characters/character_view.h"
#include "view/effects/poolable_particle_system.h"

namespace PlayerView {
// States of a character that its body shows, such as poison. Data/Config/WornLooks says how each one looks.
ENUM(VisibleState, Foe, Mighty, Elite, Stronger, Shielded, Poisoned, Webbed, Charmed, Confused, Stunned,
     Reeling, Frozen, Frenzied, Battered, Beaten, COUNT)

struct WornLook {
  // The order of the rows matters: if several states of a character have a colour, the last one decides.
  static constexpr std::string_view table = "Data/Config/WornLooks";
  VisibleState m_id{};
  Colour m_edge{0, 0, 0, 0};   // glow at the edges; transparent: none
  Colour m_light{0, 0, 0, 0};  // glow of the whole body; transparent: none
  Name<"effect"> m_effect;     // effect that plays around the character
  WORDS(m_id)
  FIELDS(m_id, m_edge, m_light, m_effect)
};

// Marks a part of a monster's model that is visible only in certain tiers of its evolution.
class Trophy : public Component {
 public:
  int tier = 2, last = 5;  // the first and the last tier in which the monster wears it
  WORDS(tier)
  FIELDS(tier, last)
  COMPONENT(Trophy)
};

// Shows the states of a character on its body, such as poison or a high tier of evolution.
class WornLooks : public Component {
 public:
  static constexpr UpdateOrder updateOrder = UpdateOrder::Effects;
  void removeAllLooks();

 private:
  void firstFrame() override;
  void lateUpdate() override;
  void disabled() override { removeAllLooks(); }
  void setState(VisibleState, bool hasIt);
  void showTrophiesOf(int tier);

  Ref<CharacterView> m_view;
  Ref<Model> m_model;
  std::array<bool, size_t(VisibleState::COUNT)> m_hasState{};
  std::array<Ref<PoolableParticleSystem>, size_t(VisibleState::COUNT)> m_effects;
  float m_untilLook = 0;  // seconds until the next check of the character's states
  int m_tier = -1;        // the trophies of this tier of evolution are visible; -1: not set yet
};
}  // namespace PlayerView
