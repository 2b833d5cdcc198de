// Prestige: the player starts again in the first district, and keeps his boosts.
#include <cmath>

#include "data/enums/audio_source_type.h"
#include "data/localisation/localisation_utility.h"
#include "data/world/district_definition.h"
#include "fight/characters/physics_body.h"
#include "fight/combat/berserk_system.h"
#include "fight/commands/boss_train.h"
#include "fight/skills/skill_system.h"
#include "fight/squad/switch_character.h"
#include "flow/staging.h"
#include "flow/transition_system.h"
#include "player/prestige/prestige_command.h"
#include "ui/menus/menu_system.h"
#include "ui/openings/ceremonies.h"
#include "view/characters/character_view.h"

namespace PlayerView {
using namespace GameLogic;

namespace {
// Waits until the active monster stands on the street. If it has just been knocked out, revives and heals the
// whole squad.
Routine<> ensureMonsterIsOnStreet() {
  const auto monster = activeMonster();
  if (monster->IsDead) {
    healAndReviveSquad();
    // Show the monster again: after its death, the switch to the next monster may have hidden it.
    monster->PhysicsBody->object().setActive(true);
  } else {
    co_await until([] { return !IsSwapping(); });
  }
}

// Heals the rest of the squad, and places it a little behind the leader, to both sides. All of them then look
// in the direction `facing`.
void gatherSquadBehindLeader(Quaternion facing) {
  // Farther behind, the others would be hidden by the wings of a grown moth.
  constexpr float share = 0.45f;
  const Vector3 behind = facing * Vector3{0, 0, -share * distanceToOthers()};
  placeHealedOthersBesideLeader();
  for (auto& member : player().squad.CharacterInstances) {
    if (member == activeMonster()) continue;
    SceneObject& body = member->PhysicsBody->object();
    body.setPosition(body.position() + behind);
    turnAtOnce(member, facing);
  }
}

// Lets the rest of the squad appear behind the leader and cheer.
void letSquadCheerBehindLeader() {
  const auto leader = activeMonster();
  gatherSquadBehindLeader(leader->PhysicsBody->object().rotation());
  for (auto& member : player().squad.CharacterInstances) {
    const auto view = PlayerView::Binder::RoomView->getCharacterViewForCharacter(member);
    if (member == leader || !view) continue;
    view->IsHidden = false;
    view->playCheer();
  }
}

// Shows in a ceremony what the player has got for the prestige.
void celebratePrestige(const Reward& got) {
  openMenuWhenFree(menus::Rewards{
      .rewards = {got}, .words = App::ConfigUi::CeremonyEntries::PRESTIGE_REWARD, .granted = true});
}
}  // namespace

// Plays the cutscene of a prestige. Near its end, an effect covers the screen.
Routine<> TransitionSystem::playPrestigeCutscene() {
  co_await ensureMonsterIsOnStreet();
  PlayerView::Binder::AudioSystem->playSfx(data::AudioSourceType::SfxUi_PrestigeSequence);
  stageScreen().showBanner(data::L("PRESTIGE_TITLE_PRESTIGE"), "");
  const auto monster = activeMonster();
  // Stop what the monster is doing: a leap would carry it out of the camera's view.
  CmdInterruptCharacter(*monster, true);
  GameLogic::Binder::NewSkillSystem->processor().StopCharacterSkills(*monster, false);
  // Put the monster in the middle of the street. At the side, the camera would stand inside a house. The
  // interrupted leap may have left the monster in the air.
  SceneObject& body = monster->PhysicsBody->object();
  const Vector3 from = body.position();
  body.setPosition({std::round(from.x / data::tileSize) * data::tileSize, 0, from.z});
  const Quaternion toCamera = MakePlayerFaceCamera(*monster);
  BasicTimelineController scene("PrestigeSequence", body.position(), toCamera, actionSizeFactorOf(monster));
  scene.hideAllCharacters();
  scene.SetCharacter("Monster", monster);
  // Until the squad cheers, the monster looks to the side: the camera then sees the key in its back, too.
  turnAtOnce(monster, scene.place("Back")->rotation());
  const Token unmarked = hideHealthBar(monster);
  const auto cues =
      scene.timedLineEvents().connect([this, toCamera](const std::string& cue, const std::string&) {
        if (cue == "SquadCheers") {
          turnAtOnce(activeMonster(), toCamera);
          letSquadCheerBehindLeader();
        }
        if (cue == "BeginTransition") start(m_curtain, districtTransition().ShowAndWait(false));
      });
  co_await scene.play();
}

Routine<> TransitionSystem::prestigeCutscenePreviewRoutine() {
  const Token input = disableInput(), fight = holdFight(), panel = closeBottomPanel(),
              screen = hideTopOfHud();
  co_await playPrestigeCutscene();
  co_await m_curtain;
  hideSquadExceptLeader();
  districtTransition().Hide();
  co_await AnimateMonsterTransitionIn();
}

void TransitionSystem::prestige() {
  if (InPrestigeTransition()) return;
  m_isPrestiging = m_prestige.hold();
  abortActiveTransitions();
  // A frenzy has to end first. OnBerserkEnd() then starts prestigeRoutine().
  if (player().squad.BerserkActive) return GameLogic::Binder::BerserkSystem->StopBerserk();
  enqueueCriticalTransition(prestigeRoutine());
}

Routine<> TransitionSystem::prestigeRoutine() {
  const Token prestiging = std::exchange(m_isPrestiging, {}), input = disableInput();
  CmdChangeGameplayState(GameplayState::RETIREMENT);
  // If the server refuses the prestige, restart the district. Otherwise the fight would never go on.
  const std::optional<Reward> reward = co_await CmdPrestige();
  if (!reward) co_return enqueueDungeonReload();
  CmdEndBossTrain();
  GameLogic::Binder::NewSkillSystem->StatusEffectProcessor.DeactivateAllStatusEffects();
  // Close open menus: they would cover the cutscene, and the player cannot close them while input is
  // disabled.
  co_await PlayerView::Binder::System<MenuSystem>->instantCloseAllMenus();
  Token panel = closeBottomPanel(), screen = hideTopOfHud();
  co_await playPrestigeCutscene();
  co_await PrepareForDistrictTransition(false);
  co_await TransitionToDistrict(0);
  screen.release();
  panel.release();
  co_await FinishDistrictTransition();
  celebratePrestige(*reward);
}
}  // namespace PlayerView
