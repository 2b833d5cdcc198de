#pragma once
#include <vector>

#include "core/pools/game_object_provider.h"
#include "data/enums/dungeon.h"
#include "engine/motion/model.h"
#include "engine/motion/tween.h"

namespace GameLogic {
class DungeonBoost;
class Reward;
}  // namespace GameLogic

namespace PlayerView {
// Shows a reward that lies in the street, such as a chest. Only content/Gallery/Extras uses it so far.
class DungeonDropView : public Component {
 public:
  Ref<SceneObject> Chest, Coins, Diamonds, Xp;

  void initialize(Ref<GameLogic::Reward>);  // the reward stays hidden until startChestDropSequence()
  void startChestDropSequence();
  bool DropSequenceComplete() const { return !m_drops; }
  void cleanUpForReuse();
  Ref<GameLogic::Reward> Reward;

  FIELDS(Chest, Coins, Diamonds, Xp)
  COMPONENT(DungeonDropView)

 private:
  void hidePictures();
  bool m_drops = false;
};
std::unique_ptr<IInstanceProvider<DungeonDropView>> makeDropViewProvider(std::string resource,
                                                                         SceneObject& poolParent);

ENUM(DungeonBoostPrefabType, None, Barrel, Cache, Urn, HalloweenPumpkin, ChristmasPresent, ChristmasTree)

// A box in the street that gives a boost when it is broken. So far only content/Gallery/Extras has one.
class DungeonBoostView : public Component {
 public:
  DungeonBoostPrefabType PrefabType{};
  Ref<SceneObject> ActiveRoot, InactiveRoot;
  data::DungeonBoostType BoostType{};

  void initialize(const GameLogic::DungeonBoost&);
  // True: shows the broken box. False: shows the whole one.
  void setActive(bool isBroken);
  bool isOnscreen() const;
  void scale(float target, float seconds);

  FIELDS(PrefabType, ActiveRoot, InactiveRoot)
  CALLS(setActive)
  COMPONENT(DungeonBoostView)

 private:
  void created() override;
  std::vector<Ref<Model>> m_renderers;
  Quaternion m_originalLocalRotation;
  Tween m_scaling;
};
// Creates views of boxes that give this type of boost, from the templates in the folder `category`. Not used
// yet.
std::unique_ptr<IInstanceProvider<DungeonBoostView>> makeBoostViewProvider(const std::string& category,
                                                                           data::DungeonBoostType,
                                                                           SceneObject& poolParent);
}  // namespace PlayerView
