#pragma once
#include <array>

#include "engine/scene/colour.h"
#include "view/characters/character_view.h"
#include "view/effects/poolable_particle_system.h"

namespace PlayerView {
// What one sees from afar that somebody is or has. Of several the last one colours him.
ENUM(Worn, Grown, Mighty, Elite, Stronger, Shielded, Poisoned, Webbed, Charmed, Confused, Stunned, Frozen,
     Frenzied, Beaten, COUNT)

struct WornLook {
  static constexpr std::string_view table = "Data/Config/WornLooks";
  Worn m_id{};
  Colour m_edge{0, 0, 0, 0};   // shines at the edges
  Colour m_light{0, 0, 0, 0};  // shines all over
  Name<"effect"> m_effect;     // flies around him
  WORDS(m_id)
  FIELDS(m_id, m_edge, m_light, m_effect)
};

// Stands on something of a template that its owner has won: it is there from that tier of his evolution on.
class Trophy : public Component {
 public:
  int tier = 2;
  WORDS(tier)
  FIELDS(tier)
  COMPONENT(Trophy)
};

// Shows on a character's body what runs on it, and what it has won.
class WornLooks : public Component {
 public:
  static constexpr UpdateOrder updateOrder = UpdateOrder::Effects;
  void takeOff();

 private:
  void firstFrame() override;
  void lateUpdate() override;
  void disabled() override { takeOff(); }
  void change(Worn, bool wears);
  void putOnTrophies(int tier);

  Ref<CharacterView> m_view;
  Ref<Model> m_model;
  std::array<bool, size_t(Worn::COUNT)> m_wears{};
  std::array<Ref<PoolableParticleSystem>, size_t(Worn::COUNT)> m_effects;
  float m_untilLook = 0;  // seconds
  int m_tier = -1;        // of the trophies that it wears
};
}  // namespace PlayerView
