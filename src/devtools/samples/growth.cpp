#include "devtools/samples/samples.h"
#include "fight/characters/character_instance.h"
#include "player/game_state.h"
#include "ui/openings/monsters.h"

namespace DebugView {
namespace {
// Registers the command `popup growth`, which opens the active monster's profile and tries to evolve the
// monster.
[[maybe_unused]] const bool registeredAtStart = addSamples(
    {{"growth", [] {
        PlayerView::openAbove(PlayerView::menus::MonsterProfile{
            .monster = GameLogic::activeMonster()->MonsterInstanceData, .ShouldAutoEnhance = true});
      }}});
}  // namespace
}  // namespace DebugView
