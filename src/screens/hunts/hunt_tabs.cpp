#include "screens/hunts/hunt_tabs.h"

#include <algorithm>
#include <map>

#include "data/economy/rewards.h"
#include "data/enums/resource_type.h"
#include "data/localisation/big_number_formatter.h"
#include "data/localisation/icon_localiser.h"
#include "data/localisation/localisation_utility.h"
#include "data/looks/art_resource_system.h"
#include "engine/content/call.h"
#include "engine/scene/scene.h"
#include "engine/screens/rect.h"
#include "player/commands/execute.h"
#include "player/monsters/monster_utils.h"
#include "player/monsters/summon_commands.h"
#include "player/prestige/prestige_utils.h"
#include "player/profile/gates.h"
#include "player/profile/player.h"
#include "player/rewards/reward.h"
#include "player/tables/database.h"
#include "ui/menus/menu_texts.h"
#include "ui/openings/popups.h"
#include "ui/openings/summons.h"
#include "ui/widgets/monster_visuals.h"
#include "ui/widgets/prizes.h"
#include "ui/widgets/rows.h"
#include "ui/widgets/scroll_to.h"
#include "ui/widgets/words.h"
#include "view/binder.h"

namespace PlayerView {
namespace MonsterUtils = GameLogic::MonsterUtils;

DEFINE_COMPONENT(RulesMenuTab)
DEFINE_COMPONENT(MilestoneItemCell)
DEFINE_COMPONENT(MilestonesMenuTab)
DEFINE_COMPONENT(BuffItemCell)
DEFINE_COMPONENT(BuffsMenuTab)
DEFINE_COMPONENT(LeaderBoardItemCell)
DEFINE_COMPONENT(LeaderBoardTierDivider)
DEFINE_COMPONENT(LeaderBoardMenuTab)
SPENDING_CALLS(MilestonesMenuTab, _SummonClick)

using GameLogic::player, online::BossHuntEventModel;
namespace BossHuntEventUtils = GameLogic::BossHuntEventUtils;

namespace {
std::string amount(double number) { return BigNumberFormatter::NumberToString(number, 2, false, true); }

// Returns the icon of a monster's materials and their number: "<icon>5".
std::string materialsText(const GameLogic::MonsterReward& reward) {
  return IconLocaliser::FormatIcon(MonsterVisualUtils::GetMaterialImageId(reward.EvoMaterialID)) +
         amount(reward.EvoMaterialCount);
}
}  // namespace

void RulesMenuTab::Refresh(const BossHuntEventModel& hunt) {
  Story->text = storyOf(hunt);
  showRules(*Rules, hunt);
  m_categoryVisualFields->showBonuses(hunt);
  if (const auto* art = Binder::ArtResources->MonsterPortraits.GetResource(hunt.Data.MonsterId))
    Part->sprite = art->EvoIconSprite;
}

// ---- Tab with the hunt's milestones

void MilestoneItemCell::SetMilestone(const BossHuntEventModel& hunt,
                                     const GameLogic::HuntMilestone& milestone, int playerRank,
                                     int previousMilestoneBosses) {
  const int points = hunt.LeaderboardState.UserEntry.Score;
  m_bossPointsText->text = bossPointsWithIcon(milestone.bosses);
  const bool isOdd = object().siblingIndex() % 2 == 0;
  m_backingOdd->setActive(isOdd);
  m_backingEven->setActive(!isOdd);
  if (playerRank < milestone.fromRank) {
    say(*m_lockedText, "HUNT_FROM_RANK", milestone.fromRank);
    return SetState(State::Locked);
  }
  if (points >= milestone.bosses) {
    SetState(State::Completed);
  } else if (points < previousMilestoneBosses) {
    SetState(State::Inactive);
  } else {
    SetState(State::Active);
    say(*m_milestoneProgressText, "HUNT_BOSSES_TO_GO", milestone.bosses - points);
    Fill->fill = float(points) / float(milestone.bosses);
  }
  UpdateRewards(hunt, milestone.rewardId);
}

void MilestoneItemCell::SetState(State state) {
  m_state = state;
  setSize(object(), {sizeOf(object()).x, state == State::Active ? m_activeHeight : m_inactiveHeight});
  Active->setActive(state == State::Active);
  m_lampNext->setActive(state == State::Active);
  Locked->setActive(state == State::Locked);
  Completed->setActive(state == State::Completed);
  m_lampOn->setActive(state == State::Completed);
}

// Shows the reward of a milestone: a buff card, and sometimes also coins or materials for the hunt's monster.
void MilestoneItemCell::UpdateRewards(const BossHuntEventModel& hunt, const std::string& rewardId) {
  const GameLogic::Reward reward = GameLogic::GenerateReward(rewardId, hunt.Data.MonsterId);
  m_buffText->text = "1";
  m_buffIcon->colour = milestoneCardColour(reward.EpicBuffCount);
  m_monsterPortraitHolder->setActive(!reward.Monsters.empty());
  if (!reward.Monsters.empty()) {
    const auto& first = reward.Monsters.front();
    m_monsterIcon->sprite = MonsterVisualUtils::GetMonsterProfilePortraitSprite(hunt.Data.MonsterId);
    const auto* art = Binder::ArtResources->RewardItems.GetResourceForEvoMaterial(first.EvoMaterialID);
    if (art) Part->sprite = art->SmallSprite;
    m_monsterText->text = amount(reward.GetMonsterMaterialAmount());
  }
  const double coins = reward.total(data::ResourceType::Coin);
  m_currency->setActive(coins > 0);
  m_currencyText->text = BigNumberFormatter::NumberToString(coins, 0);
}

void MilestonesMenuTab::Refresh(const BossHuntEventModel& hunt) {
  refreshHuntMonster(hunt.Data.MonsterId);
  CreateMilestoneCells(hunt);
  const auto [reached, open] = BossHuntEventUtils::countMilestonesForPlayerRank(hunt, player().progress.Rank);
  m_allMilestonesCompleteContainer->setActive(reached >= open);
  m_milestonesText->object().setActive(reached < open);
  m_milestonesText->text =
      IconLocaliser::FormatIcon("flag") + " " + std::to_string(reached) + "/" + std::to_string(open);
}

// Shows the hunt's monster. Until the player owns it, also shows his materials for summoning it, or the
// button that summons it.
void MilestonesMenuTab::refreshHuntMonster(const std::string& monster) {
  m_eventMonsterPortrait->sprite = MonsterVisualUtils::GetMonsterProfilePortraitSprite(monster);
  MonsterVisualUtils::ShowMonsterName(*m_eventMonsterLogo, monster);
  const int have = player().wallet.GetMonsterEvoMaterials(monster, data::EvoMaterialType::Common),
            need = MonsterUtils::GetSummoningCost();
  const bool isHere = MonsterUtils::IsMonsterSummoned(player(), monster);
  m_dnaCounterObject->setActive(!isHere && have < need);
  m_dnaSummonButtonObject->setActive(!isHere && have >= need);
  m_dnaCounterText->text = std::to_string(have) + "/" + std::to_string(need);
  say(*m_dnaCountdownText, "HUNT_PARTS_TO_GO", std::max(need - have, 0));
}

// Creates the rows of the milestones. Of the locked ones that need the same rank, only the first gets a row.
void MilestonesMenuTab::CreateMilestoneCells(const BossHuntEventModel& hunt) {
  const int rank = player().progress.Rank;
  int lockedRank = 0;
  std::vector<GameLogic::HuntMilestone> shown;
  for (auto& milestone : BossHuntEventUtils::milestonesOf(hunt)) {
    const bool isLocked = rank < milestone.fromRank;
    if (isLocked && std::exchange(lockedRank, milestone.fromRank) == milestone.fromRank) continue;
    shown.push_back(milestone);
  }
  makeRows(m_milestoneCells, shown.size(), *m_cellParent, "Prefabs/UI/Menu/MilestoneItemCell");
  for (size_t i = 0; i < shown.size(); ++i)
    m_milestoneCells[i]->SetMilestone(hunt, shown[i], rank, i == 0 ? 0 : shown[i - 1].bosses);
}

void MilestonesMenuTab::update() {
  if (SmartText::showsSamples) return;
  if (const auto hunt = BossHuntEventUtils::huntOf(player()))
    m_timerText->text = MenuHelpers::clockIconAndTimeUntil(hunt->EndTime);
  if (!m_scrolls || m_milestonesScrollRect->maxOffset().y <= 0) return;
  m_scrolls = false;
  const auto next = std::ranges::find(m_milestoneCells, MilestoneItemCell::State::Active,
                                      [](auto& cell) { return cell->state(); });
  const auto scroll = m_milestonesScrollRect->object().findHere<ScrollRectScrollTo>();
  if (next != m_milestoneCells.end()) scroll->ScrollToTransform((*next)->object());
}

void MilestonesMenuTab::_SummonClick() {
  const auto hunt = BossHuntEventUtils::huntOf(player());
  if (!hunt || m_summoning.running() || !MonsterUtils::CanSummonMonster(player(), hunt->Data.MonsterId))
    return;
  start(m_summoning, SummonRoutine(hunt->Data.MonsterId));
}

Routine<> MilestonesMenuTab::SummonRoutine(std::string monster) {
  const auto summoned = co_await GameLogic::execute(GameLogic::CmdSummonMonster(monster));
  if (!summoned.Data().empty())
    co_await showAboveUntilClosed(menus::SummonCeremony{.rewards = summoned.Data()});
  refreshHuntMonster(monster);
}

// ---- Tab with the hunt's buffs

void BuffItemCell::UpdateBuffInformation(const BuffQuantity& buff, bool oddBacking) {
  Epic->setActive(buff.Epic > 0);
  m_cardAmountText->text = std::to_string(buff.Epic);
  Common->setActive(buff.Common > 0);
  m_secondaryCardAmountText->text = std::to_string(buff.Common);
  const float bonus = GameLogic::PrestigeUtils::GetBuffValue(player(), buff.Id);
  m_buffNameText->text = MenuHelpers::BigModifierToString(bonus, true, 0, true, false);
  m_backing->setActive(!oddBacking);
  const auto* art = Binder::ArtResources->RewardItems.getResourceForBuff(buff.Id);
  if (!art) return;
  m_buffIcon->sprite = art->SmallSprite;
  m_buffNameText->text += " " + data::L(art->Name);
}

void BuffsMenuTab::Refresh(const BossHuntEventModel& hunt) {
  std::map<std::string, BuffItemCell::BuffQuantity> byId;
  for (auto& buff : hunt.allBuffs()) {
    auto& quantity = byId[buff.BuffID];
    quantity.Id = buff.BuffID;
    ++(buff.BuffRarity == data::BuffRarity::Common ? quantity.Common : quantity.Epic);
  }
  std::vector<BuffItemCell::BuffQuantity> buffs;
  for (auto& [id, quantity] : byId) buffs.push_back(quantity);
  std::ranges::sort(buffs, std::greater(),
                    [](auto& buff) { return std::tuple(buff.Total(), buff.Epic, buff.Common, buff.Id); });
  m_verticalLayoutGroup->setActive(!buffs.empty());
  m_storeEmptyToggle->setActive(buffs.empty());
  constexpr size_t few = 2;  // the Fan has space below so many rows
  m_fan->setActive(!buffs.empty() && buffs.size() <= few);
  // Hide the tip on how to get buff cards while a reached milestone is unclaimed: its reward contains a card.
  m_tip->setActive(GameLogic::GetUnclaimedMilestoneRewardCount(player()) == 0);
  makeRows(m_itemCellSlots, buffs.size(), *m_verticalLayoutGroup, "UI/Hunt/Buff");
  for (size_t i = 0; i < buffs.size(); ++i) m_itemCellSlots[i]->UpdateBuffInformation(buffs[i], i % 2 == 0);
}

// ---- Tab with the table of the best players

void LeaderBoardItemCell::SetupItem(int rank, Colour colour, const online::EventLeaderboardEntryData* entry,
                                    bool isOwn, bool isEvenRow) {
  m_topThreeBadge->setActive(rank < 4);
  m_tierRankingText->text = "#" + std::to_string(rank);
  m_tierRankingText->colour = colour;
  m_playerNameText->text = entry ? data::cleanName(entry->Alias) : "";
  m_bossPointsText->text = entry ? bossPointsWithIcon(entry->Score) : "";
  m_vipImage->setActive(entry && entry->RawMetadata.IsVIP);
  for (auto& text : {m_tierRankingText, m_playerNameText, m_bossPointsText}) {
    text->style = isOwn || (rank < 4 && text == m_tierRankingText) ? "title" : "head";
  }
  m_activeBacking->setActive(isOwn);
  m_backing->setActive(isEvenRow && !isOwn);
}

void LeaderBoardTierDivider::SetupDivider(const online::EventRewardTierData& tier, const std::string& guest,
                                          bool isFinalTier) {
  const std::string first = amount(tier.MinRank);
  m_leaderBoardTierTitle->text = tier.MinRank == tier.MaxRank ? std::to_string(tier.MinRank)
                                 : isFinalTier                ? first + "+"
                                                              : first + " ~ " + amount(tier.MaxRank);
  const GameLogic::Reward reward = GameLogic::GenerateReward(tier.RewardId, guest);
  const bool hasParts = !reward.Monsters.empty();
  m_primaryRewardIcon->object().setActive(hasParts);
  m_primaryRewardText->text = hasParts ? materialsText(reward.Monsters.front()) : "";
  if (hasParts)
    m_primaryRewardIcon->sprite =
        MonsterVisualUtils::GetMonsterProfilePortraitSprite(reward.Monsters.front().MonsterId);
  // If the reward contains a currency or potion, it is the first prize: CreateVisualInformationList() lists
  // monster parts later.
  const auto prizes = CreateVisualInformationList(reward);
  Secondary->setActive(prizes.size() > reward.Monsters.size());
  if (!Secondary->isSwitchedOn()) return;
  m_secondaryRewardIcon->sprite = prizes.front().art->SmallSprite;
  m_secondaryRewardText->text = amount(prizes.front().quantity);
}

void LeaderBoardMenuTab::Refresh(const BossHuntEventModel& hunt) {
  const auto list = object().findHere<ScrollList>();
  m_hunt = std::make_shared<BossHuntEventModel>(hunt);
  m_lines.clear();
  addRankLines(*m_hunt);
  list->model = [this](int index) { return m_lines[size_t(index)].tier ? 0 : 1; };
  list->fill = [this](SceneObject& cell, int index) { fillCell(cell, index); };
  list->show(int(m_lines.size()));
  m_scrolls = true;
}

// Adds a line for each rank, also if nobody has it yet, and a divider above the ranks of each prize.
void LeaderBoardMenuTab::addRankLines(const BossHuntEventModel& hunt) {
  const auto& tiers = hunt.UserState.RawRewards.RewardTiers;
  const auto& board = hunt.LeaderboardState;
  auto tier = tiers.begin();
  if (tier != tiers.end()) m_lines.push_back({.tier = &*tier});
  int rank = 0;
  for (int i = 0; i < hunt.Data.MaxParticipationCount; ++i) {
    const auto* entry = i < std::ssize(board.Entries) ? &board.Entries[size_t(i)] : nullptr;
    rank = entry ? entry->Rank : rank + 1;
    if (tier != tiers.end() && rank > tier->MaxRank && ++tier != tiers.end())
      m_lines.push_back({.tier = &*tier});
    m_lines.push_back({.rank = rank,
                       .entry = entry,
                       .isOwn = entry && entry->TrivaneId == board.UserEntry.TrivaneId,
                       .isEvenRow = i % 2 == 0});
  }
}

void LeaderBoardMenuTab::fillCell(SceneObject& cell, int index) {
  const Line& line = m_lines[size_t(index)];
  if (line.tier) {
    const auto& tiers = m_hunt->UserState.RawRewards.RewardTiers;
    return cell.findHere<LeaderBoardTierDivider>()->SetupDivider(*line.tier, m_hunt->Data.MonsterId,
                                                                 line.tier == &tiers.back());
  }
  const auto place = std::clamp(size_t(line.rank), size_t(1), m_placeColours.size()) - 1;
  cell.findHere<LeaderBoardItemCell>()->SetupItem(line.rank, m_placeColours[place], line.entry, line.isOwn,
                                                  line.isEvenRow);
}

int LeaderBoardMenuTab::indexOfOwnLine() const {
  const auto own = std::ranges::find_if(m_lines, &Line::isOwn);
  return own == m_lines.end() ? -1 : int(own - m_lines.begin());
}

void LeaderBoardMenuTab::update() {
  if (!m_scrolls || Scroll->maxOffset().y <= 0) return;
  m_scrolls = false;
  if (indexOfOwnLine() < 0) return;
  const float place = object().findHere<ScrollList>()->topOfCell(indexOfOwnLine());
  const float middle = sizeOf(object()).y / 2;
  Scroll->setOffset({0, std::clamp(place - middle, 0.f, Scroll->maxOffset().y)});
}
}  // namespace PlayerView
