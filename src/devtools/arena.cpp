#include "devtools/arena.h"

#include <optional>

#include "core/root/binder.h"
#include "data/characters/monsters.h"
#include "data/skills/skill_tables.h"
#include "data/world/maps.h"
#include "devtools/silhouette.h"
#include "engine/content/resources.h"
#include "engine/loop/script.h"
#include "engine/scene/scene.h"
#include "engine/space/navigation.h"
#include "fight/characters/character_resources.h"
#include "fight/characters/physics_body.h"
#include "fight/combat/attack.h"
#include "fight/combat/death.h"
#include "fight/combat/systems.h"
#include "fight/commands/character_control.h"
#include "fight/commands/skills.h"
#include "fight/commands/spawn_character.h"
#include "fight/dungeon/active_dungeon.h"
#include "fight/dungeon/queries.h"
#include "fight/skills/skill.h"
#include "player/binder.h"
#include "player/events/gameplay_events.h"
#include "player/profile/district_utils.h"
#include "player/profile/player.h"
#include "player/tables/database.h"
#include "view/binder.h"
#include "view/boot/player_view_context.h"
#include "view/effects/effect_system.h"
#include "view/room/room_view.h"

namespace DebugView {
using namespace GameLogic;
DEFINE_COMPONENT(Arena)

namespace {
// Positions of the eight defenders, in metres from the monster, which looks north (+z).
constexpr std::array<Vector3, 8> crowd = {{{-1.5f, 0, 3},
                                           {0.2f, 0, 4.1f},
                                           {1.7f, 0, 3.4f},
                                           {-0.8f, 0, 5.4f},
                                           {1.2f, 0, 5.9f},
                                           {-2.6f, 0, 4.7f},
                                           {2.7f, 0, 0.6f},
                                           {-2.8f, 0, 1.2f}}};
// `breath`: seconds before a skill starts. `trialTime`: seconds from then until the next trial.
constexpr double breath = 1, trialTime = 6;

// Returns how much the character is hindered by effects: 0 is not at all, 1 means that it can do nothing.
double hindrance(const CharacterInstance& one) {
  if (one.Stunned()) return 1;
  const auto left = [&](data::BaseStat stat) {
    return one.GetStat(stat) / one.Data()->GetPermanentStat(stat);
  };
  const double slowest = std::min(left(data::BaseStat::MovementSpeed), left(data::BaseStat::AttackSpeed));
  return std::max(one.Silenced() ? 0.4 : 0, 0.6 * (1 - std::min(1., slowest)));
}

Ref<Arena> arena;
std::optional<Arena::Trial> chosenTrial;  // what a script has chosen last

Routine<> untilArenaIsOpen() {
  for (int frames = 0; !arena && frames < 100; ++frames) co_await nextFrame();
  if (!arena) throw std::runtime_error("the arena is not open: start with --show Gallery/Arena");
}

Routine<> showSkillInArena(Ref<Script>, ScriptLine line) {
  co_await untilArenaIsOpen();
  Arena::Trial trial{.who = line.word(1, "a character"), .slot = int(line.numberAt(2, "its skill, from 0"))};
  for (size_t i = 3; i < line.words.size(); ++i) {
    trial.wholeTree |= line.words[i] == "whole";
    trial.boss |= line.words[i] == "boss";
    if (line.words[i].starts_with("tier")) trial.tier = line.words[i].back() - '0';
  }
  arena->startChosenTrial(trial);
  co_return;
}

void removeEffects() {
  if (const auto effects = PlayerView::Binder::EffectSystem) {
    effects->setEnabled(false);
    effects->setEnabled(true);
  }
}

// Hides all that could cover a part of the monster.
void hideAllExcept(const CharacterInstance& monster) {
  for (auto& other : allCharacters()) {
    if (other.get() != &monster)
      PlayerView::Binder::RoomView->getCharacterViewForCharacter(other)->IsHidden = true;
  }
  removeEffects();
}

// The command "film dino run" saves ten pictures of the running dinosaur, "film dino run black" in black on
// white.
Routine<> saveMovePictures(Ref<Script> script, ScriptLine line) {
  constexpr int pictures = 10;
  co_await untilArenaIsOpen();
  const std::string who = line.word(1, "a monster"), what = line.word(2, "a move");
  const auto move = enumValue(namesOf(Move{}), what);
  if (!move)
    throw std::runtime_error("'" + what +
                             "' is no move: write walk, run, turn, attack, hurt, death, arrival or cheer");
  arena->startChosenTrial({.who = who, .move = Move(*move)});
  co_await seconds(breath);
  const bool isBlack = line.words.size() > 3;
  for (int i = 0; i < pictures; ++i) {
    if (isBlack) hideAllExcept(*activeMonster());
    co_await frameEnd();
    const std::string file = who + "-" + what + "-" + std::to_string(i) + ".png";
    if (isBlack) {
      const auto view = PlayerView::Binder::RoomView->getCharacterViewForCharacter(activeMonster());
      writePng(file, Silhouette(requireGameRenderer(*script), {&view->object()}).blackOnWhite());
    } else if (takePicture) {
      takePicture(file);
    }
    co_await seconds(1. / pictures);
  }
}
[[maybe_unused]] const bool registeredAtStart = addCommands(
    {{"arena", "WHO SKILL [whole] [boss] [tier3]",
      "shows a skill of this character; with --show Gallery/Arena", showSkillInArena},
     {"film", "MONSTER MOVE [black]",
      "saves ten pictures of one second of a movement; with --show Gallery/Arena", saveMovePictures}});
}  // namespace

void Arena::created() {
  arena = *this;
  App::Binder::PersistentObjectRootTm = object().addChild("Pool");
  GameLogic::Binder::CommandProcessor = *this;
  LoadRemoteData(resources());
  GameLogic::Binder::CharacterResources = std::make_shared<CharacterResources>();
  GameLogic::Binder::GameState.Player = std::make_shared<Player>();
  LogicPlan plan;
  addFightSystems(plan);
  for (auto make : plan.pools) make(*this);
  for (auto make : plan.systems) make(*this);
  auto& view =
      object().addChild("View").add<PlayerView::PlayerViewContext>(PlayerView::PlayerViewContext::plan());
  view.start(view.initialize());
}

void Arena::destroyed() {
  GameLogic::Binder::GameState = {};
  GameLogic::Binder::CharacterPool = nullptr;
  GameLogic::Binder::ProjectilePool = nullptr;
}

void Arena::enabled() {
  on(combatEvents().CharacterDealtDamage, &Arena::onDealtDamage);
  on(combatEvents().CharacterHpGained, &Arena::onHealed);
}

CharacterInstance& Arena::add(std::string_view kind, Vector3 at, Vector3 facing) {
  SpawningData data;
  data.Character = GameLogic::Binder::CharacterResources->getResource(kind);
  if (!data.Character) throw std::runtime_error("there is no character " + std::string(kind));
  data.SpawnWorldPos = at;
  data.SpawnWorldRot = Quaternion::looking(facing);
  data.IsPlayerCharacter = data.IsMonster = tableRow<data::MonsterDatabase>(kind);
  data.IsBoss = kind.starts_with("boss");
  auto& added = CmdSpawnCharacter(data);
  added.Facing = facing;
  return added;
}

// Returns the monster's next skill. After its last one, the first skill of the next monster.
Arena::Trial Arena::next() const {
  const auto& monsters = database<data::MonsterDatabase>();
  if (!m_caster) return chosenTrial.value_or(Trial{.who = monsters.begin()->m_id});
  if (m_trial.slot < 2) return {.who = m_trial.who, .slot = m_trial.slot + 1};
  auto row = std::ranges::find(monsters, m_trial.who, &data::MonsterData::m_id);
  return {.who = ++row == monsters.end() ? monsters.begin()->m_id : row->m_id};
}

void Arena::clear() {
  for (auto& one : allCharacters()) {
    if (one) CmdDestroyCharacter(*one);
  }
  removeEffects();
  auto& run = *(GameLogic::Binder::GameState.ActiveDungeon = std::make_shared<ActiveDungeon>());
  run.ActiveRoom = std::make_shared<Room>();
  run.CurrentGameplayState = GameplayState::ACTION;
  run.MoodId = database<data::MoodDatabase>().begin()->m_id;
  navigationOf(scene()).rebuildWalkGrid();
}

// Creates a new player who has only this monster, and puts it into the arena.
CharacterInstance& Arena::createPlayerWithOnly(const std::string& monsterId) {
  Player& player = *(GameLogic::Binder::GameState.Player = std::make_shared<Player>());
  activeRun()->DistrictData = DistrictUtils::GetMapDataForDistrict(player, 0);
  auto& owned = player.collection.MonsterCollection.emplace_back(*tableRow<data::MonsterDatabase>(monsterId));
  owned.Level = 1;
  owned.Summon();
  owned.SetEvoLevel(m_trial.tier);
  for (size_t s = 0; m_trial.wholeTree && s < owned.SkillTreeProgress.size(); ++s) {
    for (size_t n = 0; auto& node : owned.SkillTreeProgress[s].Nodes) {
      node.UnlockedLevelIndex = int(owned.MonsterSkills.m_skills[s].m_skillTree[n++].m_levels.size());
    }
  }
  // Fill the squad with invented names: a monster that is alone in its squad has other cooldowns.
  player.squad.Loadout.MonsterIds = {monsterId, "one", "another"};
  auto& monster = add(monsterId, {}, {0, 0, 1});
  player.squad.CharacterInstances = {monster};
  return monster;
}

void Arena::startChosenTrial(const Trial& trial) {
  chosenTrial = trial;
  startTrial(trial);
}

void Arena::startTrial(const Trial& trial) {
  m_trial = trial;
  m_isChosen = chosenTrial.has_value();
  m_result = {};
  clear();
  if (tableRow<data::MonsterDatabase>(trial.who)) {
    m_caster = createPlayerWithOnly(trial.who);
    if (trial.boss) add("boss_mech_v1_s3_01", {0, 0, 3.2f}, {0, 0, -1});
    for (auto& place : crowd) {
      if (!trial.boss) add("soldier_s1_01", place, -place);
    }
  } else {
    // Put a boss in front of the dinosaur, which looks south, and any other defender beside the dinosaur.
    const Vector3 place = trial.who.starts_with("boss") ? Vector3{0, 0, -4.5f} : Vector3{1.9f, 0, -0.8f};
    createPlayerWithOnly("dino").Facing = {0, 0, -1};
    m_caster = add(trial.who, place, -place);
    for (const float aside : {-0.9f, 0.9f}) add("soldier_s1_01", place + Vector3{0, 0, aside}, -place);
  }
  // The game never damages the last living character. So add one more, too far away to be hit.
  add("soldier_s1_01", {0, 0, -40}, {0, 0, 1});
  m_skillDamage = std::max(1., m_caster->GetStat(data::BaseStat::SkillDamage));
  for (auto& one : allCharacters()) {
    if (trial.life > 0) one->CurrentHp = trial.life * m_skillDamage;
    if (!one->isFriendlyTowards(*m_caster)) putLastAndRemoveDead(m_caster->AttackedByCharacters, one);
  }
  const auto monster = activeMonster();
  const Vector3 ahead = monster->Facing;
  gameplayEvents().GameplayStarted(activeRun());
  // At the start of a run, the view turns the monster to the camera. Turn it back.
  monster->Facing = ahead;
  m_began = clock().time + breath;
}

void Arena::update() {
  const double now = clock().time - m_began;
  if (!m_isChosen && (!m_caster || now > trialTime)) return startTrial(next());
  if (!m_caster) return;
  if (m_trial.move != Move::none && now >= 0)
    return continueMove(m_trial.move, *m_caster, now, clock().delta);
  const auto slot = size_t(m_trial.slot);
  const bool canGoOn = slot < m_caster->Skills.size() && m_caster->Skills[slot]->canUseNextSequence();
  if ((now >= 0 && now < clock().delta) || canGoOn) CmdActivateSkill(*m_caster, slot);
  for (auto& enemy : livingEnemiesOf(*m_caster)) m_result.held += hindrance(*enemy) * clock().delta;
  if (m_trial.life > 0 && now > 0) attackNearestEnemy();
}

// Lets the character attack the nearest enemy between its skills.
void Arena::attackNearestEnemy() {
  const auto target = getClosestEnemyCharacter(*m_caster);
  const bool isBusy =
      m_caster->isAttacking() || m_caster->IsExecutingSkill || m_caster->ExternallyControlled.on();
  m_caster->AttackCooldownTimer -= float(clock().delta);
  if (!target || isBusy) return;
  const Vector3 ahead = groundDirection(m_caster->position(), target->position());
  const bool arrived = characterWithinAttackDistance(*m_caster, *target);
  CmdSetCharacterTarget(*m_caster, target);
  CmdSetCharacterVelocityAndFacing(*m_caster, arrived ? Vector3{} : ahead * m_caster->MovementSpeed(), ahead);
  if (arrived && m_caster->AttackCooldownTimer <= 0) startAttack(*m_caster, *target);
}

void Arena::onDealtDamage(const DealtDamage& blow) {
  if (!m_caster || !(blow.source == m_caster)) return;
  const double damage = blow.amount / m_skillDamage;
  (blow.skill ? m_result.bySkill : m_result.byBlows) += damage;
  if (!blow.skill) return;
  m_result.seconds = clock().time - m_began;
  ++m_result.hits[blow.target->Id];
}

void Arena::onHealed(Fighter who, double amount, bool) {
  if (who == m_caster) m_result.healed += amount / m_caster->MaxLife();
}
}  // namespace DebugView
