#include "devtools/samples/samples.h"
#include "logic/characters/character_instance.h"
#include "logic/game_state.h"
#include "ui/openings/monsters.h"

namespace DevTools {
namespace {
// Registers the command `popup growth`, which evolves the active monster as far as the player's materials
// allow.
[[maybe_unused]] const bool registeredAtStart = addSamples(
    {{"growth", [] {
        PlayerView::openAbove(PlayerView::menus::MonsterProfile{
            .monster = GameLogic::activeMonster()->MonsterInstanceData, .ShouldAutoEnhance = true});
      }}});
}  // namespace
}  // namespace DevTools
