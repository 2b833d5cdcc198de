#include "ai/behaviour_system.h"
#include "data/characters/enemies.h"
#include "data/characters/monsters.h"
#include "data/looks/assets.h"
#include "fight/characters/physics_body.h"
#include "fight/commands/character_control.h"
#include "seen_fight.h"
#include "view/city/crowd_cluster.h"
#include "view/cutscenes/basic_timeline_controller.h"

// Tests how characters walk, turn and leap, and whether they stay above the road.
namespace {
using namespace GameLogic;

// Returns how fast the lower foot of a running monster slides over the ground, as a share of the body's
// speed.
double slipOf(std::string_view id, int tier) {
  SeenFight fight;
  auto& runner = fight.monster(id, {0, 0, -20});
  runner.MonsterInstanceData->SetEvoLevel(tier);
  CmdSetCharacterVelocityAndFacing(runner, Vector3{0, 0, runner.MovementSpeed()}, {0, 0, 1});
  fight.frames(60);
  const auto view = fight.viewOf(runner);
  const std::array feet = {view->object().findDescendant("FootL"), view->object().findDescendant("FootR")};
  std::array<Vector3, 2> before{};
  size_t planted = 2;
  float slip = 0, way = 0, bodyBefore = 0;
  for (int frame = 0; frame < 200; ++frame) {
    fight.frames(1, 1. / 60);
    const size_t lower = feet[0]->position().y < feet[1]->position().y ? 0 : 1;
    const float body = view->object().position().z;
    const bool stands = std::max(feet[lower]->position().y, before[lower].y) < 0.05f * view->size();
    if (lower == planted && stands) {
      slip += std::abs(feet[lower]->position().z - before[lower].z);
      way += body - bodyBefore;
    }
    planted = lower;
    bodyBefore = body;
    before = {feet[0]->position(), feet[1]->position()};
  }
  return slip / way;
}

// Turns a character on the spot for three seconds. Returns how much its standing feet slide. 0: not at all;
// 1: as much as if it took no steps.
float slipInTurn(SeenFight& fight, CharacterInstance& character, float degreesPerSecond) {
  constexpr float frame = 1. / 60;
  const Quaternion turn = Quaternion::euler({0, degreesPerSecond * frame, 0});
  SceneObject& body = character.PhysicsBody->object();
  const auto view = fight.viewOf(character);
  const std::array feet = {view->object().findDescendant("FootL"), view->object().findDescendant("FootR")};
  std::array<Vector3, 2> before{};
  float slip = 0, way = 0;
  for (int i = 0; i < 180; ++i) {
    body.setRotation(turn * body.rotation());
    character.Facing = body.forward();
    fight.frames(1, frame);
    const Vector3 middle = view->object().position();
    for (size_t foot = 0; foot < feet.size(); ++foot) {
      const Vector3 now = feet[foot]->position(), last = std::exchange(before[foot], now);
      const bool stands = std::max(now.y, last.y) < 0.05f * view->size();
      if (i < 60 || !stands) continue;  // ignores the first second, in which the turning animation starts
      slip += groundDistance(last, now);
      way += groundDistance(last, middle + turn * (last - middle));
    }
  }
  return slip / way;
}
}  // namespace

TEST(StepsTest, FeetOnTheGroundDoNotSlide) {
  const auto monsters = [] {
    const Fight tables;
    return database<data::MonsterDatabase>().GetDefinitionIds();
  }();
  for (auto& id : monsters) {
    for (const int tier : {1, 5}) {
      const double slip = slipOf(id, tier);
      RecordProperty(id + std::to_string(tier), std::to_string(slip));
      EXPECT_LT(slip, 0.1) << id << " of tier " << tier;
    }
  }
}

// Watches a monster in a fight that its AI controls. Whenever it moves, it must walk, run or leap.
TEST(StepsTest, AMovingMonsterWalksOrRuns) {
  SeenFight fight;
  fight.layer.createPersistentGameObject<AiView::AiBehaviourSystem>();
  auto& dino = fight.monster("dino");
  for (int i = 0; i < 12; ++i) fight.defender({float(i % 4) * 4 - 6, 0, float(i) * 2 - 8});
  fight.bystander();
  constexpr double frame = 1. / 30;
  double travels = 0, glides = 0, longest = 0, now = 0;
  for (int i = 0; i < 900; ++i) {
    fight.frames(1, frame);
    const auto view = fight.viewOf(dino);
    const std::string_view state = fight.stateOf(dino);
    const bool steps = state == "Walk" || state == "Run" || dino.IsExecutingMovement;
    if (view->speed() < 0.5f) continue;
    travels += frame;
    now = steps ? 0 : now + frame;
    glides += steps ? 0 : frame;
    longest = std::max(longest, now);
  }
  EXPECT_GT(travels, 2);
  EXPECT_LE(longest, 0.1) << "of " << travels << " s it glides " << glides;
}

// A monster that cannot move, for example during a skill, must not move its legs.
TEST(StepsTest, AMonsterThatCannotMoveDoesNotWalkOnTheSpot) {
  SeenFight fight;
  auto& dino = fight.monster("dino");
  const auto walks = [&] { return fight.stateOf(dino) == "Walk" || fight.stateOf(dino) == "Run"; };
  CmdSetCharacterVelocityAndFacing(dino, Vector3{0, 0, dino.MovementSpeed()}, {0, 0, 1});
  fight.frames(20);
  EXPECT_TRUE(walks());
  for (const bool isHeld : {true, false}) {
    dino.IsExecutingSkill = isHeld;
    fight.frames(20);
    EXPECT_NE(walks(), isHeld);
  }
  CmdSetCharacterVelocityAndFacing(dino, {}, {0, 0, 1});
  fight.frames(20);
  EXPECT_FALSE(walks());
  // A monster that others push must move its legs.
  for (int pushes = 0; pushes < 10; ++pushes) {
    SceneObject& body = dino.PhysicsBody->object();
    body.setPosition(body.position() + Vector3{0.1f, 0, 0});
    fight.frames(1);
  }
  EXPECT_TRUE(walks());
}

TEST(StepsTest, ATurnHasStepsOnlyIfItIsLong) {
  SeenFight fight;
  auto& dino = fight.monster("dino");
  fight.frames(60);
  SceneObject& body = dino.PhysicsBody->object();
  const auto framesInTurn = [&](int turning) {
    int found = 0;
    for (int frame = 0; frame < turning + 30; ++frame) {
      if (frame < turning) body.setRotation(body.rotation() * Quaternion::euler({0, 3, 0}));
      dino.Facing = body.forward();
      fight.frames(1);
      found += fight.stateOf(dino).starts_with("Turn");
    }
    return found;
  };
  EXPECT_EQ(framesInTurn(3), 0);
  EXPECT_GT(framesInTurn(50), 30);
}

TEST(StepsTest, FeetOnTheGroundDoNotSlideInATurn) {
  SeenFight fight;
  for (CharacterInstance* character :
       {&fight.monster("dino"), &fight.defender({0, 0, 9}, "boss_alarm_clock")}) {
    for (const float degreesPerSecond : {150.f, -150.f}) {
      const float slip = slipInTurn(fight, *character, degreesPerSecond);
      EXPECT_LT(slip, 0.1) << character->Character->Id << " turns by " << degreesPerSecond
                           << " degrees a second";
    }
  }
}

TEST(StepsTest, AMonsterHopsWhileItTurnsToItsNextTarget) {
  constexpr float aTurn = 3;  // smallest angle between two frames that counts as a turn, in degrees
  SeenFight fight;
  auto& dino = fight.monster("dino");
  fight.frames(30);
  const SceneObject& seen = fight.viewOf(dino)->object();
  dino.Facing = Quaternion::euler({0, 90, 0}) * seen.forward();
  int turns = 0, slides = 0;
  for (int i = 0; i < 40; ++i) {
    const Quaternion before = seen.rotation();
    fight.frames(1);
    const bool isTurning = angleBetween(before, seen.rotation()) > aTurn;
    turns += isTurning;
    slides += isTurning && seen.position().y == 0;
    EXPECT_EQ(fight.stateOf(dino), "Idle");
  }
  EXPECT_GT(turns, 5);
  EXPECT_LE(slides, 1) << "frames in which it turns on the ground";
  EXPECT_EQ(seen.position().y, 0);
}

TEST(StepsTest, ARunningSoldierStaysOnTheGroundInATurn) {
  SeenFight fight;
  auto& soldier = fight.defender({0, 0, 5});
  float highest = 0;
  for (const Vector3 way : {Vector3{0, 0, 1}, {1, 0, 0}, {0, 0, 1}, {-1, 0, 0}}) {
    CmdSetCharacterVelocityAndFacing(soldier, way * 2, way);
    for (int i = 0; i < 10; ++i) {
      fight.frames(1);
      highest = std::max(highest, fight.viewOf(soldier)->object().position().y);
    }
  }
  EXPECT_GT(dot(fight.viewOf(soldier)->object().forward(), {-1, 0, 0}), 0.9f);
  EXPECT_EQ(highest, 0);
}

TEST(StepsTest, ALeapRisesAndFallsSmoothly) {
  SeenFight fight;
  auto& dino = fight.monster("dino");
  constexpr float high = 2;
  fight.viewOf(dino)->leap(0.5f, high);
  const auto height = [&] { return fight.viewOf(dino)->object().position().y; };
  float before = 0, highest = 0, farthest = 0;
  for (int i = 0; i < 40; ++i) {
    fight.frames(1, 1. / 60);
    farthest = std::max(farthest, std::abs(height() - before));
    before = height();
    highest = std::max(highest, before);
  }
  EXPECT_GT(highest, 0.95f * high);
  EXPECT_LT(farthest, 0.2f * high) << "it jumps within a frame";
  EXPECT_EQ(before, 0);
}

TEST(StepsTest, RunningContinuesWithTheSameFootAsWalking) {
  SeenFight fight;
  auto& dino = fight.monster("dino");
  const auto step = [&] { return std::fmod(fight.viewOf(dino)->Animation->animator()->state().progress, 1); };
  CmdSetCharacterVelocityAndFacing(dino, {0, 0, 1}, {0, 0, 1});
  fight.frames(20);
  ASSERT_EQ(fight.stateOf(dino), "Walk");
  while (step() < 0.4 || step() > 0.5) fight.frames(1);
  CmdSetCharacterVelocityAndFacing(dino, {0, 0, float(dino.MovementSpeed())}, {0, 0, 1});
  for (int i = 0; i < 10 && fight.stateOf(dino) == "Walk"; ++i) fight.frames(1);
  EXPECT_EQ(fight.stateOf(dino), "Run");
  EXPECT_GT(step(), 0.4);
}

TEST(StepsTest, ABossIsAtItsFullSizeWhenItsCutsceneBegins) {
  SeenFight fight;
  fight.monster("dino");
  auto& boss = fight.defender({0, 0, 7}, "gorilla_boss");
  boss.IsBoss = true;
  fight.viewOf(boss)->scale(3, 0.5f);
  PlayerView::BasicTimelineController scene("BossIntro", boss.position(), {}, 1);
  scene.SetCharacter("Boss", boss);
  EXPECT_FLOAT_EQ(fight.viewOf(boss)->size(), 3);
}

TEST(StepsTest, HitsAndStunsDoNotInterruptTheArrivalOfABoss) {
  SeenFight fight;
  auto& boss = fight.monster("gorilla");
  const auto moves = fight.viewOf(boss)->Animation;
  moves->animator()->play("COMES");
  fight.frames(5);
  for (const auto trigger :
       {PlayerView::CharacterAnimationTrigger::HIT, PlayerView::CharacterAnimationTrigger::STUN}) {
    moves->SendTrigger(trigger);
    fight.frames(2);
    EXPECT_EQ(fight.stateOf(boss), "COMES");
  }
}

// Returns the lowest height that the given body parts reach during a clip; 0 if they stay above the ground.
float lowestIn(const ModelFile& file, const ModelFile::Corners& corners, const char* clipName,
               std::vector<std::string_view> bonePrefixes) {
  const ModelFile::Clip& clip = *file.clip(clipName);
  float lowest = 0;
  const auto isOfInterest = [&](uint8_t bone) {
    const std::string& name = file.parts[size_t(file.bones[bone].part)].name;
    return std::ranges::any_of(bonePrefixes, [&](auto start) { return name.starts_with(start); });
  };
  for (float time = 0; time < clip.length; time += 0.05f) {
    Pose pose = file.restPose();
    file.blendInClip(pose, clip, time);
    const auto places = file.placementsOfParts(pose);
    for (auto& mesh : corners.meshes) {
      for (size_t i = 0; i < mesh.bones.size(); i += 4) {
        if (mesh.weights[i] < 200 || !isOfInterest(mesh.bones[i])) continue;
        const float* at = &mesh.positions[i / 4 * 3];
        const Vector3 point = file.skinning(places, mesh.bones[i]).toParent({at[0], at[1], at[2]});
        lowest = std::min(lowest, point.y);
      }
    }
  }
  return lowest;
}

TEST(StepsTest, HandsAndTailsStayAboveTheRoad) {
  const Fight tables;
  for (auto& id : database<data::MonsterDatabase>().GetDefinitionIds()) {
    const auto file = loadUnsharedModel(data::lookOf(data::prefabOf(id))->model);
    const auto corners = file->takeVertices();
    for (const char* name : {"attack", "attack2", "hit"})
      EXPECT_GT(lowestIn(*file, corners, name, {"hand", "tail"}), -0.4f) << id << " " << name;
  }
}

TEST(StepsTest, DefendersStayAboveTheRoad) {
  Fight tables;
  for (auto& row : database<data::EnemyDatabase>()) {
    const auto* look = data::lookOf(tables.kind(row.m_id)->Prefab);
    if (!look) continue;
    const auto file = loadUnsharedModel(look->model);
    const auto corners = file->takeVertices();
    for (const char* name : {"idle", "run"})
      EXPECT_GT(lowestIn(*file, corners, name, {""}), -0.15f * file->bounds.high.y) << row.m_id << name;
  }
}

TEST(StepsTest, FleeingPeopleTurnSmoothly) {
  for (unsigned chance = 0; chance < 20; ++chance) {
    SeenFight fight;
    cosmeticRandom() = Random(chance);
    auto& place = fight.object();
    auto& crowd = place.addChild("Crowd").add<PlayerView::CrowdCluster>();
    crowd.m_people = {"Models/People/cook"};
    crowd.OnReveal();
    auto& giant = place.addChild("Giant");
    giant.setPosition({0, 0, -3});
    crowd.runAwayFrom(giant);
    const SceneObject& runner = *place.child("citizen");
    fight.frames(30);
    int shivers = 0;
    for (int i = 0; i < 60; ++i) {
      const Quaternion before = runner.rotation();
      fight.frames(1);
      shivers += angleBetween(before, runner.rotation()) > 15;
    }
    EXPECT_LT(shivers, 5) << chance;
  }
}
