// "plays newcomer 60": somebody with thumbs plays for so many minutes, by taps alone. He taps what the finger
// points at, uses his skills, calls bosses, opens chests and turns coins into strength. What he has reached
// is traced each minute. The script fails if the fight ever stands still for longer than anybody would wait.
// Besides newcomers there are lazy and hasty ones, and children who tap anywhere.
// "grows newcomer 60": he does by commands what the screens of his collection are for, too.
#include "devtools/player_words.h"

#include <cmath>
#include <set>

#include "core/root/binder.h"
#include "data/economy/squad.h"
#include "data/enums/features.h"
#include "engine/device/input.h"
#include "engine/device/screen.h"
#include "engine/loop/script.h"
#include "engine/loop/trace.h"
#include "engine/scene/scene.h"
#include "engine/screens/rect.h"
#include "engine/screens/touch_input.h"
#include "engine/system/random.h"
#include "logic/binder.h"
#include "logic/characters/character_instance.h"
#include "logic/dungeon/active_dungeon.h"
#include "logic/events/combat_events.h"
#include "logic/events/player_events.h"
#include "logic/player/feature_locker.h"
#include "logic/player/player.h"
#include "logic/squad/squad_perk_system.h"
#include "logic/tables/database.h"
#include "tutorial/tutorial_system.h"
#include "ui/menus/menu_system.h"
#include "view/binder.h"

namespace DevTools {
using namespace GameLogic;
using data::BaseStat, data::FeatureType, data::MenuType, data::ResourceType;

namespace {
struct Habits {
  double betweenTaps = 0.9;   // seconds, as are the next two
  double betweenVisits = 45;  // to the squad's panel
  double betweenSkills = 3;
  float restless = 0;  // how often he taps anywhere
  bool looks = true;   // at what the game wants of him
};
const std::map<std::string, Habits> people{
    {"newcomer", {}},
    {"lazy", {.betweenTaps = 4, .betweenVisits = 240, .betweenSkills = 25}},
    {"hasty", {.betweenTaps = 0.15, .betweenVisits = 10, .betweenSkills = 0.3, .restless = 0.4f}},
    {"child", {.betweenTaps = 0.3, .restless = 1, .looks = false}}};

constexpr double patience = 300;  // seconds without a blow; he may be busy in a panel
constexpr double betweenTending = 20;

Routine<> touch(Vector2 place, double holds) {
  input().pressed(place);
  co_await nextFrame();
  if (holds > 0) co_await unscaledSeconds(holds);
  input().released(place);
  co_await nextFrame();
}
Vector2 pixels(Vector2 share) { return {share.x * float(screen().width), share.y * float(screen().height)}; }

std::optional<Vector2> anyOf(std::initializer_list<const char*> names) {
  for (const char* name : names) {
    const auto place = findOnCanvases(name);
    if (place && place->x > 0 && place->y > 0 && place->x < float(screen().width) &&
        place->y < float(screen().height))
      return place;
  }
  return {};
}

// What a lesson wants of him, if it wants anything.
std::optional<Vector2> whereTheFingerPoints() {
  using PlayerView::InputSystem;
  const auto lessons = PlayerView::Binder::System<PlayerView::TutorialSystem>;
  if (!lessons) return {};
  const auto& target = lessons->getInputCaptureState(InputSystem::Layer::FtueTutorial).RectTm;
  return target ? std::optional(pixels(viewportOf(*target).centre())) : std::nullopt;
}

// Buys what he can afford in the open panel, the weakest first, and leaves.
std::optional<Vector2> inThePanel() {
  struct Tab {
    BaseStat stat;
    FeatureType feature;
    const char* name;
  };
  static constexpr Tab tabs[] = {{BaseStat::AttackDamage, FeatureType::SquadStats_AttackTab, "Attack"},
                                 {BaseStat::SkillDamage, FeatureType::SquadStats_SkillTab, "Skill"},
                                 {BaseStat::MaxHealth, FeatureType::SquadStats_HealthTab, "Health"}};
  const SquadStats& squad = player().squad.Stats;
  const Tab* weakest = nullptr;
  for (auto& tab : tabs) {
    const bool isWeaker = !weakest || squad.GetStatLevel(tab.stat) < squad.GetStatLevel(weakest->stat);
    if (isWeaker && Binder::FeatureLocker->IsFeatureUnlocked(tab.feature)) weakest = &tab;
  }
  if (dice().whole(0, 12) == 0) return anyOf({"CloseButton"});  // enough of shopping
  const auto& perks = database<data::SquadStatUpgradeDatabase>();
  const auto canBuy = [](auto& perk) {
    const auto& all = *Binder::SquadPerkSystem;
    return all.CanUnlock(perk.m_id, perk.m_statType) || all.CanUpgradePerk(perk.m_id);
  };
  if (Binder::FeatureLocker->IsFeatureUnlocked(FeatureType::SquadStats_Perks) &&
      std::ranges::any_of(perks, canBuy) && dice().whole(0, 3) == 0) {
    if (dice().whole(0, 3) == 0) return anyOf({tabs[dice().whole(0, 3)].name});
    return pixels({0.87f, dice().between(0.12f, 0.34f)});  // somewhere in the list
  }
  const double coins = player().wallet.getResourceAmount(ResourceType::Coin);
  if (!weakest || coins < squad.CostToLevelUp(weakest->stat, squad.GetStatLevel(weakest->stat) + 1))
    return anyOf({"CloseButton"});
  return anyOf({dice().whole(0, 2) == 0 ? weakest->name : "CellButton"});
}

std::optional<Vector2> inAMenu(MenuType menu) {
  if (menu == MenuType::SlidingInventoryMenu) return inThePanel();
  if (menu == MenuType::SpeechBubble) return pixels({0.5f, 0.35f});
  return anyOf({"TapAnywhereButton", "m_doubleEarningsButton", "CollectButton", "CloseButton", "Button"})
      .value_or(pixels({0.5f, 0.5f}));
}

class Thumbs {
 public:
  explicit Thumbs(Habits habits) : m_habits(habits) {}

  double holds = 0;  // seconds for which the next touch lasts

  std::optional<Vector2> next(double now) {
    holds = 0;
    if (const auto again = anyOf({"TryAgain"})) return again;  // the line to the server was cut
    if (const auto shown = m_habits.looks ? whereTheFingerPoints() : std::nullopt) return shown;
    if (dice().between(0.f, 1.f) < m_habits.restless)
      return pixels({dice().between(0.f, 1.f), dice().between(0.f, 1.f)});
    const MenuType menu = PlayerView::Binder::System<PlayerView::MenuSystem>->topmostActiveMenuType();
    if (menu == MenuType::SlidingInventoryMenu) holds = 2.5;  // who holds the button buys on
    if (menu != MenuType::NONE) return inAMenu(menu);
    if (const auto chest = anyOf({"TaskPanelItem"})) return chest;
    if (isReadyForTheBoss()) {
      if (const auto call = anyOf({"ChallengeButtonRoot"})) return call;
    }
    if (now > m_nextVisit) {
      m_nextVisit = now + m_habits.betweenVisits;
      if (Binder::FeatureLocker->IsFeatureUnlocked(FeatureType::SquadStats_AttackTab))
        return anyOf({"PerkButton"});
    }
    if (now < m_nextSkill) return {};
    m_nextSkill = now + m_habits.betweenSkills;
    const auto monster = activeMonster();
    if (monster && monster->CurrentHpNormalized() < 0.25)
      return anyOf({dice().whole(0, 2) ? "MonsterSwapTarget1" : "MonsterSwapTarget2"});
    static constexpr const char* skills[] = {"m_skillHolderRight", "m_skillHolderLeft",
                                             "m_skillHolderMiddle"};
    return anyOf({skills[m_skill++ % 3]});
  }

 private:
  // After a defeat he grows first.
  bool isReadyForTheBoss() {
    const auto& player = GameLogic::player();
    int strength = 0;
    for (const BaseStat stat : SquadStats::Stats) strength += player.squad.Stats.GetStatLevel(stat);
    if (player.progress.LastBossEncounterFailed && strength < m_strength + 3) return false;
    m_strength = strength;
    return true;
  }

  Habits m_habits;
  int m_strength = 0;  // when he last called a boss
  double m_nextVisit = 0, m_nextSkill = 0;
  size_t m_skill = 0;
};

// What keeps him curious: somebody he has not fought yet, a boss less, a lesson, a perk, a rank, a monster or
// its next tier.
class News {
 public:
  explicit News(const double& now) : m_now(now) {
    m_heard.push_back(combatEvents().CharacterKilled.connect([this](const Kill& kill) {
      const std::string& id = kill.target->Id;
      if (kill.target->IsPlayerCharacter) return;
      if (m_known.insert(id.substr(0, id.rfind('_'))).second) ++m_met;
    }));
    m_heard.push_back(playerEvents().FeatureUnlocked.connect([this](FeatureType what) {
      if (m_known.insert(std::string(nameOf(what))).second) ++opened;
    }));
    m_heard.push_back(playerEvents().TutorialCompleted.connect([this](const std::string&) { ++lessons; }));
  }

  void look() {
    const auto& player = GameLogic::player();
    const auto& life = player.progress.CumulativeHeroStats;
    int count = m_met + opened + lessons + life.BossesKilled + life.PerkUpgrades + player.progress.Rank +
                player.progress.PrestigeLevel;
    for (auto& monster : player.collection.MonsterCollection)
      if (monster.IsSummoned()) count += 1 + monster.EvoTier();
    if (std::exchange(m_count, count) != count) m_last = m_now;
    longestWait = std::max(longestWait, m_now - m_last);
  }

  int opened = 0, lessons = 0;
  double longestWait = 0;  // seconds without anything new

 private:
  const double& m_now;
  std::set<std::string> m_known;
  int m_met = 0, m_count = 0;
  double m_last = 0;
  std::vector<Subscription> m_heard;
};

void tellMinute(int minute, int deaths, News& news) {
  const auto& player = GameLogic::player();
  const auto level = [&](BaseStat stat) { return player.squad.Stats.GetStatLevel(stat); };
  trace("Minute", {{"minute", minute},
                   {"district", player.progress.getCurrentFloor() + 1},
                   {"rank", player.progress.Rank},
                   {"coins", std::floor(player.wallet.getResourceAmount(ResourceType::Coin))},
                   {"gems", std::floor(player.wallet.getResourceAmount(ResourceType::Diamond))},
                   {"attack", level(BaseStat::AttackDamage)},
                   {"skill", level(BaseStat::SkillDamage)},
                   {"health", level(BaseStat::MaxHealth)},
                   {"bosses", player.progress.CumulativeHeroStats.BossesKilled},
                   {"knockedOut", deaths},
                   {"lessons", news.lessons},
                   {"opened", news.opened},
                   {"longestWait", std::floor(std::exchange(news.longestWait, 0))}});
}

[[noreturn]] void failStuck(const Scene& scene) {
  std::string what = "the fight stands still. These wait:";
  for (const auto& routine : scene.routines.list()) what += "\n  " + routine;
  throw std::runtime_error(what);
}

}  // namespace

Routine<> playByTaps(Ref<Script> script, std::string name, double minutes, Tending tend) {
  const auto who = people.find(name);
  if (who == people.end()) throw std::runtime_error("nobody plays like '" + name + "'");
  const double ends = minutes * 60;
  int deaths = 0;
  const auto falls = combatEvents().CharacterKilled.connect([&deaths](const Kill& kill) {
    deaths += kill.target->IsPlayerCharacter && kill.target->MonsterInstanceData;
  });
  const double began = script->clock().unscaledTime;
  double now = 0, lastBlow = 0, nextTending = betweenTending;
  News news(now);
  const auto fights =
      combatEvents().CharacterDealtDamage.connect([&](const DealtDamage&) { lastBlow = now; });
  Thumbs thumbs(who->second);
  for (int minute = 1; now < ends;) {
    co_await unscaledSeconds(who->second.betweenTaps * double(dice().between(0.7f, 1.4f)));
    now = script->clock().unscaledTime - began;
    if (activeRun()) {
      if (const auto place = thumbs.next(now)) co_await touch(*place, thumbs.holds);
      news.look();
    }
    if (now - lastBlow > patience) failStuck(script->scene());
    if (tend && now > nextTending && activeRun()) {
      nextTending = now + betweenTending;
      co_await tend();
    }
    if (now < minute * 60) continue;
    tellMinute(minute++, std::exchange(deaths, 0), news);
  }
}

namespace {
Routine<> plays(Ref<Script> script, ScriptLine line) {
  return playByTaps(script, line.word(1, "newcomer, lazy, hasty or child"), line.numberAt(2, "how many minutes"));
}
Routine<> grows(Ref<Script> script, ScriptLine line) {
  return playByTaps(script, line.word(1, "newcomer, lazy, hasty or child"), line.numberAt(2, "how many minutes"),
                    tendCollection);
}

[[maybe_unused]] const bool known = registerScriptWord("plays", plays) && registerScriptWord("grows", grows);
}  // namespace
}  // namespace DevTools
