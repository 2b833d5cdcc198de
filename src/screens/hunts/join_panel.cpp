#include "screens/hunts/join_panel.h"

#include "data/characters/monsters.h"
#include "data/economy/rewards.h"
#include "data/enums/audio_group_type.h"
#include "data/enums/menu_type.h"
#include "data/localisation/big_number_formatter.h"
#include "data/localisation/localisation_utility.h"
#include "data/looks/art_resource_system.h"
#include "engine/content/call.h"
#include "engine/scene/scene.h"
#include "fight/commands/gameplay.h"
#include "fight/commands/hunts.h"
#include "online/game/online_service_manager.h"
#include "player/binder.h"
#include "player/commands/execute.h"
#include "player/monsters/monster_utils.h"
#include "player/profile/player.h"
#include "player/rewards/reward.h"
#include "player/tables/database.h"
#include "screens/profile/profile_popups.h"
#include "ui/menus/menu_system.h"
#include "ui/menus/menu_texts.h"
#include "ui/openings/profile.h"
#include "ui/widgets/monster_visuals.h"
#include "view/audio/audio_system.h"
#include "view/binder.h"
#include "view/profile/character_profile.h"
#include "view/profile/monster_stage.h"

namespace PlayerView {
DEFINE_COMPONENT(SlidingJoinBossHuntPanel)
DEFINE_COMPONENT(EventsJoinPanel)
SPENDING_CALLS(EventsJoinPanel, _StartEvent)

using data::L, data::AudioGroupType;
namespace BossHuntEventUtils = GameLogic::BossHuntEventUtils;

namespace {
online::OnlineServiceManager* servers() { return GameLogic::Binder::OnlineServiceManager.get(); }

bool needsName() {
  const auto* user = servers() ? servers()->platform.users.CurrentUser() : nullptr;
  return user && user->HasDefaultPlayerName();
}
}  // namespace

void SlidingJoinBossHuntPanel::enabled() {
  if (auto* all = servers()) refreshAfter(all->events.OnChanged);
}

// Updates the player's rank in the hunt: other players can overtake him while this screen is open.
void SlidingJoinBossHuntPanel::onRefresh() {
  if (const auto hunt = BossHuntEventUtils::GetActiveBossHuntEvent())
    object().findHere<EventsJoinPanel>()->BuildContinuePanel(*hunt);
}

void SlidingJoinBossHuntPanel::onPreShow() {
  holdWhileShown(GameLogic::holdFight());
  playSound(AudioGroupType::SfxGrpUi_BookOpen);
  const auto hunt = BossHuntEventUtils::GetActiveBossHuntEvent();
  if (hunt) showGuest(hunt->Data.MonsterId);
  object().findHere<EventsJoinPanel>()->BuildCurrentEventDetails(hunt);
}

Routine<> SlidingJoinBossHuntPanel::onHide() {
  playSound(AudioGroupType::SfxGrpUi_BookClose);
  co_return;
}

// Shows the hunt's monster in 3D. The camera frames the same part of the stage for small and large monsters.
void SlidingJoinBossHuntPanel::showGuest(const std::string& monster) {
  auto& scenes = CharacterProfile3DHandler::of(scene());
  holdWhileShown(scenes.Show(CharacterProfile3DHandler::ProfileType::JoinBossHunt));
  const auto stage = scenes.JoinBossHunt->findHere<MonsterProfile3DHandler>();
  if (const auto* guest = GameLogic::tableRow<data::MonsterDatabase>(monster)) stage->SetMonster(*guest);
  stage->m_avatarFrameCamera->Target =
      scenes.JoinBossHunt->findDescendant("Middle")->findHere<AvatarFrameTarget>();
  stage->fill(*Frame);
  start(m_roar, cheerAfterDelay(stage));
}

// Lets the hunt's monster cheer after 1.2 s, when the curtain in front of it has opened.
Routine<> SlidingJoinBossHuntPanel::cheerAfterDelay(Ref<MonsterProfile3DHandler> stage) {
  co_await unscaledSeconds(1.2);
  if (stage) stage->PlayCheerAnimation();
}

// Shows this hunt. Null: no hunt is running.
void EventsJoinPanel::BuildCurrentEventDetails(const GameLogic::Hunt& current) {
  m_hunt = current;
  if (!m_hunt) return;
  const auto& hunt = *m_hunt;
  const std::string guest = hunt.Data.MonsterId;
  SignName->text = L(hunt.Data.StringId);
  StoryText->text = storyOf(hunt);
  MonsterVisualUtils::ShowMonsterName(*m_thisEventMonsterLogoRes, guest);
  MonsterVisualUtils::ShowMonsterName(*m_dnaEventLogoImage, guest);
  Kind->showBonuses(hunt);
  if (const auto* art = Binder::ArtResources->MonsterPortraits.GetResource(guest))
    m_dnaEventMaterialImage->sprite = art->EvoIconSprite;
  // `Prize` says that the player can win the hunt's monster. Hide it if he owns this monster already.
  Prize->setActive(!GameLogic::MonsterUtils::IsMonsterSummoned(GameLogic::player(), guest));
  const bool isIn = hunt.UserState.State != online::EventParticipationState::Unentered;
  m_continueContainer->setActive(isIn);
  Rules->setActive(!isIn);
  if (!isIn) showRules(*Rules, hunt);
  m_progressButtonText->setLabel(L(isIn ? "UI_PROMPT_CONTINUE" : "UI_PROMPT_START"));
  BuildContinuePanel(hunt);
}

// Shows the player's rank in the hunt, and the reward of his next milestone.
void EventsJoinPanel::BuildContinuePanel(const online::BossHuntEventModel& hunt) {
  const auto& own = hunt.LeaderboardState.UserEntry;
  m_rankingLabelText->text = "#" + std::to_string(own.Rank);
  const auto milestones = BossHuntEventUtils::milestonesOf(hunt);
  const auto next =
      std::ranges::find_if(milestones, [&](auto& milestone) { return milestone.bosses > own.Score; });
  const auto* row =
      next == milestones.end() ? nullptr : GameLogic::tableRow<data::RewardsDatabase>(next->rewardId);
  m_milestoneRewardLabel->text = L(row ? "EVENTS_NEXT_MILESTONE_REWARD" : "EVENTS_MILESTONE_ALL_COMPLETE");
  m_buffRewardContainer->setActive(row != nullptr);
  m_monsterRewardContainer->setActive(row && row->m_monsterMaterialCount > 0);
  m_milestoneCardRewardText->text = "1";
  m_buffRewardContainer->child("Card")->findHere<Image>()->colour =
      milestoneCardColour(row ? row->m_epic_buff_count : 0);
  if (!row || row->m_monsterMaterialCount <= 0) return;
  m_monsterRewardImage->sprite = MonsterVisualUtils::GetMonsterProfilePortraitSprite(hunt.Data.MonsterId);
  const auto& looks = Binder::ArtResources->RewardItems;
  if (const auto* art = looks.GetResourceForEvoMaterial(row->m_monsterMaterialType)) {
    m_dnaRewardImage->sprite = art->SmallSprite;
    m_dnaGlowImage->sprite = art->GlowSprite;
  }
  m_dnaRewardText->text = BigNumberFormatter::NumberToString(row->m_monsterMaterialCount, 2, false, true);
}

void EventsJoinPanel::update() {
  if (!m_hunt) return;
  m_thisEventTimerText->text = MenuHelpers::clockIconAndTimeUntil(m_hunt->EndTime);
  if (m_hunt->hasEnded() && panel().isOnTop()) panel()._Close();
}

void EventsJoinPanel::join() {
  if (!BossHuntEventUtils::GetActiveBossHuntEvent()) return showHuntIsOver();
  GameLogic::execute(GameLogic::CmdSwitchToBossHunt());
  // A hunt cannot start while a boss or a new district is about to appear. Both wait until no menu is open,
  // so close this screen.
  if (!GameLogic::canChangeCampaignNow()) panel()._Close();
}

// Joins or continues the hunt. A player without a name enters one first, because the other players see it.
void EventsJoinPanel::_StartEvent() {
  const auto joins = [self = Ref(this)] {
    if (self) self->join();
  };
  if (needsName())
    openAbove(menus::EnterName{.whenNamed = joins});
  else
    joins();
}

void EventsJoinPanel::_LeaveEvent() { GameLogic::execute(GameLogic::CmdSwitchToStory()); }
}  // namespace PlayerView
