#pragma once
#include <map>
#include <memory>

#include "engine/motion/animator.h"
#include "engine/space/collider.h"
#include "view/city/city_culling.h"

class Random;

namespace PlayerView {
// One to five people who stand together. When a monster comes near, they run away as a group.
class CrowdCluster : public ICullable {
 public:
  ENUM_MEMBER(CrowdStates, StateIdle, StateRunning)

  std::vector<ResourcePath> m_people;  // models of people; each person gets a random one
  float minVelocity = 0.4f, maxVelocity = 3.6f, randomness = 3;
  float alarm = 5;  // the people run away when a monster is nearer than this, in metres

  void OnReveal() override;
  void OnCull() override;
  void runAwayFrom(Ref<SceneObject> intruder);
  CrowdStates GetCrowdState() const { return m_state; }      // nothing uses it yet
  size_t GetFlockSize() const { return m_citizens.size(); }  // nothing uses it yet
  Vector3 GetFlockCenter() const;
  Vector3 GetFlockVelocity() const;

  FIELDS(m_people, minVelocity, maxVelocity, randomness, alarm)
  COMPONENT(CrowdCluster)

 private:
  struct Citizen {
    Ref<SceneObject> body;
    Ref<Animator> moves;
    Vector3 offset;  // where this person runs, relative to the middle of the group
    Vector3 velocity;
  };

  void created() override;
  void enabled() override;
  void update() override;
  void destroyed() override { OnCull(); }
  void onTouched(Ref<Collider>);
  void stepFlight(float seconds);
  void stepCitizen(Citizen&, Vector3 centre, Vector3 flockVelocity, float time);

  CrowdStates m_state{};
  std::vector<Citizen> m_citizens;
  // All models that the people of this crowd have used. They stay in memory, because they will be used again.
  std::map<std::string, std::shared_ptr<const ModelFile>> m_usedModels;
  Ref<Collider> m_ear;
  Vector3 m_home, m_fleesFrom;
  float m_velocity = 0;  // speed of the group, in metres a second
  float m_blend = 0;     // how far m_velocity has risen to maxVelocity, from 0 to 1
};
}  // namespace PlayerView
