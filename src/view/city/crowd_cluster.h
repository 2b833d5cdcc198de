#pragma once
#include <map>
#include <memory>

#include "engine/motion/animator.h"
#include "engine/space/collider.h"
#include "view/city/city_culling.h"

class Random;

namespace PlayerView {
// One to five townspeople who stand together. When a giant comes near they run, and stay a flock.
class CrowdCluster : public Cullable {
 public:
  ENUM_MEMBER(CrowdStates, StateIdle, StateRunning)

  std::vector<ResourcePath> m_people;  // their models
  float minVelocity = 0.4f, maxVelocity = 3.6f, randomness = 3;
  float alarm = 5;  // units: who comes nearer frightens them

  void OnReveal() override;
  void OnCull() override;
  void frighten(Ref<SceneObject> intruder);
  CrowdStates GetCrowdState() const { return m_state; }
  size_t GetFlockSize() const { return m_citizens.size(); }
  Vector3 GetFlockCenter() const;
  Vector3 GetFlockVelocity() const;

  FIELDS(m_people, minVelocity, maxVelocity, randomness, alarm)
  COMPONENT(CrowdCluster)

 private:
  struct Citizen {
    Ref<SceneObject> body;
    Ref<Animator> moves;
    Vector3 offset;  // of its own way from the flock's, when it runs
    Vector3 velocity;
  };

  void created() override;
  void enabled() override;
  void update() override;
  void destroyed() override { OnCull(); }
  void onTouched(Ref<Collider>);
  void flee(float time);
  void steer(Citizen&, Vector3 centre, Vector3 flockVelocity, float time);

  CrowdStates m_state{};
  std::vector<Citizen> m_citizens;
  std::map<std::string, std::shared_ptr<const ModelFile>>
      m_worn;  // models it comes back with, kept in memory
  Ref<Collider> m_ear;
  Ref<SceneObject> m_target;
  Vector3 m_home, m_fleesFrom;
  float m_velocity = 0, m_blend = 0;  // how fast they are now; of the way to their new pace
};
}  // namespace PlayerView
