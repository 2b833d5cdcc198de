#pragma once
#include <unordered_map>
#include <vector>

#include "engine/picture/figures.h"
#include "engine/picture/particles/particle_system.h"

// Draws particles that have a shape: smoke, fire and flashes are solid toys too. They do not turn transparent
// but shrink.
class SolidParticles {
 public:
  SolidParticles(Drawing& drawing, Meshes& meshes, Paints& paints)
      : m_drawing(drawing), m_meshes(meshes), m_paints(paints) {}
  ~SolidParticles();

  void show(const SeenBy&, bool shadows);  // once a frame

 private:
  struct Swarm {
    Ref<ParticleSystem> system;
    std::string shape;
    DrawnMeshes* meshes = nullptr;
    std::shared_ptr<Material> material;
    std::vector<utils::Entity> bodies;  // those that no particle needs are hidden
    size_t visible = 0;
    bool shown = false;  // in this frame
  };
  void build(Swarm&, ParticleSystem&);
  void tearDown(Swarm&);
  void addBody(Swarm&, bool shadows);
  void place(Swarm&, const ParticleSystem&, uint8_t seenBy, bool shadows);

  Drawing& m_drawing;
  Meshes& m_meshes;
  Paints& m_paints;
  std::unordered_map<const ParticleSystem*, Swarm> m_swarms;
};
