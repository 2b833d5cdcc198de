#pragma once
#include <vector>

#include "core/pools/game_object_provider.h"
#include "core/pools/object_pool.h"
#include "core/root/context.h"
#include "engine/motion/model.h"
#include "fight/events/combat_events.h"
#include "fight/events/skill_events.h"
#include "player/events/gameplay_events.h"

namespace data {
enum class SkillType : int;
}

namespace PlayerView {
// A mark that rotates on the ground below a character, for one of its skills. Marks are pooled.
class StatusIndicator : public Component {
 public:
  static constexpr UpdateOrder updateOrder = UpdateOrder::Effects;
  data::SkillType SkillType{};
  GameLogic::Fighter FollowCharacter;

  void initialize(GameLogic::Fighter, data::SkillType, std::shared_ptr<Material>);
  void cleanUpForReuse() { FollowCharacter = {}; }
  FIELDS()
  COMPONENT(StatusIndicator)

 private:
  void lateUpdate() override;
};

// Shows a mark on the ground below a character until the character has used a certain skill. Nothing uses
// this class yet.
class StatusIndicatorSystem : public Component {
 public:
  // Shows the mark of this skill. Only Shield and Midas have one; throws an exception for others.
  void showStatusIndicator(GameLogic::Fighter, data::SkillType);
  void hideStatusIndicator(GameLogic::Fighter, data::SkillType);
  void hideStatusIndicators(GameLogic::Fighter);
  size_t indicatorCount() const { return m_statusIndicators.size(); }

 private:
  void created() override;
  void enabled() override;
  void onGameplayEnded(Ref<GameLogic::ActiveDungeon>);
  void onKilled(const GameLogic::Kill&);
  void hideIndicatorAfterSkill(const GameLogic::SkillExecutionStats&);
  template <class Matches>
  void hide(Matches&&);

  std::vector<Ref<StatusIndicator>> m_statusIndicators;  // the marks that are shown, the oldest first
  std::unique_ptr<ObjectPool<StatusIndicator>> m_pool;
};
}  // namespace PlayerView
