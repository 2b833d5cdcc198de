#include "data/enums/skill_type.h"
#include "engine/content/scenes.h"
#include "engine/screens/canvas.h"
#include "engine/screens/rect.h"
#include "seen_fight.h"
#include "view/extras/clip_animators.h"
#include "view/extras/material_storage.h"
#include "view/extras/status_indicators.h"
#include "view/profile/avatar_frame.h"
#include "view/profile/character_locator_slot.h"
#include "view/profile/character_profile.h"

// Tests classes that the fight does not use: some are for menus, and the game does not use the others yet.
namespace {
using namespace PlayerView;
using data::CharacterPrefab, data::SkillType;
struct ExtrasTest : testing::Test, SeenFight {};

struct Strider : AbstractCharacterAnimator {
  State wanted = State::IDLE;
  std::optional<StateAndSpeed> onGetTargetAnimationState() override { return StateAndSpeed{wanted}; }
  std::map<State, StateParameters> getStateClipLinks() override {
    return {{State::IDLE, {{"idle"}, 0.2f}}, {State::RUN, {{"run", "no such clip"}, 0.2f}}};
  }
  std::map<Action, ActionParameters> getActionClipLinks() override {
    return {{Action::ATTACK_MELEE, {{{"attack"}, 0.1f}, 0.8f}}, {Action::HORN, {{{"no such clip"}}}}};
  }
};
}  // namespace

TEST_F(ExtrasTest, AnimationClipsBlendAndActionsEnd) {
  auto& dino = monster("dino");
  auto& moves = viewOf(dino)->object().add<Strider>();
  viewOf(dino)->Animation->animator()->setEnabled(false);
  using Action = AbstractCharacterAnimator::Action;
  using State = AbstractCharacterAnimator::State;
  frames(20);
  moves.wanted = State::RUN;
  frames(5);
  const auto model = viewOf(dino)->object().findWithin<Model>();
  EXPECT_EQ(moves.TargetState(), State::RUN);
  EXPECT_EQ(model->playing.size(), 2u) << "both clips play while they blend";
  frames(10);
  EXPECT_EQ(model->playing.size(), 1u);

  moves.startAction(Action::HORN, 1, true);
  EXPECT_EQ(moves.CurrentAction(), Action::NONE) << "the model has no such clip";
  moves.startAction(Action::ATTACK_MELEE, 1, true);
  // By getActionClipLinks(), the attack lasts 0.9 s: 0.1 s to blend in, then 80 % of the duration of 1 s.
  frames(44);  // 0.88 of the 0.9 seconds that the attack lasts
  EXPECT_EQ(moves.CurrentAction(), Action::ATTACK_MELEE);
  frames(4);
  EXPECT_EQ(moves.CurrentAction(), Action::NONE);
}

TEST_F(ExtrasTest, StatusMarksFollowTheirCharacterUntilTheyEnd) {
  auto& system = make<StatusIndicatorSystem>();
  auto& dino = monster("dino");
  auto& soldier = defender({4, 0, 4});
  bystander();
  system.showStatusIndicator(dino, SkillType::Shield);
  system.showStatusIndicator(dino, SkillType::Midas);
  system.showStatusIndicator(soldier, SkillType::Shield);
  EXPECT_THROW(system.showStatusIndicator(dino, SkillType::Leap), std::runtime_error);
  dino.PhysicsBody->object().setPosition({2, 0, 0});
  frames(1);
  EXPECT_EQ(system.object().children()[0]->position(), (Vector3{2, 0, 0}));
  GameLogic::skillEvents().CharacterSkillExecuted({.character = dino, .skillType = SkillType::Shield});
  EXPECT_EQ(system.indicatorCount(), 2u);
  GameLogic::Binder::DeathSystem->killCharacter(soldier);
  EXPECT_EQ(system.indicatorCount(), 1u);
  GameLogic::Binder::GameState.PersistentCharacters = {dino};
  GameLogic::gameplayEvents().GameplayEnded(&dungeon);
  EXPECT_EQ(system.indicatorCount(), 0u);
}

TEST_F(ExtrasTest, EachVariantOfAModelsMaterialIsCreatedOnce) {
  MaterialStorage storage;
  const auto red = std::make_shared<Material>(Material{.name = "red"});
  const auto shared = storage.getSharedGenericMaterial(red);
  EXPECT_EQ(shared->name, "red-SHARED_INSTANCE");
  EXPECT_EQ(storage.getSharedGenericMaterial(red), shared);
  EXPECT_EQ(storage.getSharedGenericMaterial(shared), shared);
  EXPECT_EQ(storage.getSharedGenericMaterial(nullptr), nullptr);
  const auto glass = storage.getSharedTransparentMaterial(red);
  EXPECT_EQ(glass->name, "red-TRANSPARENT_INSTANCE-SHARED");
  EXPECT_EQ(glass->shader, Shader::SeeThrough);
  EXPECT_TRUE(storage.getSharedKnockedOutMaterialForCharacterPrefab(CharacterPrefab::Dino, true));
  EXPECT_FALSE(storage.getSharedKnockedOutMaterialForCharacterPrefab(CharacterPrefab::Yeti, false));
  EXPECT_EQ(loggedErrors("No knocked out material defined for prefab: Yeti"), 1);
}

// Menus and the fight take their 3D views of monsters from one pool. A view from a menu must still work in
// the fight.
TEST_F(ExtrasTest, MonstersInMenusComeFromThePoolOfTheFight) {
  auto& slot = make<CharacterLocatorSlot>();
  slot.m_characterLocatorPreset = {{.m_position = {0, 1, 0}},
                                   {.m_type = CharacterPrefab::Dino, .m_position = {0, 2, 0}}};
  slot.SetMonster(CharacterPrefab::Dino);
  const auto dino = slot.CharacterView();
  EXPECT_EQ(dino->object().local().position.y, 2);
  frames(2);
  EXPECT_EQ(dino->Animation->animator()->state().name, "Show");
  slot.SetMonster(CharacterPrefab::Dino);
  EXPECT_EQ(slot.CharacterView(), dino);
  slot.SetMonster(CharacterPrefab::Yeti);
  EXPECT_EQ(slot.CharacterView()->object().local().position.y, 1)
      << "a monster without a place uses the first one";
  auto& fighter = monster("dino");
  frames(2);
  EXPECT_EQ(viewOf(fighter), dino);
  EXPECT_EQ(stateOf(fighter), "Idle");
  slot.Clear();
  EXPECT_FALSE(slot.IsOccupied());
}

TEST_F(ExtrasTest, ACharacterProfileHidesTheFightAndEarlierProfiles) {
  using enum CharacterProfile3DHandler::ProfileType;
  auto& profile = make<CharacterProfile3DHandler>();
  auto& single = *(profile.MonsterProfile = profile.object().addChild("MonsterProfile", false));
  const auto& eye = *View::RoomView->RoomCamera->MainCamera;
  Token below = profile.Show(CharacterProfile3DHandler::ProfileType::MonsterProfile);
  EXPECT_TRUE(single.isSwitchedOn());
  EXPECT_FALSE(eye.isEnabled());
  Token above = profile.Show(Evo);
  EXPECT_FALSE(single.isSwitchedOn());
  above.release();
  EXPECT_TRUE(single.isSwitchedOn());
  above = profile.Show(Pet);
  below.release();
  EXPECT_FALSE(eye.isEnabled()) << "another profile is still open";
  above.release();
  EXPECT_FALSE(single.isSwitchedOn());
  EXPECT_TRUE(eye.isEnabled());
}

TEST_F(ExtrasTest, AnAvatarInAFrameIsSeenFromTheFront) {
  auto& frame = object().addChild("Screen").add<Canvas>().object().addChild("Frame");
  fillParent(frame);
  frame.rect->anchorMin = {0.5f, 0};  // the right half of the screen
  auto& camera = make<VirtualCamera>();
  auto& target = make<AvatarFrameTarget>();
  camera.body = CameraBody::Orbit;
  camera.follow = camera.lookAt = target.object();
  camera.heading = 90;  // the player has turned the camera to this angle
  auto& free = make<AvatarFrameFreeLook>();
  free.m_frame = frame;
  free.Target = target;
  free.m_freeLookCamera = camera;
  frames(3);
  camera.jumpInNextMove();
  camera.moveAndTurn(0, View::RoomView->RoomCamera->MainCamera->aspect());
  EXPECT_NEAR(camera.screen.x, 0.75f, 0.01f);
  const Vector3 way = camera.object().forward();
  EXPECT_NEAR(way.z / way.x, 0, 0.01f);
}
