#include "view/profile/monster_stage.h"

#include "data/characters/monsters.h"
#include "data/looks/art_resource_system.h"
#include "player/characters/monster_instance_data.h"
#include "view/audio/monster_voices.h"
#include "view/binder.h"

namespace PlayerView {
DEFINE_COMPONENT(MonsterProfile3DHandler)

void MonsterProfile3DHandler::SetMonster(const GameLogic::MonsterInstanceData& monster) {
  SetMonster(monster.MonsterDefinition, monster.EvoTier());
}

void MonsterProfile3DHandler::SetMonster(const data::MonsterData& monster, int tier) {
  const auto kind = data::prefabOf(monster.m_id);
  m_slot->SetMonster(kind, tier);
  m_avatarFrameCamera->Target = m_slot->FrameTarget;
  m_frameTargetLerped = dynamic_cast<AvatarFrameTargetLerped*>(m_avatarFrameCamera->Target.get());
  SetLights(kind);
  if (!Homes) return;
  const auto& families = Binder::ArtResources->MonsterCategories;
  const size_t home =
      size_t(&families.GetResourceByString(monster.m_category) - families.CardBackgrounds.data());
  for (auto& one : Homes->children()) one->setActive(one->siblingIndex() == home);
}

void MonsterProfile3DHandler::showOnlyPet(std::string_view id) {
  m_slot->SetMonster(data::prefabOf(id));
  m_avatarFrameCamera->Target = m_slot->FrameTarget;
}

void MonsterProfile3DHandler::SetLights(data::CharacterPrefab kind) {
  for (auto& [shinesFor, lights] : m_lightingPresets) {
    if (lights) lights->setActive(shinesFor == kind);
  }
}

Vector2 MonsterProfile3DHandler::mouthInViewport() const {
  const Vector3 jaw = CharacterView()->Animation->animator()->model()->worldPlacementOfBone("jaw").position;
  const Vector3 seen = m_avatarFrameCamera->m_camera->toViewport(jaw);
  return {seen.x, seen.y};
}

void MonsterProfile3DHandler::PlayGulp() {
  constexpr float grows = 0.25f;
  if (!CharacterView()) return;
  CharacterView()->flash();
  CharacterView()->squash(-grows);
}

void MonsterProfile3DHandler::PlayCheerAnimation() {
  if (!CharacterView()) return;
  CharacterView()->Animation->SendTrigger(CharacterAnimationTrigger::CHEER);
  PlayGulp();
  play("LightningFlash");
  PlayMonsterVictoryUi(m_slot->CharacterType());
}

void MonsterProfile3DHandler::SkipEnhanceEvo() {
  Animator& stage = *object().findHere<Animator>();
  stage.resetTrigger("ScreenDefault");
  stage.resetTrigger("LerpToEnhanceAndEvo");
  stage.play("LerpToEnhanceAndEvo", 1, 1);
}

void MonsterProfile3DHandler::lateUpdate() {
  if (m_frameTargetLerped) m_frameTargetLerped->Alpha = m_framingLerp;
}
}  // namespace PlayerView
