#include "screens/map/road_view.h"

#include <algorithm>
#include <cmath>
#include <limits>

#include "data/economy/rewards.h"
#include "data/enums/potion_type.h"
#include "data/enums/resource_type.h"
#include "data/enums/reward_source_type.h"
#include "data/localisation/big_number_formatter.h"
#include "data/localisation/icon_localiser.h"
#include "data/localisation/localisation_utility.h"
#include "data/looks/art_resource_system.h"
#include "engine/content/resources.h"
#include "engine/formats/utf8.h"
#include "engine/screens/rect.h"
#include "fight/characters/character_instance.h"
#include "fight/commands/gameplay.h"
#include "fight/dungeon/active_dungeon.h"
#include "player/characters/monster_instance_data.h"
#include "player/commands/claims.h"
#include "player/commands/execute.h"
#include "player/profile/hero_stats.h"
#include "player/profile/player.h"
#include "player/tables/database.h"
#include "services/binder.h"
#include "services/task_manager.h"
#include "ui/hud/hud_art.h"
#include "ui/openings/ceremonies.h"
#include "ui/openings/popups.h"
#include "ui/widgets/monster_visuals.h"
#include "ui/widgets/prizes.h"
#include "ui/widgets/words.h"
#include "view/binder.h"

namespace PlayerView {
DEFINE_COMPONENT(RoadNodeReward)
DEFINE_COMPONENT(RoadNode)
DEFINE_COMPONENT(RoadSegment)
DEFINE_COMPONENT(RoadView)

using GameLogic::player;

// ---- Bosses and presents on the road, and their prizes

void RoadNodeReward::Populate(const Sprite& icon, double amount, std::string_view monsterIcon) {
  m_nonMonsterIcon->object().setActive(monsterIcon.empty());
  m_monsterIconContent->setActive(!monsterIcon.empty());
  m_nonMonsterIcon->sprite = m_monsterEvoMaterialIcon->sprite = icon;
  m_monsterIcon->sprite = monsterIcon;
  m_amountText->text = std::to_string(int64_t(amount));
}

void RoadNode::enabled() { on(m_claimGiftButton->onClickRefused, &RoadNode::onClickRefused); }

// Returns the prizes to show; none if the reward is unknown.
std::optional<GameLogic::Reward> RoadNode::reward() const {
  const auto* row = GameLogic::tableRow<data::RewardsDatabase>(m_data.RewardId);
  if (!row) return {};
  return GameLogic::Reward(
      *row, row->m_monsterId.empty() ? m_data.BossId : "",
      m_data.IsGiftNode() ? data::RewardSourceType::Inbox : data::RewardSourceType::Boss);
}

// Fills the list of prizes: materials for monsters first, then gems, tokens, XP potions and energy.
void RoadNode::refreshRewards() {
  using data::PotionType, data::ResourceType;
  const auto reward = this->reward();
  m_rewardList->setActive(reward && !HasOneTimeGiftBeenClaimed());
  if (!reward) return;
  const auto& looks = Binder::ArtResources->RewardItems;
  const auto& slots = m_rewardList->children();
  size_t used = 0;
  const auto show = [&](const data::RewardItemResource* art, double amount, std::string_view face = {}) {
    if (used < slots.size() && art && amount > 0)
      slots[used++]->findHere<RoadNodeReward>()->Populate(art->SmallSprite, amount, face);
  };
  for (auto& part : reward->Monsters)
    show(looks.GetResourceForEvoMaterial(part.EvoMaterialID), part.EvoMaterialCount,
         MonsterVisualUtils::GetMonsterProfilePortraitSprite(part.MonsterId));
  const auto showCurrency = [&](ResourceType type) {
    show(looks.GetResourceForCurrency(type), reward->total(type));
  };
  showCurrency(ResourceType::Diamond);
  showCurrency(ResourceType::PrestigeCurrency);
  show(looks.GetResourceForPotion(PotionType::Xp), reward->potions(PotionType::Xp));
  showCurrency(ResourceType::Perk);
  for (size_t i = 0; i < slots.size(); ++i) slots[i]->setActive(i < used);
  if (used == 0) m_rewardList->setActive(false);
}

void RoadNode::Populate(const RoadNodeData& data) {
  m_data = data;
  const float size = data.IsPlayerNode ? m_playerNodeZoom : 1;
  Here->setLocalScale({size, size, size});
  m_districtNumberText->text = std::to_string(data.DistrictNumber);
  m_bossContent->setActive(!data.IsGiftNode());
  m_giftLogo->object().setActive(data.IsGiftNode());
  if (data.IsGiftNode())
    refreshGift();
  else
    showBoss();
  refreshRewards();
}

void RoadNode::showBoss() {
  const auto* look = MonsterVisualUtils::GetBossSpriteResourcesFromBossId(m_data.BossId);
  if (look) m_bossPortrait->sprite = look->BossPortrait;
  if (look) m_bossLogo->text = nameOfBoss(m_data.BossId);
  m_bossLogo->object().setActive(look);
  m_bossPortrait->colour = m_data.Completed ? grayedTintColor : Colour();
  m_bossLogo->colour = m_bossPortrait->colour;
  m_bossDefeatedToggle->setActive(m_data.Completed);
  m_claimGiftButtonContainer->setActive(false);
  m_claimedGiftText->object().setActive(false);
}

bool RoadNode::HasOneTimeGiftBeenClaimed() const {
  return m_data.IsGiftNode() &&
         std::ranges::count(player().shop.ClaimedOneTimeOfferRewardIDs, m_data.GiftNumber) > 0;
}

// Whether the player has ever passed this district. Only then can he claim its present.
bool RoadNode::hasPassedDistrict() const {
  return player().progress.CumulativeHeroStats->HighestFloor > m_data.DistrictNumber;
}

void RoadNode::refreshGift() {
  const bool isClaimed = HasOneTimeGiftBeenClaimed();
  m_giftLogo->colour = isClaimed ? grayedTintColor : Colour();
  m_giftLogo->grey = isClaimed ? 0.6f : 0;
  m_claimGiftButtonContainer->setActive(!isClaimed);
  m_claimedGiftText->object().setActive(isClaimed);
  m_claimGiftButton->interactable = hasPassedDistrict() && !isClaimed;
  m_claimGiftButton->SetState(hasPassedDistrict() ? SuperButton::ButtonState::CTA
                                                  : SuperButton::ButtonState::Standard);
}

void RoadNode::onClickRefused() {
  if (!hasPassedDistrict())
    openTooltip(m_claimGiftButton->object(),
                menus::Hint{.text = data::L("CLOSED_DOOR_OPENS", m_data.DistrictNumber + 1)});
}

void RoadNode::_ClaimGift() {
  if (!m_claiming.running()) start(m_claiming, claimGift());
}

void RoadNode::_OnInspectReward() {
  if (m_data.IsGiftNode() && m_claimGiftButton->interactable) return _ClaimGift();
  if (const auto held = reward()) openTooltip(*m_rewardList, menus::Hint{.text = amountsAsText(*held, "\n")});
}

namespace {
// Claims and shows a present. Start this with TaskManager, because the road's screen can close meanwhile.
Routine<> claimPresent(int number) {
  const Token fightWaits = GameLogic::holdFight();
  const auto claimed = co_await GameLogic::execute(GameLogic::CmdClaimPresent(number));
  co_await showGrantedRewards(claimed.Data());
}
}  // namespace

Routine<> RoadNode::claimGift() {
  m_claimGiftButton->interactable = false;
  co_await Service::Binder::TaskManager->StartTask(claimPresent(m_data.GiftNumber));
  Populate(m_data);
}

// ---- RoadSegment: the part of the road that belongs to one city

void RoadSegment::Populate(const RoadSegmentData& data) {
  const auto& family = Binder::ArtResources->MonsterCategories.GetResourceByString(data.CityBonus);
  m_bgdGradient->first = family.Primary;
  m_bgdGradient->second = family.Secondary;
  Sign->setActive(!data.CityName.empty());
  m_cityNameText->text = data.CityName.empty() ? "" : data::L(data.CityName);
  m_monsterCategoryBonusText->text = data.CityBonus.empty()
                                         ? ""
                                         : IconLocaliser::FormatIcon(family.CtxIconKey) + " " +
                                               data::L(MonsterVisualUtils::FormatCategory(data.CityBonus)) +
                                               " " + IconLocaliser::FormatIcon("up");

  std::string look = "Pictures/road-" + lowerCase(data.DistrictType);
  if (!SpriteResources::getSprite(look)) look = "Pictures/road-garden";
  City->sprite = look;
  Wreck->sprite = look + "-wreck";

  // In design pixels (a phone is 1242 wide):
  constexpr float board = 2160,  // width of a city's image; a longer road repeats it, a shorter one cuts it
      perNode = 400,             // width of the road for each boss or present
      narrowest = 1200;          // two cities together must always fill the road's window
  const float nodeCount = float(std::max<size_t>(data.RoadNodes.size(), 1));
  const float width = std::max(nodeCount * perNode, narrowest);
  for (RectTransform* all : {object().rect.get(), Wreck->object().rect.get()})
    all->offsetMax.x = all->offsetMin.x + width;
  City->object().rect->offsetMin.x = -width;
  City->tiles.x = Wreck->tiles.x = width / board;

  const float step = width / nodeCount;
  for (size_t i = m_roadNodeContent->children().size(); i < data.RoadNodes.size(); ++i)
    resources().instantiate("UI/Road/Node", *m_roadNodeContent);
  const auto& nodes = m_roadNodeContent->children();
  for (size_t i = 0; i < nodes.size(); ++i) {
    nodes[i]->setActive(i < data.RoadNodes.size());
    if (i >= data.RoadNodes.size()) continue;
    setAnchoredPosition(*nodes[i], {float(i) * step, 0});
    nodes[i]->findHere<RoadNode>()->Populate(data.RoadNodes[i]);
  }
  showProgress(playerProgressIn(data));
}

// Shows how far the player is in the city, as a share from 0 to 1: ruins behind him, and his monster where he
// is.
void RoadSegment::showProgress(float share) {
  m_roadProgressLine->setActive(share > 0);
  const float passed = sizeOf(object()).x * share;
  m_progressLine->rect->offsetMax.x = Ahead->rect->offsetMin.x = passed;
  m_here->setActive(share > 0 && share < 1);
  if (const auto fighter = GameLogic::activeMonster())
    Monster->sprite = MonsterVisualUtils::GetMonsterFullSprite(fighter->MonsterInstanceData->Id());
}

// Moves the city's name along the city, so that the player sees it for as long as possible.
void RoadSegment::keepSignInView(float rightEdge) {
  constexpr float gap = 34;
  const float room = sizeOf(object()).x - sizeOf(*Sign).x - 2 * gap;
  Sign->rect->aside.x = std::clamp(rightEdge - sizeOf(*Sign).x - 2 * gap, 0.0f, room);
}

// ---- Filling the road with cities, and scrolling it

void RoadView::created() {
  if (SmartText::showsSamples) setEnabled(false);
}
void RoadView::enabled() {
  const auto boards = m_scrollRect->object().findHere<EndlessScroll>();
  on(boards->moved, &RoadView::showNeighbouringCityIn);
  on(boards->arranged, &RoadView::keepSignsInView);
  Refresh();
}

float RoadView::leftEdgeOf(size_t segment) const {
  return m_roadSegments[segment]->object().rect->offsetMin.x;
}

void RoadView::Refresh() {
  const RoadPlace start = GetStartingCityIndex();
  m_segmentCityIndexes = {start.city, start.city + 1};
  for (size_t i = 0; i < m_roadSegments.size(); ++i) UpdateMap(m_segmentCityIndexes[i], i);
  const auto nodes = CreateRoadSegmentData(start.city).RoadNodes;
  const auto first = std::ranges::find_if(
      nodes, [&](const RoadNodeData& node) { return node.DistrictNumber >= start.district; });
  // The place of the node in two cities of this length, of which the window shows a part.
  const float place = 0.5f / float(nodes.size()) * (float(first - nodes.begin()) - 0.5f);
  const float hidden = 2 * sizeOf(m_roadSegments[0]->object()).x - sizeOf(m_scrollRect->object()).x;
  m_scrollRect->stop();
  m_scrollRect->setOffset({std::max(leftEdgeOf(0) + place * hidden, m_scrollRect->begins), 0});
  m_scrollRect->object().findHere<EndlessScroll>()->arrangeNow();
}

// Shows a city in one of the road's two segments, and moves this segment next to the other one.
void RoadView::UpdateMap(int city, size_t inSegment) {
  const size_t other = 1 - inSegment;
  m_segmentCityIndexes[inSegment] = city;
  m_roadSegments[inSegment]->Populate(CreateRoadSegmentData(city));
  RectTransform& board = *m_roadSegments[inSegment]->object().rect;
  const RectTransform& beside = *m_roadSegments[other]->object().rect;
  const float way = city > m_segmentCityIndexes[other] ? beside.offsetMax.x - board.offsetMin.x
                                                       : beside.offsetMin.x - board.offsetMax.x;
  board.offsetMin.x += way;
  board.offsetMax.x += way;
  // To the left of the first city, the player can scroll only over this share of the window.
  const float beforeFirst = player().progress.getCurrentFloor() < 8 ? 0.01f : 0.8f;
  const auto first = std::ranges::find(m_segmentCityIndexes, 0);
  m_scrollRect->begins = first == m_segmentCityIndexes.end()
                             ? -std::numeric_limits<float>::infinity()
                             : leftEdgeOf(size_t(first - m_segmentCityIndexes.begin())) -
                                   beforeFirst * sizeOf(m_scrollRect->object()).x;
}

void RoadView::keepSignsInView() {
  const float right = m_scrollRect->offset().x + sizeOf(m_scrollRect->object()).x;
  for (size_t i = 0; i < m_roadSegments.size(); ++i) m_roadSegments[i]->keepSignInView(right - leftEdgeOf(i));
}

// Called when a segment has moved to the other end of the road. Shows the next or previous city there.
void RoadView::showNeighbouringCityIn(SceneObject* movedSegment) {
  const size_t moved = movedSegment == &m_roadSegments[0]->object() ? 0 : 1, other = 1 - moved;
  UpdateMap(m_segmentCityIndexes[other] + (leftEdgeOf(moved) > leftEdgeOf(other) ? 1 : -1), moved);
}
}  // namespace PlayerView
