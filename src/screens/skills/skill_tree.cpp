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

namespace PlayerView {
DEFINE_COMPONENT(SlidingSkillTreePanel)

void SlidingSkillTreePanel::enabled() {
  on(GameLogic::collectionEvents().MonsterSkillUpgrade, &SlidingSkillTreePanel::OnMonsterSkillUpgraded);
}

void SlidingSkillTreePanel::onPreShow() {
  m_skillTreeContainers = object().findAllWithin<SkillTreeContainer>();
  m_skillHudButtonList = object().findAllWithin<SkillHudButton>();
  // This screen can be opened without a monster, for example by a test script. Show the first monster then.
  if (!m_shown.data) m_shown.data = &GameLogic::player().collection.MonsterCollection.front();
  Initialise();
  InspectSkillTree(size_t(m_shown.skillIndex), true);
}

void SlidingSkillTreePanel::onRefresh() {
  Initialise();
  InspectSkillTree(size_t(m_shown.skillIndex), true);
}

void SlidingSkillTreePanel::Initialise() {
  const GameLogic::MonsterInstanceData& monster = *m_shown.data;
  m_monsterPortraitImage->sprite = MonsterVisualUtils::GetMonsterProfilePortraitSprite(monster.Id());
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
