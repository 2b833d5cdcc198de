#include "screens/skills/skill_tree.h"

#include <algorithm>

#include "data/enums/audio_source_type.h"
#include "data/localisation/icon_localiser.h"
#include "data/looks/art_resource_system.h"
#include "data/skills/skill_tables.h"
#include "player/characters/monster_instance_data.h"
#include "player/events/collection_events.h"
#include "player/game_state.h"
#include "player/monsters/monster_utils.h"
#include "ui/widgets/monster_visuals.h"
#include "view/audio/audio_system.h"
#include "view/binder.h"
#include "view/profile/character_profile.h"
#include "view/profile/monster_stage.h"

namespace PlayerView {
DEFINE_COMPONENT(SlidingSkillTreePanel)

void SlidingSkillTreePanel::enabled() {
  on(GameLogic::collectionEvents().MonsterSkillUpgrade, &SlidingSkillTreePanel::OnMonsterSkillUpgraded);
}

MonsterProfile3DHandler& SlidingSkillTreePanel::stage() const {
  return *CharacterProfile3DHandler::of(scene()).MonsterProfile->findHere<MonsterProfile3DHandler>();
}

// Shows the monster in 3D behind this screen.
void SlidingSkillTreePanel::showMonsterOnStage() {
  using enum CharacterProfile3DHandler::ProfileType;
  holdWhileShown(CharacterProfile3DHandler::of(scene()).Show(MonsterProfile));
  const Ref<AvatarFrameCamera> camera = stage().m_avatarFrameCamera;
  // The profile below this screen uses the same camera: when this screen closes, put the camera back.
  holdWhileShown(
      Token([camera, frame = camera->m_frame, target = camera->Target, rotation = camera->m_targetRotation] {
        if (!camera) return;
        camera->m_frame = frame;
        camera->Target = target;
        camera->m_targetRotation = rotation;
      }));
  stage().fill(*m_monsterPortraitImage);
  // Let the camera look down at the monster. With a level view, the camera would be placed below the ground.
  camera->m_targetRotation = Quaternion::euler({15, 180, 0});
}

void SlidingSkillTreePanel::onPreShow() {
  m_skillTreeContainers = object().findAllWithin<SkillTreeContainer>();
  m_skillHudButtonList = object().findAllWithin<SkillHudButton>();
  // This screen can be opened without a monster, for example by a test script. Show the first monster then.
  if (!m_shown.data) m_shown.data = &GameLogic::player().collection.MonsterCollection.front();
  showMonsterOnStage();
  Initialise();
  InspectSkillTree(size_t(m_shown.skillIndex), true);
}

void SlidingSkillTreePanel::onRefresh() {
  Initialise();
  InspectSkillTree(size_t(m_shown.skillIndex), true);
}

void SlidingSkillTreePanel::Initialise() {
  const GameLogic::MonsterInstanceData& monster = *m_shown.data;
  stage().SetMonster(monster);
  stage().showBust();
  MonsterVisualUtils::ShowMonsterName(*m_monsterLogoHandler, monster.Id());
  const auto& behind =
      Binder::ArtResources->MonsterCategories.GetResourceByString(monster.Category()).DistrictGradientStrip;
  m_backingImage->first = behind.at(0);
  m_backingImage->second = behind.at(1);
  m_skillPoints->text = IconLocaliser::FormatIcon("skill_point_icon") + std::to_string(monster.SkillPoints);
  LoadSkillTreeDataInformation();
  RespecButton->interactable = std::ranges::any_of(monster.SkillTreeProgress, [](auto& tree) {
    return std::ranges::any_of(tree.Nodes, &GameLogic::SkillTreeNode::Unlocked);
  });
}

void SlidingSkillTreePanel::LoadSkillTreeDataInformation() {
  const size_t skills = m_shown.data->MonsterSkills.m_skills.size();
  for (size_t skill = 0; skill < std::min(skills, m_skillTreeContainers.size()); ++skill) {
    m_skillTreeContainers[skill]->Initialise(m_shown.data, skill);
    m_skillHudButtonList[skill]->Initialise(*m_shown.data, int(skill));
  }
}

void SlidingSkillTreePanel::deselectNode() {
  if (m_inspectedNode) m_inspectedNode->SetSelected(false);
  m_inspectedNode = {};
}

void SlidingSkillTreePanel::InspectSkillTree(size_t chosen, bool showsSkillInformation) {
  m_shown.skillIndex = int(chosen);
  for (size_t skill = 0; skill < m_skillTreeContainers.size(); ++skill) {
    m_skillTreeContainers[skill]->SetSelected(skill == chosen);
    m_skillHudButtonList[skill]->SetSelectedSkillMenu(skill == chosen);
  }
  if (!showsSkillInformation) return;
  deselectNode();
  m_visualInformationDisplay->InitialiseSkill(*m_shown.data, chosen);
  playSound(data::AudioSourceType::SfxUi_SkillTreeSkillSelect);
}

void SlidingSkillTreePanel::OnNodeInspected(Ref<SkillVisualTreeDataNode> node) {
  if (int(node->skill()) != m_shown.skillIndex) InspectSkillTree(node->skill(), false);
  deselectNode();
  m_inspectedNode = node;
  node->SetSelected(true);
  m_visualInformationDisplay->InitialiseNode(m_shown.data, node);
  playSound(data::AudioSourceType::SfxUi_SkillTreeSkillSelect);
}

// Updates the screen when the player has learned a level of a node. That node stays selected.
void SlidingSkillTreePanel::OnMonsterSkillUpgraded(Ref<GameLogic::MonsterInstanceData> monster,
                                                   const data::SkillTreeNodeData& definition) {
  if (monster != m_shown.data) return;
  Initialise();
  const auto& tree = m_skillTreeContainers[size_t(m_shown.skillIndex)]->Tree();
  const auto node = std::ranges::find_if(tree, [&](auto& one) { return &one->definition() == &definition; });
  if (node == tree.end()) return;
  // If the upgraded node has its highest level now, highlight the next node, but never the last one of the
  // tree.
  if ((*node)->IsMaxedOut() && tree.end() - node > 2) node[1]->PlayUnlockedFX();
  OnNodeInspected(*node);
}

void SlidingSkillTreePanel::_OnReSpec() {
  const std::string& id = m_shown.data->Id();
  openAbove(menus::SkillRespec{
      .MonsterId = id, .IsFreeRespec = GameLogic::MonsterUtils::HasFreeRespec(GameLogic::player(), id)});
}
}  // namespace PlayerView
