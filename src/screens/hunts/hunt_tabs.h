#pragma once
#include "engine/screens/scroll.h"
#include "screens/hunts/guest.h"

// The four tabs of a hunt's panel: rules, milestones, buffs and the table of the best players.
namespace PlayerView {
// The tab with the hunt's special rules, and with the family of monsters that gets bonuses in the hunt.
class RulesMenuTab : public Component {
 public:
  Ref<SmartText> Story;
  Ref<SceneObject> Rules;
  Ref<HuntFamily> m_categoryVisualFields;
  Ref<Image> Part;  // icon of the materials that are the hunt's prize
  FIELDS(Story, Rules, m_categoryVisualFields, Part)
  void Refresh(const online::BossHuntEventModel&);
  COMPONENT(RulesMenuTab)
};

// A milestone in the list: how many bosses it needs, and its prizes.
class MilestoneItemCell : public Component {
 public:
  // Active: the milestone that the player reaches next. Inactive: a later one. Locked: his rank is too low.
  ENUM_MEMBER(State, Active, Inactive, Locked, Completed)
  float m_activeHeight = 226, m_inactiveHeight = 146;
  Ref<SceneObject> Active, Locked, Completed, m_lampNext, m_lampOn, m_backingOdd, m_backingEven;
  Ref<SmartText> m_bossPointsText, m_milestoneProgressText, m_lockedText;
  Ref<Image> Fill;
  Ref<SceneObject> m_currency, m_monsterPortraitHolder;
  Ref<SmartText> m_currencyText, m_monsterText, m_buffText;
  Ref<Image> m_monsterIcon, Part, m_buffIcon;
  FIELDS(m_activeHeight, m_inactiveHeight, Active, Locked, Completed, m_lampNext, m_lampOn, m_backingOdd,
         m_backingEven, m_bossPointsText, m_milestoneProgressText, m_lockedText, Fill, m_currency,
         m_monsterPortraitHolder, m_currencyText, m_monsterText, m_buffText, m_monsterIcon, Part, m_buffIcon)

  // `playerRank` is the player's level, not his place in the hunt.
  void SetMilestone(const online::BossHuntEventModel&, const GameLogic::HuntMilestone&, int playerRank,
                    int previousMilestoneBosses);
  State state() const { return m_state; }

 private:
  void SetState(State);
  void UpdateRewards(const online::BossHuntEventModel&, const std::string& rewardId);
  State m_state{};
  COMPONENT(MilestoneItemCell)
};

// The tab with the milestones of a hunt, and with the player's materials for summoning the hunt's monster.
class MilestonesMenuTab : public Component {
 public:
  Ref<SmartText> m_timerText, m_milestonesText, m_dnaCounterText, m_dnaCountdownText, m_eventMonsterLogo;
  Ref<Image> m_eventMonsterPortrait;
  Ref<SceneObject> m_allMilestonesCompleteContainer, m_dnaCounterObject, m_dnaSummonButtonObject,
      m_cellParent;
  Ref<ScrollRect> m_milestonesScrollRect;
  FIELDS(m_timerText, m_milestonesText, m_dnaCounterText, m_dnaCountdownText, m_eventMonsterPortrait,
         m_eventMonsterLogo, m_allMilestonesCompleteContainer, m_dnaCounterObject, m_dnaSummonButtonObject,
         m_cellParent, m_milestonesScrollRect)

  void Refresh(const online::BossHuntEventModel&);
  // Lets update() scroll to the player's next milestone, as soon as the layout has given the list its size.
  void scrollToNextMilestone() { m_scrolls = true; }
  void _SummonClick();

 private:
  void update() override;
  void CreateMilestoneCells(const online::BossHuntEventModel&);
  void refreshHuntMonster(const std::string& monster);
  Routine<> SummonRoutine(std::string monster);

  std::vector<Ref<MilestoneItemCell>> m_milestoneCells;
  bool m_scrolls = false;
  RoutineHandle m_summoning;
  CALLS(_SummonClick)
  COMPONENT(MilestonesMenuTab)
};

// A row for one kind of buff: its bonus, and how many common and epic cards the player has of it.
class BuffItemCell : public Component {
 public:
  struct BuffQuantity {
    std::string Id;
    int Common = 0, Epic = 0;
    int Total() const { return Common + Epic; }
  };
  Ref<Image> m_buffIcon;
  Ref<SmartText> m_buffNameText, m_cardAmountText, m_secondaryCardAmountText;
  Ref<SceneObject> Epic, Common, m_backing;
  FIELDS(m_backing, m_buffIcon, m_buffNameText, m_cardAmountText, m_secondaryCardAmountText, Epic, Common)
  void UpdateBuffInformation(const BuffQuantity&, bool oddBacking);
  COMPONENT(BuffItemCell)
};

class BuffsMenuTab : public Component {
 public:
  Ref<SceneObject> m_verticalLayoutGroup, m_storeEmptyToggle, m_tip, m_fan;
  FIELDS(m_verticalLayoutGroup, m_storeEmptyToggle, m_tip, m_fan)
  void Refresh(const online::BossHuntEventModel&);

 private:
  std::vector<Ref<BuffItemCell>> m_itemCellSlots;
  COMPONENT(BuffsMenuTab)
};

// A line in the hunt's table of players: a rank, and the player who has it.
class LeaderBoardItemCell : public Component {
 public:
  Ref<SceneObject> m_backing, m_activeBacking, m_topThreeBadge, m_vipImage;
  Ref<SmartText> m_tierRankingText, m_playerNameText, m_bossPointsText;
  FIELDS(m_backing, m_activeBacking, m_topThreeBadge, m_vipImage, m_tierRankingText, m_playerNameText,
         m_bossPointsText)
  void SetupItem(int rank, Colour, const online::EventLeaderboardEntryData*, bool isOwn, bool isEvenRow);
  COMPONENT(LeaderBoardItemCell)
};

// A divider in the hunt's table of players: says which ranks follow, and which prize they get.
class LeaderBoardTierDivider : public Component {
 public:
  Ref<SmartText> m_leaderBoardTierTitle, m_primaryRewardText, m_secondaryRewardText;
  Ref<Image> m_primaryRewardIcon, m_secondaryRewardIcon;
  Ref<SceneObject> Secondary;
  FIELDS(m_leaderBoardTierTitle, m_primaryRewardText, m_secondaryRewardText, m_primaryRewardIcon,
         m_secondaryRewardIcon, Secondary)
  void SetupDivider(const online::EventRewardTierData&, const std::string& guest, bool isFinalTier);
  COMPONENT(LeaderBoardTierDivider)
};

class LeaderBoardMenuTab : public Component {
 public:
  std::vector<Colour> m_placeColours;  // colours of ranks 1, 2 and 3, and of all others
  Ref<ScrollRect> Scroll;
  FIELDS(m_placeColours, Scroll)
  // Fills the list, and scrolls it to the player's own line.
  void Refresh(const online::BossHuntEventModel&);

 private:
  struct Line {
    // If this line is a divider: the prize for the ranks below. Null if the line shows a rank.
    const online::EventRewardTierData* tier = nullptr;
    int rank = 0;  // 0 if this line is a divider
    // The player with this rank. Null if there is no such player yet, or if this line is a divider between
    // ranks.
    const online::EventLeaderboardEntryData* entry = nullptr;
    bool isOwn = false, isEvenRow = false;
  };
  void update() override;
  void addRankLines(const online::BossHuntEventModel&);
  int indexOfOwnLine() const;  // index in `m_lines` of the line with the player's rank; -1 if there is none
  void fillCell(SceneObject&, int index);

  // The hunt as it was when m_lines was filled: the lines point into this copy.
  std::shared_ptr<const online::BossHuntEventModel> m_hunt;
  std::vector<Line> m_lines;
  bool m_scrolls = false;  // true until update() has scrolled to the player's line
  COMPONENT(LeaderBoardMenuTab)
};
}  // namespace PlayerView
