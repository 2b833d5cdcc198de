// The command "plays newcomer 60" lets an automatic player play for 60 minutes. It fails if the game seems to
// be stuck.
#include "devtools/player_words.h"

#include <cmath>
#include <set>

#include "core/root/binder.h"
#include "data/enums/feature_type.h"
#include "data/enums/resource_type.h"
#include "devtools/accidents.h"
#include "devtools/clumsy_finger.h"
#include "devtools/lesson_holds_check.h"
#include "devtools/tap_bot.h"
#include "engine/content/did_you_mean.h"
#include "engine/device/input.h"
#include "engine/device/screen.h"
#include "engine/loop/script.h"
#include "engine/loop/trace.h"
#include "engine/scene/scene.h"
#include "engine/screens/controls.h"
#include "engine/screens/touch_input.h"
#include "engine/system/random.h"
#include "fight/characters/character_instance.h"
#include "fight/dungeon/active_dungeon.h"
#include "fight/events/combat_events.h"
#include "player/events/collection_events.h"
#include "player/events/player_events.h"
#include "player/game_state.h"
#include "player/profile/hero_stats.h"
#include "player/profile/player.h"
#include "ui/menus/menu_system.h"
#include "view/binder.h"
#include "view/events.h"

namespace DebugView {
using namespace GameLogic;
using data::BaseStat, data::FeatureType, data::ResourceType;

namespace {
// Kinds of simulated players: lazy ones tap seldom, for example, and stubborn ones refuse each lesson.
const std::map<std::string, Habits> people{
    {"newcomer", {}},
    {"lazy", {.betweenTaps = 4, .betweenVisits = 240, .betweenSkills = 25}},
    {"hasty", {.betweenTaps = 0.15, .betweenVisits = 30, .betweenSkills = 0.3, .restless = 0.4f}},
    {"impatient", {.restarts = true}},
    {"curious", {.betweenTaps = 0.6, .pressesBack = 0.03f, .trembles = 0.2f, .curious = 0.8f}},
    {"stubborn", {.pressesBack = 0.2f, .refuses = true}},
    {"clumsy", {.betweenTaps = 0.5, .pressesBack = 0.03f, .curious = 0.8f, .fumbles = 0.6f}},
    {"child", {.betweenTaps = 0.3, .restless = 1, .pressesBack = 0.01f, .looks = false}}};

// The script fails if for this many seconds no character has been hit, no menu has opened or closed, and the
// player has bought nothing.
constexpr double longestWithoutBlow = 300;

Routine<> touch(Vector2 place, double holds) {
  std::string what;
  for (const SceneObject* object = objectAt(place); object && object->rect; object = object->parent())
    what = object->name + (what.empty() ? "" : "/") + what;
  trace("Taps", {{"at", what}, {"x", place.x}, {"y", place.y}});
  input().pressed(place);
  co_await nextFrame();
  // The player lifts his finger earlier when he sees that the button has turned grey or disappeared: he can
  // buy no more.
  constexpr double reacts = 0.25;
  const auto button = controlAt(place);
  for (double passed = 0, grey = 0; passed < holds && grey < reacts;) {
    co_await nextFrame();
    if (!App::Binder::Touch) break;
    const double frame = App::Binder::Touch->clock().unscaledDelta;
    passed += frame;
    grey = button && !button->canReact() ? grey + frame : 0;
  }
  input().released(place);
  co_await nextFrame();
}

bool wantsToPressBack(const Habits& habits) {
  const auto menus = PlayerView::Binder::System<PlayerView::MenuSystem>;  // null while the game restarts
  return habits.pressesBack > 0 && menus && menus->IsInMenu() &&
         gameRandom().between(0.f, 1.f) < habits.pressesBack;
}
Routine<> pressBack() {
  input().keyDown(Key::Back);
  co_await nextFrame();
  input().keyUp(Key::Back);
  co_await nextFrame();
}

// What the simulated player sees where he taps: the screen, the button, and what the button does.
struct SeenButton {
  Ref<SceneObject> screen;
  Ref<Selectable> button;
  int meaning = 0;
  explicit SeenButton(Vector2 at) : button(controlAt(at)) {
    for (SceneObject* object = objectAt(at); object && object->rect; object = object->parent())
      screen = object;
    if (button) meaning = button->actionVersion();
  }
  bool operator==(const SeenButton& other) const {
    return screen == other.screen && button == other.button && meaning == other.meaning;
  }
};

// Taps up to 12 more times, like an impatient player who notices late that the screen has changed.
Routine<> tapImpatiently(Ref<BotAccidentCounter> accidents, Vector2 place, SeenButton before) {
  const double pause = gameRandom().between(0.12f, 0.75f);
  const Vector2 beside{float(screen().width) - place.x, place.y};
  const auto control = controlAt(beside);
  // With a chance of 50 %, tap with a second thumb, too, unless that thumb is over a button that costs
  // something.
  const bool usesBothThumbs = gameRandom().whole(0, 2) == 0 && !(control && control->spends);
  SeenButton seen[] = {before, SeenButton(beside)};
  double stops = std::numeric_limits<double>::infinity();
  accidents->announceUnplannedTap();
  if (usesBothThumbs) co_await touch(beside, 0);
  for (int more = gameRandom().whole(0, 12); more > 0; --more) {
    const auto now = [] { return App::Binder::Touch->clock().unscaledTime; };
    for (const double next = now() + pause * double(gameRandom().between(0.85f, 1.1f)); now() < next;) {
      co_await nextFrame();
      for (int thumb = 0; thumb <= int(usesBothThumbs); ++thumb) {
        const SeenButton button(thumb == 0 ? place : beside);
        if (!(std::exchange(seen[thumb], button) == button)) stops = now() + 0.8;
      }
    }
    if (now() > stops) co_return;
    accidents->announceUnplannedTap();
    co_await touch(usesBothThumbs && more % 2 == 0 ? beside : place, 0);
  }
}
// Presses the back key up to three more times within 0.8 s, like an impatient player.
Routine<> pressBackAgain(Ref<BotAccidentCounter> accidents) {
  const double pause = gameRandom().between(0.1f, 0.5f);
  const Clock& clock = App::Binder::Touch->clock();
  const double stops = clock.unscaledTime + 0.8;
  for (int more = gameRandom().whole(0, 4); more > 0; --more) {
    co_await unscaledSeconds(pause);
    if (clock.unscaledTime > stops) co_return;
    accidents->announceUnplannedBackKey();
    co_await pressBack();
  }
}

// Records what is new for the player, such as lessons, skills and monsters: new things keep him playing.
class News {
 public:
  explicit News(const double& now) : m_now(now) {
    m_subscriptions.push_back(combatEvents().CharacterDealtDamage.connect([this](const DealtDamage& blow) {
      for (const Fighter& one : {blow.source, blow.target})
        if (one && !one->IsPlayerCharacter) recordIfNew(one->Id.substr(0, one->Id.rfind('_')));
    }));
    m_subscriptions.push_back(playerEvents().FeatureUnlocked.connect(
        [this](FeatureType what) { opened += recordIfNew(std::string(nameOf(what))); }));
    m_subscriptions.push_back(playerEvents().TutorialCompleted.connect([this](const std::string& lesson) {
      ++lessons;
      recordNews(lesson);
    }));
  }

  void recordChangedCounts() {
    const auto& player = GameLogic::player();
    const auto& life = *player.progress.CumulativeHeroStats;
    recordIfNew(activeRun()->DistrictType);
    // The first call only stores the numbers: what the player already has is not new for him.
    const bool isFirst = m_counts.empty();
    int tiers = 0, tricks = 0;
    for (auto& monster : player.collection.MonsterCollection) {
      if (monster.IsSummoned()) tiers += 1 + monster.EvoTier();
      for (auto& skill : monster.SkillTreeProgress)
        for (auto& node : skill.Nodes) tricks += node.UnlockedLevelIndex;
    }
    for (auto& [what, count] : std::initializer_list<std::pair<const char*, int>>{
             {"a boss", life.BossesKilled},
             {"a perk", life.PerkUpgrades},
             {"a trick", tricks},
             {"a rank", player.progress.Rank},
             {"a present", int(player.shop.ClaimedOneTimeOfferRewardIDs.size())},
             {"a monster", tiers},
             {"a new beginning", player.progress.PrestigeLevel}})
      if (std::exchange(m_counts[what], count) != count && !isFirst) recordNews(what);
    m_longestWait = std::max(m_longestWait, m_now - m_last);
  }

  // Returns what was new for the player since the last call, and his longest wait for something new, in
  // seconds.
  std::pair<std::string, double> takeNews() {
    return {std::exchange(m_happened, {}), std::exchange(m_longestWait, 0)};
  }

  int opened = 0, lessons = 0;

 private:
  bool recordIfNew(const std::string& what) {
    const bool isNew = m_known.insert(what).second;
    if (isNew) recordNews(what);
    return isNew;
  }
  void recordNews(const std::string& what) {
    trace("New", {{"what", what}});
    m_happened += (m_happened.empty() ? "" : ", ") + what;
    m_longestWait = std::max(m_longestWait, m_now - std::exchange(m_last, m_now));
  }

  const double& m_now;
  std::set<std::string> m_known;
  std::map<std::string, int> m_counts;
  std::string m_happened;
  double m_last = 0, m_longestWait = 0;
  std::vector<Subscription> m_subscriptions;
};

void traceMinute(int minute, int deaths, News& news) {
  const auto& player = GameLogic::player();
  const auto level = [&](BaseStat stat) { return player.squad.Stats.GetStatLevel(stat); };
  const auto [happened, longestWait] = news.takeNews();
  trace("Minute", {{"minute", minute},
                   {"district", player.progress.getCurrentFloor() + 1},
                   {"best", player.progress.getHighestFloorReached()},
                   {"begunAnew", player.progress.PrestigeLevel},
                   {"rank", player.progress.Rank},
                   {"coins", std::floor(player.wallet.getResourceAmount(ResourceType::Coin))},
                   {"gems", std::floor(player.wallet.getResourceAmount(ResourceType::Diamond))},
                   {"attack", level(BaseStat::AttackDamage)},
                   {"skill", level(BaseStat::SkillDamage)},
                   {"health", level(BaseStat::MaxHealth)},
                   {"bosses", player.progress.CumulativeHeroStats->BossesKilled},
                   {"knockedOut", deaths},
                   {"lessons", news.lessons},
                   {"opened", news.opened},
                   {"new", happened},
                   {"longestWait", std::floor(longestWait)}});
}

[[noreturn]] void failStuck(const Scene& scene) {
  std::string what = "the fight stands still. These routines wait:";
  for (const auto& routine : scene.routines.listWaitingLines()) what += "\n  " + routine;
  throw std::runtime_error(what);
}
}  // namespace

Routine<> playByTaps(Ref<Script> script, std::string kindOfPlayer, double minutes, bool isCareless) {
  const auto who = people.find(kindOfPlayer);
  if (who == people.end()) {
    throw std::runtime_error("there is no kind of player '" + kindOfPlayer + "'" +
                             didYouMean(kindOfPlayer, std::views::keys(people)));
  }
  const double ends = minutes * 60;
  int deaths = 0;
  const auto falls = combatEvents().CharacterKilled.connect([&deaths](const Kill& kill) {
    deaths += kill.target->IsPlayerCharacter && kill.target->MonsterInstanceData;
  });
  const double began = script->clock().unscaledTime;
  double now = 0, lastBlow = 0;
  News news(now);
  const auto fights =
      combatEvents().CharacterDealtDamage.connect([&](const DealtDamage&) { lastBlow = now; });
  const auto strolls = PlayerView::viewEvents().MenuChanged.connect(
      [&](const PlayerView::MenuPlace&, const PlayerView::MenuPlace&) { lastBlow = now; });
  // The player may buy in the same menu for a minute, such as all perks that he can pay.
  const auto purchases = playerEvents().ResourcesGained.connect([&](const ResourceGain& gain) {
    if (gain.amount < 0) lastBlow = now;
  });
  // ResourcesGained does not report skill points.
  const auto learnedSkills =
      collectionEvents().MonsterSkillUpgrade.connect([&](auto&&...) { lastBlow = now; });
  TapBot thumbs(who->second);
  LessonHoldsCheck borrowed;
  BotAccidentCounter accidents;
  for (int minute = 1; now < ends;) {
    co_await unscaledSeconds(thumbs.waits * double(gameRandom().between(0.7f, 1.4f)));
    co_await frameEnd();  // look at the screen only when its layout has been computed
    now = script->clock().unscaledTime - began;
    if (activeRun()) {
      borrowed.check();
      if (const auto place = thumbs.next(now)) {
        if (thumbs.isUnplanned)
          accidents.announceUnplannedTap();
        else
          accidents.announcePlannedTap(*place);
        const SeenButton before(*place);
        if (gameRandom().between(0.f, 1.f) < who->second.fumbles)
          co_await touchClumsily(script, *place);
        else
          co_await touch(*place, thumbs.holds);
        if (gameRandom().between(0.f, 1.f) < who->second.trembles) co_await touch(*place, 0);
        // After a long press, he does not tap again: meanwhile, he has seen what the button does.
        if (isCareless && thumbs.holds == 0) co_await tapImpatiently(accidents, *place, before);
        if (!thumbs.types.empty()) input().typed(thumbs.types);
      }
      if (wantsToPressBack(who->second)) {
        co_await pressBack();
        if (isCareless) co_await pressBackAgain(accidents);
      }
      // If the game could not log in, it offers the button "Try again".
    } else if (const auto again = findFirstVisible({"TryAgain"})) {
      co_await touch(*again, 0);
    }
    // The last tap may have restarted the game. Then there is no run to read from.
    if (activeRun()) news.recordChangedCounts();
    if (now - lastBlow > longestWithoutBlow) failStuck(script->scene());
    if (now < minute * 60 || !activeRun()) continue;
    traceMinute(minute++, std::exchange(deaths, 0), news);
  }
  if (isCareless && accidents.count > 0)
    throw std::runtime_error(std::to_string(accidents.count) +
                             " unplanned taps have cost the player something: see Accident in the trace");
}

namespace {
Routine<> letBotPlay(Ref<Script> script, ScriptLine line) {
  return playByTaps(
      script, line.word(1, "newcomer, lazy, hasty, impatient, curious, stubborn, clumsy or child"),
      line.numberAt(2, "how many minutes"), line.words.size() > 3 && line.words[3] == "carelessly");
}

[[maybe_unused]] const bool registeredAtStart = addCommands(
    {{"plays", "newcomer|lazy|hasty|impatient|curious|stubborn|clumsy|child MINUTES [carelessly]",
      "plays by taps alone; 'carelessly' taps on, and fails if that costs anything", letBotPlay}});
}  // namespace
}  // namespace DebugView
