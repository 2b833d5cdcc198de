#include "devtools/tap_bot.h"

#include <algorithm>
#include <array>

#include "core/root/binder.h"
#include "data/economy/squad.h"
#include "data/enums/feature_type.h"
#include "data/enums/menu_content_type.h"
#include "data/enums/menu_type.h"
#include "data/enums/potion_type.h"
#include "data/enums/resource_type.h"
#include "engine/device/screen.h"
#include "engine/picture/cameras/camera.h"
#include "engine/screens/canvas.h"
#include "engine/screens/controls.h"
#include "engine/screens/scroll.h"
#include "engine/screens/touch_input.h"
#include "engine/system/random.h"
#include "fight/characters/character_instance.h"
#include "fight/combat/berserk_system.h"
#include "fight/dungeon/active_dungeon.h"
#include "fight/dungeon/queries.h"
#include "player/binder.h"
#include "player/events/gameplay_events.h"
#include "player/prestige/prestige_utils.h"
#include "player/profile/player.h"
#include "player/tables/database.h"
#include "screens/squad/strength_cells.h"
#include "tutorial/finger.h"
#include "ui/hud/monster_buttons.h"
#include "ui/hud/skill_hud_button.h"
#include "ui/menus/menu.h"
#include "ui/menus/menu_system.h"
#include "ui/news/badge_system.h"
#include "ui/widgets/badge_ids.h"
#include "ui/widgets/feature_lock.h"
#include "ui/widgets/turbo_click.h"
#include "view/binder.h"
#include "view/events.h"
#include "view/room/room_camera.h"
#include "view/room/room_view.h"

namespace DebugView {
using namespace GameLogic;
using data::BaseStat, data::FeatureType, data::MenuContentType, data::MenuType, data::PotionType,
    data::ResourceType;
using PlayerView::isUnlocked;

namespace {
constexpr int levelsAfterDefeat = 1;   // after a defeat, the player first buys so many levels of squad stats
constexpr int levelsWithoutBadge = 3;  // the player opens the panel for so many levels even without a badge
constexpr int manyLevels = 15;    // from so many affordable levels on, the player holds the button longer
constexpr double longHold = 2.4;  // longest time for which the player holds a button, in seconds
constexpr int maxDefeats = 2;     // defeats until the player leaves a hunt
constexpr double longestDistrict = 420;  // seconds in one district until the player prestiges, if he can
constexpr double longestHunt = 480;      // seconds in a hunt, after which the player leaves it
constexpr int potionsKept = 2;           // frenzy potions that the player saves for the time after a defeat
constexpr double longestLook = 1.5;      // roughly the longest time between two taps in a menu, in seconds
constexpr double triesAgain = 8;         // seconds until the next try if the squad's panel has not opened

Vector2 pixels(Vector2 share) { return {share.x * float(screen().width), share.y * float(screen().height)}; }

Vector2 randomPlace(float margin) {
  return pixels({gameRandom().between(margin, 1 - margin), gameRandom().between(margin, 1 - margin)});
}
// Returns a random place near the middle of the screen, in pixels; none if a tap there would spend something.
std::optional<Vector2> randomPlaceWithoutCost() {
  const Vector2 there = randomPlace(0.25f);
  const auto control = controlAt(there);
  return control && control->spends ? std::nullopt : std::optional(there);
}

void collectControls(SceneObject& object, std::vector<Ref<SceneObject>>& found) {
  for (auto& child : object.children()) {
    if (!child->isSwitchedOn() || !child->rect) continue;
    const auto control = child->findHere<Selectable>();
    const Vector2 place = pixelsOf(*child).centre();
    const bool isOnScreen = Rect{0, 0, float(screen().width), float(screen().height)}.contains(place);
    const SceneObject* touched = control && control->isEnabled() && isOnScreen ? objectAt(place) : nullptr;
    if (touched && touched->isWithin(child.get())) found.emplace_back(*child);
    collectControls(*child, found);
  }
}

// Returns where to tap, in pixels, to send the monster to the nearest defender. None if that defender cannot
// be tapped.
std::optional<Vector2> nextDefender() {
  const auto monster = activeMonster();
  const auto defender = monster && activeRoom() ? getClosestEnemyCharacter(*monster) : Fighter();
  if (!defender) return {};
  const auto& camera = *PlayerView::Binder::RoomView->RoomCamera->MainCamera;
  const Vector3 at = camera.toViewport(defender->position());
  const bool isSeen = at.z > 0 && std::min({at.x, at.y, 1 - at.x, 1 - at.y}) > 0;
  const Vector2 place = pixels({at.x, at.y});
  return isSeen && !controlAt(place) ? std::optional(place) : std::nullopt;
}

// Returns the position that the lesson's finger points at, in pixels; none if there is no finger.
std::optional<Vector2> tutorialFingerTarget() {
  const auto finger = PlayerView::Binder::System<PlayerView::TutorialFingerCanvas>;
  const auto target = finger ? finger->Target() : Ref<SceneObject>();
  return target ? std::optional(pixelsOf(*target).centre()) : std::nullopt;
}

struct Tab {
  BaseStat stat;
  FeatureType feature;
  const char* name;
};
constexpr Tab tabs[] = {{BaseStat::AttackDamage, FeatureType::SquadStats_AttackTab, "Attack"},
                        {BaseStat::SkillDamage, FeatureType::SquadStats_SkillTab, "Skill"},
                        {BaseStat::MaxHealth, FeatureType::SquadStats_HealthTab, "Health"}};

const Tab* tabOfLowestStat() {
  const SquadStats& squad = player().squad.Stats;
  const Tab* weakest = nullptr;
  for (auto& tab : tabs) {
    const bool isWeaker = !weakest || squad.GetStatLevel(tab.stat) < squad.GetStatLevel(weakest->stat);
    if (isWeaker && isUnlocked(tab.feature)) weakest = &tab;
  }
  return weakest;
}
bool canBuyStatLevels(int count) {
  const SquadStats& squad = player().squad.Stats;
  const Tab* tab = tabOfLowestStat();
  return tab && player().wallet.getResourceAmount(ResourceType::Coin) >=
                    squad.CostToLevelUp(tab->stat, squad.GetStatLevel(tab->stat) + count);
}

// Scrolls to a squad perk that the player can afford, and returns where to tap to buy it; none if there is
// none.
std::optional<Vector2> affordablePerk() {
  const auto menu = PlayerView::Binder::System<PlayerView::MenuSystem>->topmostActiveMenu();
  const auto perks = menu->object().findAllWithin<PlayerView::PerkItemCell>();
  const auto perk = std::ranges::find_if(perks, [](const Ref<PlayerView::PerkItemCell>& one) {
    return one->m_perkDetailsToggle->active() && one->m_cellButton->object().findHere<Button>()->interactable;
  });
  if (perk == perks.end()) return {};
  const float share = float(perk - perks.begin()) / float(std::max<size_t>(perks.size() - 1, 1));
  (*perk)->object().findHereOrAbove<ScrollRect>()->scrollToShare({0, 1 - share});
  return pixelsOf((*perk)->m_cellButton->object()).centre();
}

std::optional<Vector2> buttonOfHealthierMonster(const CharacterInstance& than) {
  double most = than.CurrentHpNormalized();
  Fighter best;
  for (auto& other : player().squad.CharacterInstances) {
    if (!other || other->IsDead || other->SwitchTimer() > 0 || other->CurrentHpNormalized() <= most) continue;
    most = other->CurrentHpNormalized();
    best = other;
  }
  return best ? findFirstVisible({PlayerView::idOfMonsterButton(best)}) : std::nullopt;
}

int sumOfSquadStatLevels() {
  int levels = 0;
  for (const auto& one : data::squadStats) levels += player().squad.Stats.GetStatLevel(one.stat);
  return levels;
}

// Whether a badge calls the player to the squad's panel, because he can buy something there.
bool hasSquadBadge() {
  const auto badges = PlayerView::Binder::System<PlayerView::BadgeSystem>;
  return !badges->GetBadgeState(PlayerView::BadgeIDs::HUD_SQUAD_BUFFS_BADGE_ID).IsNone();
}

// Returns the name of another tab of the squad's panel that has a badge; null if there is none.
const char* otherTabWithBadge(int openTab) {
  const auto badges = PlayerView::Binder::System<PlayerView::BadgeSystem>;
  for (int i = 0; i < int(std::size(tabs)); ++i) {
    const auto id = PlayerView::BadgeIDs::SQUAD_STAT_BADGE_IDS[size_t(i)];
    if (i != openTab && isUnlocked(tabs[i].feature) && !badges->GetBadgeState(id).IsNone())
      return tabs[i].name;
  }
  return nullptr;
}

// Returns the name of the button of a boost that the player can pay; null if there is none.
const char* affordableBoostButton() {
  // No boosts are sold in a hunt.
  if (player().IsInBossHunt()) return nullptr;
  static constexpr std::array buttons = {"A/m_button", "B/m_button", "C/m_button",
                                         "D/m_button", "E/m_button", "F/m_button"};
  const auto& offers = player().shop.PrestigeBuffOffers;
  const double tokens = player().wallet.getResourceAmount(ResourceType::PrestigeCurrency);
  for (size_t i = 0; i < std::min(offers.size(), buttons.size()); ++i)
    if (PrestigeUtils::GetCostForPrestigeBuffLevel(offers[i].Level) <= tokens) return buttons[i];
  return nullptr;
}
}  // namespace

std::vector<Ref<SceneObject>> tappableControls() {
  std::vector<Ref<SceneObject>> found;
  for (Canvas* canvas : enabledCanvasesFromBack()) {
    if (canvas->shown() && !canvas->outerCanvas()) collectControls(canvas->object(), found);
  }
  return found;
}

std::optional<Vector2> randomControlPosition() {
  const auto all = tappableControls();
  return all.empty() ? std::nullopt
                     : std::optional(pixelsOf(*all[size_t(gameRandom().whole(0, int(all.size())))]).centre());
}

TapBot::TapBot(Habits habits)
    : m_habits(habits), m_errands(habits.betweenVisits), m_huntsSince(-longestHunt) {
  m_ends = gameplayEvents().RoomCompleted.connect([this](Ref<Room> room) {
    if (room->EndCondition == RoomEndCondition::FAIL) ++m_defeats;
    if (room->EndCondition == RoomEndCondition::NORMAL_COMPLETION) m_defeats = 0;
  });
  m_turns = PlayerView::viewEvents().MenuContentTabOpened.connect([this](MenuContentType what, int tab, int) {
    if (what == MenuContentType::SquadBuffsContent) m_openTab = tab;
  });
}

// Whether the player is in the farthest district that he has ever reached. Earlier in a run, a prestige would
// bring fewer tokens than the previous one.
static bool isInFarthestDistrict() {
  const auto& progress = player().progress;
  return progress.getCurrentFloor() + 1 >= progress.getHighestFloorReached();
}

bool TapBot::wantsPrestige() const {
  const bool isAdvised =
      player().progress.PrestigeLevel == 0 && player().progress.hasCompletedTutorial("Coins At The Wall");
  return !player().IsInBossHunt() && !player().squad.BerserkActive &&
         (m_habits.restarts || isAdvised ||
          (m_isStuck && isInFarthestDistrict() && !canBuyStatLevels(levelsAfterDefeat))) &&
         PrestigeUtils::PlayerCanPrestige(player());
}

void TapBot::updateIsStuck(double now) {
  const int district = player().progress.getCurrentFloor();
  const double seconds = now - std::exchange(m_lastLook, now);
  const bool isInMenu = PlayerView::Binder::System<PlayerView::MenuSystem>->IsInMenu();
  if (std::exchange(m_district, district) != district) m_secondsInDistrict = 0;
  // Time in menus does not count: the player can spend minutes in the workshop.
  if (!isInMenu) m_secondsInDistrict += seconds;
  m_isStuck = m_secondsInDistrict > longestDistrict;
}

bool TapBot::wantsFrenzy() const {
  return isUnlocked(FeatureType::FrenzyPotions) && !player().squad.BerserkActive &&
         !GameLogic::Binder::BerserkSystem->BerserkWillBecomeActive() &&
         player().wallet.getPotionAmount(PotionType::Frenzy) > (m_defeats > 0 ? 0 : potionsKept);
}

// Whether the player is in a hunt and should leave it.
bool TapBot::hasHuntedEnough(double now) {
  const bool isHunting = player().IsInBossHunt();
  if (std::exchange(m_isHunting, isHunting) != isHunting)
    m_defeats = 0;  // defeats in the story do not count in a hunt
  if (!isHunting) m_huntsSince = now;
  return isHunting && (m_defeats >= maxDefeats || now > m_huntsSince + longestHunt);
}

std::optional<Vector2> TapBot::next(double now) {
  const auto place = chooseTap(now);
  // The player holds a button that buys again and again, unless a lesson asks for a tap.
  const auto control = place && !isUnplanned && !tutorialFingerTarget() ? controlAt(*place) : nullptr;
  if (control && holds == 0 && control->object().findHere<PlayerView::TurboClick>()) holds = longHold;
  return place;
}

std::optional<Vector2> TapBot::chooseTap(double now) {
  holds = 0;
  isUnplanned = false;
  types.clear();
  waits = m_habits.betweenTaps;
  updateIsStuck(now);
  // If the connection to the server was lost, the only button is "Try again".
  if (const auto again = findFirstVisible({"TryAgain"})) return again;
  if (m_habits.refuses) m_refusal.check();
  if (m_habits.refuses && Refusal::isLessonWaitingForTap()) {
    waits = 0.3;
    return m_refusal.nextTap();
  }
  if (gameRandom().between(0.f, 1.f) < m_habits.curious) {
    if (const auto control = randomControlPosition()) return control;
  }
  if (const auto shown = m_habits.looks ? tutorialFingerTarget() : std::nullopt) return shown;
  const MenuType menu = PlayerView::Binder::System<PlayerView::MenuSystem>->topmostActiveMenuType();
  if (gameRandom().between(0.f, 1.f) < m_habits.restless) {
    const bool fights = menu == MenuType::NONE;
    isUnplanned = true;
    if (const auto there = !m_habits.looks ? randomPlace(0)
                           : fights        ? nextDefender()
                                           : randomPlaceWithoutCost())
      return there;
    isUnplanned = false;
  }
  if (menu != MenuType::NONE) waits = std::min(waits, longestLook);
  switch (menu) {
    case MenuType::NONE: return nextTapInStreet(now);
    case MenuType::SlidingInventoryMenu: return nextTapInSquadPanel(now);
    case MenuType::Story:
      return hasHuntedEnough(now) ? findFirstVisible({"Back", "CloseButton"}) : nextTapInStoryMenu();
    case MenuType::SpeechBubble: return pixels({0.5f, 0.35f});
    // Tap when the prize can be seen, which a hint says. A bot with `restless` above 0 may tap earlier.
    case MenuType::RewardCeremonyMenu:
      if (m_habits.restless == 0 && !findFirstVisible({"Safe/Hint"})) return {};
      break;
    // Several popups have this menu type. One of them offers a prestige, another one a boost.
    case MenuType::ThinPopupMenu:
      if (findFirstVisible({"m_prestigeRewardText"}))
        return wantsPrestige() ? findFirstVisible({"Button"}) : findFirstVisible({"m_closeButton"});
      if (affordableBoostButton() && findFirstVisible({"m_itemIcon"})) return findFirstVisible({"Button"});
      break;
    default: break;
  }
  if (const auto place = findFirstVisible({"m_inputField"}); place && !findFirstVisible({"m_doneButton"})) {
    types = "Mo";
    return place;
  }
  if (const auto place = m_errands.nextTapIn(menu)) return place;
  // Keep "Button" last: the screen of the fight has one, too, and the bot could tap that instead of, for
  // example, a menu's "Close".
  return findFirstVisible({"TapAnywhereButton", "InitialState/Up", "PositiveState/No",
                           "m_cancelDoubleEarningsButton", "m_doubleEarningsButton", "CollectButton",
                           "m_doneButton", "m_closeButton", "CloseButton", "Close", "Back", "MainButton",
                           "Button"})
      .value_or(pixels({0.5f, 0.5f}));
}

// Returns the next tap in the squad's panel: on something to use or buy, on a tab, or on the close button.
std::optional<Vector2> TapBot::nextTapInSquadPanel(double now) {
  m_nextVisit = now + m_habits.betweenVisits;
  m_hasOpenedChest = false;
  if ((sumOfSquadStatLevels() > m_statLevelsAtLastVisit || wantsFrenzy()) && gameRandom().whole(0, 12) == 0)
    // Sometimes close the panel although there is still something to buy: players do that, too.
    return findFirstVisible({"CloseButton"});
  if (wantsFrenzy()) return findFirstVisible({"BerserkCandy/m_cellButton", "Tabs/Row/Items"});
  if (const auto perk = affordablePerk()) {
    // The list may have to scroll first: until then, a tap would hit a tab or close the panel.
    const SceneObject* touched = objectAt(*perk);
    return touched && touched->findHereOrAbove<PlayerView::PerkItemCell>() ? perk : std::nullopt;
  }
  const Tab* weakest = tabOfLowestStat();
  // The fight goes on and brings more coins. Late in the game, the player does not wait for each level.
  const bool hasBought = sumOfSquadStatLevels() > m_statLevelsAtLastVisit;
  const int worthATap = hasBought && weakest ? 1 + player().squad.Stats.GetStatLevel(weakest->stat) / 25 : 1;
  if (!canBuyStatLevels(worthATap)) {
    const char* other = otherTabWithBadge(m_openTab);
    return other ? findFirstVisible({other}) : findFirstVisible({"CloseButton"});
  }
  // Each squad stat has its own tab. Open the tab first, unless the panel already shows it.
  const int wasOpen = std::exchange(m_openTab, int(weakest - tabs));
  if (m_openTab != wasOpen) return findFirstVisible({weakest->name});
  // Keep the finger on the button for some seconds: that buys several levels.
  holds = canBuyStatLevels(manyLevels) ? longHold : 1;
  return findFirstVisible({"CellButton", weakest->name});
}

std::optional<Vector2> TapBot::nextTapInStoryMenu() const {
  if (wantsPrestige()) return findFirstVisible({"m_prestigeTab/m_prestigeButton", "Row/City"});
  const char* boost = affordableBoostButton();
  return boost ? findFirstVisible({boost, "Boosts"}) : findFirstVisible({"CloseButton"});
}

std::optional<Vector2> TapBot::nextTapInStreet(double now) {
  // In a frenzy, the player fights on. Chests and other news can wait, and chests that wait are opened
  // together.
  const bool rages = player().squad.BerserkActive;
  if (const auto chest = rages ? std::nullopt : findFirstVisible({"TaskPanelItem"})) {
    m_hasOpenedChest = true;
    m_nextVisit = now;
    return chest;
  }
  if (hasHuntedEnough(now) ||
      (isUnlocked(FeatureType::Campaign) && (wantsPrestige() || affordableBoostButton())))
    // This finds nothing during a boss fight, because the prestige button is not visible then.
    if (const auto door = findFirstVisible({"m_prestigeButton"})) return door;
  if (const auto potion = findFirstVisible({"REMINDER"})) return potion;
  // A chest often brings energy. The player then buys perks before he does anything else.
  const bool wantsPerks = m_hasOpenedChest && hasSquadBadge();
  if (const auto door = wantsPerks || rages ? std::nullopt : m_errands.nextTapTowardsMenu(now)) return door;
  const int strength = sumOfSquadStatLevels();
  const bool mustGrow = player().progress.LastBossEncounterFailed &&
                        (strength < m_strength + levelsAfterDefeat || canBuyStatLevels(levelsAfterDefeat));
  if (const auto call = mustGrow || wantsPerks ? std::nullopt : findFirstVisible({"ChallengeButtonRoot"})) {
    m_strength = strength;
    return call;
  }
  // The badge stays away after a visit in which he has not spent all his coins. But he sees how many he has.
  if ((now > m_nextVisit && (hasSquadBadge() || canBuyStatLevels(levelsWithoutBadge) || wantsFrenzy())) ||
      ((mustGrow || m_defeats > 0) && canBuyStatLevels(levelsAfterDefeat))) {
    m_nextVisit = now + triesAgain;
    m_statLevelsAtLastVisit = strength;
    // During a boss fight the button is hidden, and the player fights on.
    if (const auto door = findFirstVisible({"PerkButton"});
        door && isUnlocked(FeatureType::SquadStats_AttackTab))
      return door;
  }
  return nextTapInFight(now);
}

// Returns the next tap in the fight: on a skill, or on another monster if the active one has little health.
std::optional<Vector2> TapBot::nextTapInFight(double now) {
  if (now < m_nextSkill) return {};
  m_nextSkill = now + m_habits.betweenSkills;
  const auto monster = activeMonster();
  if (monster && monster->CurrentHpNormalized() < 0.25)
    if (const auto other = buttonOfHealthierMonster(*monster)) return other;
  static constexpr const char* skills[] = {"m_skillHolderRight", "m_skillHolderLeft", "m_skillHolderMiddle"};
  return findFirstVisible({skills[m_skill++ % 3]});
}
}  // namespace DebugView
