// A boss arrives, and goes again.
#include "data/characters/monsters.h"
#include "data/enums/audio_source_type.h"
#include "flow/staging.h"
#include "flow/transition_system.h"
#include "logic/characters/physics_body.h"
#include "logic/commands/resources.h"
#include "logic/dungeon/rare_queries.h"
#include "logic/events/skill_events.h"
#include "logic/tables/database.h"
#include "ui/menus/menu_system.h"

namespace PlayerView {
using namespace GameLogic;

namespace {
constexpr double tremor = 0.7;  // seconds from the call until he lands
constexpr double stands = 1.1;  // and so many more until he only looks at the player

// The squad stands before the boss: who is small near him, who is large farther away.
void placeSquad(const Cutscene& scene, const CharacterInstance& boss) {
  constexpr float farthest = 0.8f;
  const Squad& squad = player().squad;
  std::vector<Fighter> staged{squad.ActiveCharacter()};
  int tier = 1;
  for (auto& member : squad.CharacterInstances) {
    tier = std::max(tier, member->EvoLevel());
    if (member != staged.front()) staged.push_back(member);
  }
  const float share = std::min(database<data::MonsterEvoDatabase>().GetNormalisedEvo(tier), farthest);
  for (size_t i = 0; i < staged.size(); ++i) {
    const auto *near = scene.place("Start" + std::to_string(i)),
               *far = scene.place("Monster" + std::to_string(i));
    if (!near || !far) break;
    SceneObject& body = staged[i]->PhysicsBody->object();
    const Vector3 spot = near->position() + (far->position() - near->position()) * share;
    body.setPosition(nearestOnTheStreet(body.scene(), spot));
    body.setRotation(Quaternion::looking(groundDirection(body.position(), boss.position())));
    CmdSetCharacterTarget(*staged[i], {});  // wherever it was sent: the boss is here now
  }
}

// A panel that was opened while he was called would hide him and the fight.
bool streetIsInSight() {
  const auto menus = PlayerView::Binder::System<MenuSystem>;
  return TransitionSystem::CanTransition() && !(menus && isSliding(menus->topmostActiveMenuType()));
}
}  // namespace

// Everybody sees who has come. A squad that rages has no time for that: flames hide how it takes its places.
Routine<> TransitionSystem::BossIntro() {
  const bool rages = player().squad.BerserkActive;
  if (rages) co_await rageCurtain().ShowAndWait(true);
  GameLogic::Binder::CharacterSpawningSystem->summonActiveRoomBoss();
  stageScreen().announceBoss(activeRun()->BossId, rages);
  if (!rages) camera().PushBossMoodTransition(activeRun()->BossId);
  if (const auto boss = getFirstAliveBoss()) {
    // Along the street, and so does he look, for some bring a camera of their own: from aside it would stand
    // in a house.
    const Vector3 ahead{0, 0, activeMonster()->position().z < boss->position().z ? -1.f : 1.f};
    CmdSetCharacterVelocityAndFacing(*boss, {}, ahead);
    boss->PhysicsBody->object().setRotation(Quaternion::looking(ahead));
    Cutscene scene("BossIntro", boss->position(), Quaternion::looking(ahead), boss->Size());
    placeSquad(scene, *boss);
    flowEvents().ShowBossArena(boss->position());
    rageCurtain().Hide();
    camera().VirtualCameraController->InitialiseBossFightTargets();
    if (rages) co_return;
    scene.playAlone();
    scene.cast("Boss", boss);
    const Wait ends = scene.play();
    co_await orTapped(ends, stands);
    if (!ends.done()) stageScreen().skipBoss();
  }
}

Routine<> TransitionSystem::bossStartRoutine() {
  const Token staged = m_bossStart.hold();
  co_await until([this] { return !m_petAura.on(); });
  co_await screenIsFree(streetIsInSight);
  const Token input = noInput();
  viewEvents().BossAnnouncementStarted();
  hud().SetBossFightMode(true);
  Token scene = noPanel();
  PlayerView::Binder::AudioSystem->playSfx(data::AudioSourceType::SfxUi_BannerAnnounceBoss);
  camera().shakeCamera(5, float(tremor));
  CallSquad();
  HealSquad();  // whoever was on the field, too, begins this fight unhurt, and with all skills
  skillEvents().SkillCooldownsReset();
  if (!player().squad.BerserkActive) co_await seconds(tremor);
  co_await BossIntro();
  scene.release();
  flowEvents().BossIntroCompleted();
  CmdChangeGameplayState(GameplayState::BOSS_FIGHT);
  freePlace();
  viewEvents().BossAnnouncementEnded();
}

Routine<> TransitionSystem::bossFightRoutine() {
  co_await unscaledSeconds(0.1);
  CmdResetMonsterCooldowns();
  CmdChangeGameplayState(GameplayState::ACTION);
  freePlace();
  m_isInBerserkTransition = false;
}

Routine<> TransitionSystem::BossForfeitRoutine() {
  enqueueDungeonReload();
  freePlace();
  co_return;
}
}  // namespace PlayerView
