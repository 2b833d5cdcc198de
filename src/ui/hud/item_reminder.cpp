#include "ui/hud/item_reminder.h"

#include "data/balance/config_meta.h"
#include "data/enums/audio_source_type.h"
#include "data/enums/potion_type.h"
#include "data/localisation/icon_localiser.h"
#include "data/localisation/localisation_utility.h"
#include "engine/content/call.h"
#include "fight/combat/berserk_system.h"
#include "fight/combat/super_frenzy_system.h"
#include "fight/commands/boss_train.h"
#include "platform/storage/key_value_storage.h"
#include "player/binder.h"
#include "player/commands/resources.h"
#include "player/events/gameplay_events.h"
#include "player/events/player_events.h"
#include "player/profile/player.h"
#include "player/time/server_time.h"
#include "view/audio/audio_system.h"

namespace PlayerView {
DEFINE_COMPONENT(ItemPromptController)
SPENDING_CALLS(ItemPromptController, press)

using namespace App::ConfigMeta;
using data::PotionType;
using GameLogic::player;

namespace {
constexpr auto lastReminded = "ItemReminderLastRetirementCount";

int prestigeCount() { return player().progress.PrestigeLevel; }
}  // namespace

// Returns the item that the HUD reminds the player to use.
Reminder reminderFor(int frenzyPotions, int bossTickets) {
  const bool frenzy = ITEM_REMINDER_FRENZY_ENABLED && frenzyPotions > ITEM_REMINDER_FRENZY_THRESHOLD,
             boss = ITEM_REMINDER_BOSSTICKET_ENABLED && bossTickets > ITEM_REMINDER_BOSSTICKET_THRESHOLD;
  if (frenzy && (ITEM_REMINDER_CHECK_FRENZY_FIRST || !boss)) return Reminder::REMIND_FRENZY;
  return boss ? Reminder::REMIND_BOSSTICKET : Reminder::NONE;
}

void ItemPromptController::enabled() {
  auto& events = GameLogic::gameplayEvents();
  on(events.GameStateInitialized, &ItemPromptController::onGameStateInitialized);
  on(events.GameplayStateChangeStarted, &ItemPromptController::onStateChangeStarted);
  on(events.BerserkStart, &ItemPromptController::onUsed);
  on(events.BossTrainStarted, &ItemPromptController::onBossTrainStarted);
  on(GameLogic::playerEvents().PlayerPrestiged, &ItemPromptController::onPrestiged);
  REMINDER->setActive(SmartText::showsSamples);
}

void ItemPromptController::onGameStateInitialized() {
  // On a new device, the profile may already contain prestiges. Remind the player only after his next
  // prestige.
  if (!platform::storage().Contains(lastReminded))
    platform::storage().SetValue(lastReminded, prestigeCount());
  const int last = platform::storage().TryGetValue<int32_t>(lastReminded).value_or(0);
  const bool isDue = prestigeCount() >= ITEM_REMINDER_MIN_ASCENSION_COUNT && last < prestigeCount() &&
                     !player().progress.PendingPostRetirementBoost;
  goToState(isDue ? State::SHOULD_ACTIVATE : State::WAIT_ASCENSION_START);
}

void ItemPromptController::onStateChangeStarted(GameLogic::GameplayState, GameLogic::GameplayState to) {
  if (to == GameLogic::GameplayState::ACTION && m_currentState == State::WAIT_GAME_READY &&
      prestigeCount() >= ITEM_REMINDER_MIN_ASCENSION_COUNT && !GameLogic::isSuperFrenzyActive())
    goToState(State::SHOULD_ACTIVATE);
}

void ItemPromptController::goToState(State state) {
  m_currentState = state;
  const int64_t now = GameLogic::serverTime();
  if (state == State::WAIT_ASCENSION_START) hide();
  if (state == State::SHOULD_ACTIVATE) m_endTimestamp = now + ITEM_REMINDER_ACTIVATION_DELAY;
  if (state != State::ACTIVE) return;
  m_endTimestamp = now + ITEM_REMINDER_DURATION;
  platform::storage().SetValue(lastReminded, prestigeCount());
  const auto& wallet = player().wallet;
  show(reminderFor(wallet.getPotionAmount(PotionType::Frenzy), wallet.getPotionAmount(PotionType::Boss)));
}

void ItemPromptController::update() {
  if (m_currentState != State::SHOULD_ACTIVATE && m_currentState != State::ACTIVE) return;
  if (m_endTimestamp >= GameLogic::serverTime()) return;
  goToState(m_currentState == State::ACTIVE ? State::WAIT_ASCENSION_START : State::ACTIVE);
}

void ItemPromptController::show(Reminder what) {
  m_shown = what;
  if (what == Reminder::NONE) return;
  const bool frenzy = what == Reminder::REMIND_FRENZY;
  REMINDER->setActive(true);
  RESOURCE->sprite = frenzy ? "potion-frenzy" : "ticket-boss";
  const auto potion = frenzy ? PotionType::Frenzy : PotionType::Boss;
  QUANTITY->text = "x" + CostLocaliser::FormatCurrency(player().wallet.getPotionAmount(potion));
  ACTION->text = data::L(frenzy ? "UI_PROMPT_DRINK" : "UI_PROMPT_USE");
  REMINDER->rect->aside = {600, 0};
  m_moving = Sequence().then(slideToOffset(*REMINDER, {}, 0.4, Easing::Function::OUT_QUAD)).start(object());
}

void ItemPromptController::hide() {
  m_shown = Reminder::NONE;
  m_moving = Sequence()
                 .then(slideToOffset(*REMINDER, {600, 0}, 0.4, Easing::Function::OUT_QUAD))
                 .hide(*REMINDER)
                 .start(object());
}

// Uses the item. Boss tickets are removed from the player here, frenzy potions in BerserkSystem.
void ItemPromptController::press() {
  const Reminder what = std::exchange(m_shown, Reminder::NONE);
  if (what == Reminder::REMIND_FRENZY && GameLogic::Binder::BerserkSystem) {
    playSound(data::AudioSourceType::SfxUi_UsePotion);
    GameLogic::Binder::BerserkSystem->StartBerserk();
  }
  if (what == Reminder::REMIND_BOSSTICKET && !player().progress.BossTrain.Active &&
      player().wallet.getPotionAmount(PotionType::Boss) > 0) {
    playSound(data::AudioSourceType::SfxUi_ButtonGeneric);
    GameLogic::CmdGainPotions(PotionType::Boss, -1);
    GameLogic::CmdStartBossTrain(BOSS_POTION_NUM_BOSSES);
  }
  if (what != Reminder::NONE) goToState(State::WAIT_ASCENSION_START);
}
}  // namespace PlayerView
