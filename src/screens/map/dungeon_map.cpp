#include "screens/map/dungeon_map.h"

#include <algorithm>

#include "core/motion/animate_tween.h"
#include "engine/content/resources.h"
#include "engine/motion/easing.h"
#include "engine/screens/canvas.h"
#include "engine/screens/rect.h"
#include "fight/dungeon/dungeon_resources.h"
#include "player/binder.h"
#include "player/profile/player.h"
#include "ui/openings/story.h"

namespace PlayerView {
DEFINE_COMPONENT(MapNode)
DEFINE_COMPONENT(MapMenu)

using GameLogic::player;

// ---- A point of the map

void MapNode::initialize(std::string dungeonOrRewardId) {
  const bool isDungeon = GameLogic::Binder::DungeonResources->getResource(dungeonOrRewardId);
  (isDungeon ? DungeonId : RewardId) = std::move(dungeonOrRewardId);
}

bool MapNode::isClaimed() const {
  return !IsDungeonNode() && std::ranges::count(player().progress.DungeonMap.ClaimedRewardIds, RewardId) > 0;
}

void MapNode::enabled() { on(Point->onClick, &MapNode::openPreview); }

void MapNode::refresh(bool unlocked) {
  constexpr float ofPresent = 1.25f;
  Unlocked = unlocked;
  Text->text = DungeonId;
  BossIcon->setActive(false);
  Icon->object().setActive(!isClaimed());
  Icon->sprite = !IsDungeonNode() ? "sprite_ui_mapmarker" : unlocked ? "map_node_lit" : "map_node_unlit";
  const float size = IsDungeonNode() || isClaimed() ? 1 : ofPresent;
  object().setLocalScale({size, size, 1});
  Point->interactable = unlocked && !isClaimed();
  ParticleEffect->setActive(unlocked && IsDungeonNode());
}

Routine<> MapNode::playUnlockingEffect() {
  constexpr double shines = 1.2;
  OpenEffect->setActive(true);
  refresh(true);
  Point->interactable = IsDungeonNode();
  co_await unscaledSeconds(shines);
  OpenEffect->setActive(false);
  Point->interactable = true;
}

void MapNode::openPreview() {
  if (IsDungeonNode())
    openAbove(menus::DistrictHint{.district = std::atoi(DungeonId.c_str()) - 1});
  else
    openAbove(menus::MissionPrize{.rewardId = RewardId});
}

// ---- The map of districts and presents

void MapMenu::created() {
  if (!GameLogic::Binder::DungeonResources) return;  // the screen is only previewed, without a game
  for (auto& place : MapNodes->children()) {
    const auto node =
        resources().instantiate("JDW/Prefabs/Menu/MapNodePrototype", *place)->findHere<MapNode>();
    node->initialize(place->name);
    m_mapNodes.push_back(node);
  }
}

int MapMenu::getLastCompletedMapNodexIndex() const {
  const auto waits = std::ranges::find_if(
      m_mapNodes, [](auto& node) { return !node->IsDungeonNode() && !node->isClaimed(); });
  return waits == m_mapNodes.end() ? 0 : int(waits - m_mapNodes.begin());
}

bool MapMenu::mapNodeIsPendingForUnlockVisualization(size_t index) const {
  const int last = getLastCompletedMapNodexIndex();
  return int(index) == last && last != player().progress.DungeonMap.LastVisualizedMapNodeUnlockingIndex;
}

// Updates which dungeons and presents on the map are unlocked.
void MapMenu::refreshMapNodes() {
  for (size_t i = 0; i < m_mapNodes.size(); ++i) {
    const bool isNext = m_mapNodes[i]->IsDungeonNode() ? i == 0 || m_mapNodes[i - 1]->isClaimed()
                                                       : int(i) == getLastCompletedMapNodexIndex();
    // A newly unlocked present still looks locked here: nodeUnlockVisualizationRoutine() unlocks it with an
    // animation.
    m_mapNodes[i]->refresh(isNext && !mapNodeIsPendingForUnlockVisualization(i));
  }
}

float MapMenu::getNormalizedVerticalScrollPositionForMapNode(const MapNode& node) const {
  const float height = sizeOf(*ScrollRect->content()).y;
  const float fromMiddle = anchoredPosition(*node.object().parent()).y - height / 2;
  return std::clamp((height * 0.5f + fromMiddle * 1.18f) / height, 0.f, 1.f);
}

void MapMenu::instantCenterOnLastCompletedNode() {
  const auto next = std::ranges::find_if(m_mapNodes, [](auto& node) { return !node->isClaimed(); });
  if (next != m_mapNodes.end())
    ScrollRect->scrollToShare({0, getNormalizedVerticalScrollPositionForMapNode(**next)});
}

Routine<> MapMenu::preShowRoutine(MenuEntry entry) {
  refreshMapNodes();
  layOutCanvasNow(object());
  instantCenterOnLastCompletedNode();
  return Menu::preShowRoutine(std::move(entry));
}

Routine<> MapMenu::showRoutine() {
  co_await Menu::showRoutine();
  onRefresh();
}

void MapMenu::onRefresh() {
  refreshMapNodes();
  const auto index = size_t(getLastCompletedMapNodexIndex());
  if (!m_mapNodes.empty() && mapNodeIsPendingForUnlockVisualization(index))
    start(m_unlocking, nodeUnlockVisualizationRoutine(index));
}

Routine<> MapMenu::nodeUnlockVisualizationRoutine(size_t index) {
  const Ref<MapNode> node = m_mapNodes[index];
  const float from = ScrollRect->position().y, to = getNormalizedVerticalScrollPositionForMapNode(*node);
  co_await AnimateTween(this, 1, [this, from, to](float p) {
    ScrollRect->scrollToShare({0, lerp(from, to, Easing::Smoothstep(p))});
  });
  co_await node->playUnlockingEffect();
  player().progress.DungeonMap.LastVisualizedMapNodeUnlockingIndex = int(index);
  if (!node->IsDungeonNode()) node->openPreview();
}
}  // namespace PlayerView
