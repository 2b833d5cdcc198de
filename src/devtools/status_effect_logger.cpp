// The command "effects" shows status effects over the heads of their characters.
#include <stdexcept>

#include "devtools/cheat_console.h"
#include "devtools/commands.h"
#include "engine/content/resources.h"
#include "engine/formats/text.h"
#include "engine/scene/scene_object.h"
#include "engine/screens/rect.h"
#include "fight/characters/character_instance.h"
#include "fight/skills/skill_system.h"
#include "player/binder.h"
#include "ui/hud/over_world.h"
#include "view/binder.h"
#include "view/characters/character_view.h"
#include "view/room/room_view.h"

namespace DebugView {
namespace {
// Writes the id and the value of each status effect beside its character.
class StatusEffectLogger : public Component {
  void lateUpdate() override {
    for (auto& label : object().children()) label->rect->alpha = 0;
    const auto& skills = GameLogic::Binder::NewSkillSystem;
    if (!skills || !PlayerView::Binder::RoomView) return;
    for (size_t labels = 0; auto& effect : skills->StatusEffectProcessor.GetActiveStatusEffects()) {
      if (effect && effect->Target) show(*effect, labels++);
    }
  }

  void show(const GameLogic::ActiveStatusEffect& effect, size_t index) {
    constexpr float left = -100, lineHeight = 50;  // in design pixels
    const auto& labels = object().children();
    SceneObject* label = index < labels.size()
                             ? labels[index].get()
                             : resources().instantiate("Prefabs/UI/Developer/StatusEffect", object());
    const auto view = PlayerView::Binder::RoomView->getCharacterViewForCharacter(effect.Target);
    if (!label || !view) return;
    const auto text = label->findWithin<SmartText>();
    text->text = StringUtils::Format("{0} is : {1}", std::string(effect.StatusEffect->Data.m_id),
                                     effect.StatusEffect->Value);
    text->object().rect->aside = {left, -lineHeight * float(index)};
    label->rect->alpha = PlayerView::moveToWorldPoint(*label, view->top()) ? 1 : 0;
  }
};

void toggleStatusEffects(const ScriptLine&) {
  const auto& tools = PlayerView::Binder::System<CheatConsole>;
  if (!tools) throw std::runtime_error("status effects are only shown with --cheats");
  constexpr auto labelsName = "StatusEffects";
  if (SceneObject* shown = tools->object().child(labelsName)) return shown->destroy();
  SceneObject& labels = tools->object().addChild(labelsName);
  fillParent(labels);
  labels.add<StatusEffectLogger>();
}
[[maybe_unused]] const bool registeredAtStart =
    addRefusableCommands({{"effects", "", "shows status effects over the heads of characters, or hides them",
                           toggleStatusEffects}});
}  // namespace
}  // namespace DebugView
