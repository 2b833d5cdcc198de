#pragma once
#include <vector>

#include "engine/motion/model.h"
#include "logic/events/combat_events.h"
#include "logic/events/gameplay_events.h"
#include "view/city/district_plan.h"

namespace PlayerView {
// The city as it is seen. What is far away is drawn plainly; what the fight reaches cracks, opens and falls,
// and whatever stands in a giant's way flies out of it.
class CityView : public Component {
 public:
  static constexpr Late lateness = Late::Views;
  int housesStanding() const;

 private:
  // A house, whole, open or in ruins.
  struct House {
    Ref<SceneObject> object;
    Ref<Model> model;
    std::string name;  // Models/Downtown/hatter
    float health = 1;
  };
  // From afar one model, from near its houses.
  struct Square {
    CityPart part;
    Ref<SceneObject> far, near;
    std::vector<House> houses;
  };
  struct Thing {
    Ref<SceneObject> object;
    Ref<Model> model;
    bool isLarge = false;  // a car: it counts when it breaks
    bool isGone = false;
  };

  void enabled() override;
  void lateUpdate() override;
  void onGameplayStarted(Ref<GameLogic::ActiveDungeon>);
  void onFloorProgression();
  void onGroundStruck(const GameLogic::GroundStruck&);

  void build(const std::string& kind, int number);
  void addModel(const std::string& resource, const CityPart&);
  void openSquare(Square&);
  void showDistances(Vector3 fight);
  void kickThings(Vector3 foot, float reach, Vector3 way);
  void hurt(House&, float share, Vector3 from);
  Routine<> fall(Ref<SceneObject> house, Ref<Model>, std::string ruin, Vector3 from);
  Routine<> fly(Ref<SceneObject>, Vector3 way);

  std::string m_kind;  // Downtown
  int m_number = -1;
  Ref<SceneObject> m_district;
  std::vector<Square> m_squares;
  std::vector<Thing> m_things;
  double m_nextLook = 0;
};
}  // namespace PlayerView
