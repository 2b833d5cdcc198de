#include "ui/stage/stage_screen.h"

#include "data/characters/monsters.h"
#include "data/enums/audio_source_type.h"
#include "data/localisation/localisation_utility.h"
#include "data/localisation/time_formatter.h"
#include "data/looks/art_resource_system.h"
#include "engine/formats/utf8.h"
#include "engine/loop/trace.h"
#include "engine/scene/scene.h"
#include "engine/screens/mesh_effects.h"
#include "fight/characters/character_instance.h"
#include "fight/characters/character_resources.h"
#include "fight/dungeon/active_dungeon.h"
#include "fight/dungeon/boss_fight.h"
#include "fight/events/flow_events.h"
#include "player/binder.h"
#include "player/profile/boss_hunt_event_utils.h"
#include "player/profile/district_utils.h"
#include "player/tables/database.h"
#include "ui/hud/dungeon_hud.h"
#include "ui/hud/hud_art.h"
#include "ui/stage/district_transition_effect.h"
#include "ui/widgets/words.h"
#include "view/audio/audio_system.h"
#include "view/binder.h"

namespace PlayerView {
namespace DistrictUtils = GameLogic::DistrictUtils;

DEFINE_COMPONENT(StageScreen)

using data::L;

namespace {
// Gives the cloth of a banner the colours of a monster family, or `ofNobody` if there is none.
void dye(SceneObject& cloth, std::string_view family, Colour ofNobody) {
  GradientColor& colours = *cloth.findHere<GradientColor>();
  colours.first = colours.second = ofNobody;
  if (family.empty()) return;
  const auto& strip =
      Binder::ArtResources->MonsterCategories.GetResourceByString(family).DistrictGradientStrip;
  colours.first = strip.at(0);
  colours.second = strip.at(1);
}
}  // namespace

std::string nameOfPlace(int floor) {
  if (const auto hunt = GameLogic::BossHuntEventUtils::huntOf(GameLogic::player())) {
    std::string name = L(hunt->Data.StringId);
    if (!hunt->Data.MonsterId.empty()) data::replaceAll(name, "{0}", nameOfBoss(hunt->Data.MonsterId));
    return name;
  }
  const auto* city = DistrictUtils::GetCitiesDataForDistrict(GameLogic::player(), floor);
  return city ? L(city->m_cityName) : "";
}

FamilyBonus familyBonusOf(int floor) {
  const auto hunt = GameLogic::BossHuntEventUtils::huntOf(GameLogic::player());
  const auto* city = DistrictUtils::GetCitiesDataForDistrict(GameLogic::player(), floor);
  const std::string_view family = hunt   ? std::string_view(hunt->Data.CategoryId)
                                  : city ? city->MonsterCategoryBonusId(0)
                                         : "";
  if (family.empty()) return {};
  return {family, data::LI("DISTRICT_CATEGORIES_BONUS",
                           Binder::ArtResources->MonsterCategories.GetResourceByString(family).CtxIconKey,
                           L(upperCase(family) + "_NAME"))};
}

void StageScreen::created() {
  for (auto& part : {m_districtBanner, m_bossBanner, m_berserkBossBanner, m_knockedOut})
    part->setActive(SmartText::showsSamples);
}

Routine<> StageScreen::play(Ref<SceneObject> banner) {
  banner->setActive(false);
  banner->setActive(true);
  co_await until([banner] { return banner->findHere<Animator>()->state().name == "Gone"; });
  banner->setActive(false);
}

Routine<> StageScreen::playDistrictBanner(Ref<SceneObject> banner) {
  co_await play(banner);
  trace("BannerGone", {{"name", "district"}});
  GameLogic::flowEvents().AnnouncementBannerHidden();
}

void StageScreen::showBanner(const std::string& title, const std::string& below, std::string_view family) {
  dye(*m_districtBanner->findDescendant("m_bgImage"), family, Colour::named("teal"));
  start(m_district, playDistrictBanner(m_districtBanner));
  trace("Banner", {{"says", title}});
  m_floorText->text = title;
  m_subHeadingText->text = below;
  m_subHeadingText->object().parent()->setActive(!below.empty());
}

void StageScreen::DisplayDistrictAnnouncementBanner(int floor) {
  const FamilyBonus bonus = familyBonusOf(floor);
  if (noDistricts.on() || bonus.family.empty()) return;
  showBanner(L("DISTRICT_NUMBER", floor + 1), bonus.text, bonus.family);
  playSound(data::AudioSourceType::SfxUi_BannerAnnounceFloor, {.DelayMin = 0.2f, .DelayMax = 0.2f});
}

void StageScreen::announceBoss(const std::string& id, bool duringFrenzy) {
  const auto* boss = GameLogic::Binder::CharacterResources->getBoss(id);
  if (!boss) return;
  const auto banner = duringFrenzy ? m_berserkBossBanner : m_bossBanner;
  start(m_boss, play(banner));
  const auto* monster = GameLogic::tableRow<data::MonsterDatabase>(id);  // null: the boss is a machine
  dye(*banner->findDescendant("m_monsterBackingImage"), monster ? std::string_view(monster->m_category) : "",
      Colour::named("wine"));
  banner->findDescendant("m_monsterPortraitImage")->findHere<Image>()->sprite = portraitOfBoss(id);
  banner->findDescendant("Name")->findHere<SmartText>()->text = L(boss->Name);
}

// Skips the animation to the moment when the banner leaves the screen.
static void skipToExit(SceneObject& banner, double exitProgress) {
  Animator& animator = *banner.findHere<Animator>();
  if (animator.state().name == "Show" && animator.state().progress < exitProgress)
    animator.play("Show", 0, exitProgress);
}

void StageScreen::endDistrictBanner() { skipToExit(*m_districtBanner, 0.87); }

Token StageScreen::showKnockedOut(bool offersRevival) {
  m_reviveButton->setActive(offersRevival);
  m_wantsRevival = false;
  // After a boss fight, there are no buttons beside and below the words: leave the space to the scene.
  const Vector2 aside = GameLogic::isBossFight() ? Vector2{-110, -230} : Vector2();
  for (const auto* part : {"Plate", "KnockedDownCountdownText"})
    m_knockedOut->child(part)->rect->aside = aside;
  return m_isKnockedOut.hold();
}

void StageScreen::showKnockOutTimeLeft(int seconds) {
  KnockedDownCountdownText->text = L("HUD_KNOCKED_DOWN_DESC", TimeFormatter::TimeToString(seconds));
}

void StageScreen::update() {
  if (!SmartText::showsSamples) m_knockedOut->setActive(m_isKnockedOut.on());
}

bool isCurtainShown() {
  const auto covers = [](auto transition) { return transition && !transition->IsHidden(); };
  return covers(Binder::System<DistrictTransitionEffect>) ||
         covers(Binder::System<BerserkDistrictTransitionEffect>);
}

bool isCurtainOrBannerShown() {
  const auto stage = Binder::System<StageScreen>;
  const auto& hud = Binder::DungeonHud;
  return isCurtainShown() || (stage && stage->isAnnouncingDistrict()) ||
         (hud && hud->AnnouncementBanner->IsVisible());
}
}  // namespace PlayerView
